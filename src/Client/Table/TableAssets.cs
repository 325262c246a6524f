namespace Lumora.Client.Table;

/// <summary>Opens the bundles that a table is made of, one after another, before its scene is built.</summary>
public static class TableAssets
{
    static readonly string[] bundles = [AssetBundleName.Desk_Default, AssetBundleName.Card_Default, AssetBundleName.Art3D];

    public static void Prepare(Action then) => Next(0, then);

    static void Next(int index, Action then)
    {
        if (index == bundles.Length)
            then();
        else
            AssetBundleMgr.Instance.LoadAssetAsyn<Template>(_ => Next(index + 1, then), bundles[index], "");
    }
}
