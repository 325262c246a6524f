using static Lumora.Client.Table.SkinLibrary;

namespace Lumora.Client.Economy;

/// <summary>Bundles, paths and assets by item id, for the previews. Unknown ids give those of the default skin.</summary>
public sealed partial class NewSkinMgr
{
    public string GetMahjongCardPrefabABName(int id) => TileOf(id).Bundle;

    public string GetMahjongCardPrefabPath(int id) => TileOf(id).Path;

    public string GetMahjongCardMaterialABName(int id) => TileOf(id).Bundle;

    public string GetMahjongMaterialPath(int id, MahjongCardMaterialType type) => TileOf(id).MaterialPath(type);

    public string GetMahjongCardMeshABName(int id) => TileOf(id).MeshBundle;

    public string GetMahjongMeshPath(int id, int index) => TileOf(id).MeshPath(index);

    public string GetMahjongDeskABName(int id) => DeskOf(id).Bundle;

    public string GetMahjongDeskPath(int id) => DeskOf(id).Path;

    public string GetMahjongDeskScenePath(int id) => DeskOf(id).ScenePath;

    /// <summary>All effects of a discard are in one bundle, and so are those of a win.</summary>
    public string GetCardOutEffectAbName(int id) => AssetBundleName.EffectChuPai;

    public string GetCardOutEffectPath(int id) => SkinAssets.Of(GetChuPaiEffectTypeBySkin(id)).Path;

    public string GetCardHuEffectAbName(int id) => AssetBundleName.EffectHuPai;

    public string GetCardHuEffectPath(int id) => SkinAssets.Of(GetHuPaiEffectTypeBySkin(id)).Path;

    public TilePrefab GetMahjongPrefab(int id) => Load<TilePrefab>(GetMahjongCardPrefabABName(id), GetMahjongCardPrefabPath(id))!;

    /// <summary>Null for an unknown material type.</summary>
    public TileMaterial? GetMahjongMaterial(int id, MahjongCardMaterialType type) =>
        Load<TileMaterial>(GetMahjongCardMaterialABName(id), GetMahjongMaterialPath(id, type));

    public TileMesh GetMahjongMesh(int id, int cid) =>
        LoadMesh(GetMahjongCardMeshABName(id), GetMahjongMeshPath(id, SkinAssets.MeshIndex(cid)))!;

    SkinAssets.Tile TileOf(int id) => SkinAssets.Of(GetMahjongCardTypeBySkin(id));

    SkinAssets.Desk DeskOf(int id) => SkinAssets.Of(GetMahjongDeskTypeBySkin(id));
}
