namespace Lumora.Client.Table;

/// <summary>Opens the bundles of the worn desk and tiles, one after another, before a table's scene is built, and closes those of other skins.</summary>
public static class TableAssets
{
    public static void Prepare(Action then)
    {
        var worn = AdornManager.Instance;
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
            {
                AssetBundleMgr.Instance.LoadAssetAsyn<Template>(_ => Next(index + 1), bundles[index], "");
                return;
            }
            foreach (var unused in SkinBundles.Except(bundles).Where(AssetBundleMgr.Instance.HasLoadAb))
                AssetBundleMgr.Instance.UnloadAb(unused, true);
            then();
        }
    }

    static IEnumerable<string> SkinBundles =>
        Enum.GetValues<MahjongDeskType>()
            .Select(type => SkinAssets.Of(type).Bundle)
            .Concat(Enum.GetValues<MahjongCardType>().Select(type => SkinAssets.Of(type).Bundle));
}
