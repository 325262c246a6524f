namespace Lumora.Client.Table;

/// <summary>Opens the bundles of the worn desk and tiles, one after another, before a table's scene is built.</summary>
public static class TableAssets
{
    public static void Prepare(Action then)
    {
        var worn = App.AdornManager;
        string[] bundles =
        [
            worn.GetMahjongDeskABName(),
            AssetBundleName.Art3D,
            worn.GetMahjongCardPrefabABName(),
            worn.GetMahjongCardMeshABName(),
        ];
        Next(0);

        void Next(int index)
        {
            if (index < bundles.Length)
                AssetBundleMgr.Instance.LoadAssetAsyn<Template>(_ => Next(index + 1), bundles[index], "");
            else
                then();
        }
    }
}
