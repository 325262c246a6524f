/*
 * Holds the chosen tile, desk, discard and win skins and turns them into bundle names, paths and
 * loaded prefabs. The setters only record a choice, except that for the discard effect, which also
 * unloads the old asset and tells the game view. Tile and desk assets are looked up from the
 * current type at each call, so a new choice counts from the next call on.
 */
using Lumora.Engine.World;
using static Lumora.Client.Table.SkinLibrary;

namespace Lumora.Client.Table;

/// <summary>The table skins that the player wears: tile backs, desk, and the effects of a discard and a win.</summary>
public sealed class AdornManager : MonoSingleton<AdornManager>
{
    /// <summary>Null until the first discard has loaded it.</summary>
    SkinAssets.Effect? chuPai;
    SkinAssets.Effect huPai = SkinAssets.Of(HuPaiEffectType.Default);

    public MahjongCardType CurrentMahjongType { get; private set; }
    public MahjongDeskType CurrentMahjongDeskType { get; private set; }

    public string ChuPaiEffectPath => ChuPai.Path;
    public string HuPaiEffectPath => huPai.Path;

    /// <summary>The clip that plays where a tile lands.</summary>
    public string ChuPaiEffect => Load<EffectPrefab>(AssetBundleName.EffectChuPai, ChuPaiEffectPath)!.Clip;

    /// <summary>The clip over a winning tile.</summary>
    public string HuPaiEffect => Load<EffectPrefab>(AssetBundleName.EffectHuPai, HuPaiEffectPath)!.Clip;

    public TileSkin Skin => Load<TilePrefab>(GetMahjongCardPrefabABName(), GetMahjongCardPrefabPath())!.Skin;

    /// <summary>
    /// The first read settles on the default effect unless SetChuPaiEffect has chosen one before.
    /// </summary>
    SkinAssets.Effect ChuPai => chuPai ??= SkinAssets.Of(ChuPaiEffectType.Default);
    SkinAssets.Tile Tile => SkinAssets.Of(CurrentMahjongType);
    SkinAssets.Desk Desk => SkinAssets.Of(CurrentMahjongDeskType);

    public void SetMahjongCard(MahjongCardType type) => CurrentMahjongType = type;

    public void SetMahjongDesk(MahjongDeskType type)
    {
        // A number outside the enum is ignored and the previous desk stays.
        if (Enum.IsDefined(type))
            CurrentMahjongDeskType = type;
    }

    public void SetChuPaiEffect(ChuPaiEffectType type)
    {
        // Must run before the field changes, as the path is that of the old effect. It tests the
        // field because reading the property would fill in the default.
        if (chuPai != null)
            AssetBundleMgr.Instance.UnLoadAsset(AssetBundleName.EffectChuPai, chuPai.Path);
        if (Enum.IsDefined(type))
            chuPai = SkinAssets.Of(type);
        // Comes last so that the view finds the new effect; without a game view this does nothing.
        App.ViewManager.GetView<GameView3D>(ViewConst.Game)?.SetChuPaiEffect();
    }

    public void SetHuPaiEffect(HuPaiEffectType type)
    {
        if (Enum.IsDefined(type))
            huPai = SkinAssets.Of(type);
    }

    public string GetMahjongCardPrefabABName() => Tile.Bundle;

    public string GetMahjongCardPrefabPath() => Tile.Path;

    public string GetMahjongCardMaterialABName() => Tile.Bundle;

    public string GetMahjongMaterialPath(MahjongCardMaterialType type) => Tile.MaterialPath(type);

    public string GetMahjongCardMeshABName() => Tile.MeshBundle;

    public string GetMahjongMeshPath(int index) => Tile.MeshPath(index);

    public string GetMahjongDeskABName() => Desk.Bundle;

    public string GetMahjongDeskPath() => Desk.Path;

    public string GetMahjongDeskScenePath() => Desk.ScenePath;

    /// <summary>
    /// The tile's cid is first mapped to a mesh index, which then picks the path within the current
    /// skin.
    /// </summary>
    public TileMesh GetMahjongMesh(int cid) => LoadMesh(GetMahjongCardMeshABName(), GetMahjongMeshPath(SkinAssets.MeshIndex(cid)))!;

    public DeskPrefab GetMahjongDesk() => Load<DeskPrefab>(GetMahjongDeskABName(), GetMahjongDeskPath())!;

    public RoomPrefab GetMahjongDeskScene() => Load<RoomPrefab>(GetMahjongDeskABName(), GetMahjongDeskScenePath())!;
}
