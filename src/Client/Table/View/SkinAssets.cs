using Lumora.Engine.World;

namespace Lumora.Client.Table;

/// <summary>
/// What the renderer draws for each table skin, and the bundle and path under which <see cref="SkinLibrary"/> keeps it. Code that is
/// downloaded later loads skins by these names too, so they stay as they are.
/// </summary>
public static class SkinAssets
{
    public sealed record Tile(string Bundle, string Path, string MaterialFolder, TileSkin Skin)
    {
        // The skins that are sold share one set of faces.
        public string MeshBundle => Skin == TileSkin.Jade ? AssetBundleName.Card_Default : AssetBundleName.Card_HeHua;

        public string MeshPath(int index) =>
            (Skin == TileSkin.Jade ? "Art3D/Card/FBX/Default/Card_Default_" : "Art3D/Card/FBX/Default/Card_HeHua_") + index;

        public string MaterialPath(MahjongCardMaterialType type) =>
            Enum.IsDefined(type) ? "Art3D/Card/Material/" + MaterialFolder + type : "";
    }

    public sealed record Desk(string Bundle, string Path, string ScenePath, DeskKind Kind);

    /// <summary><paramref name="Clip"/> names a clip of assets/table/clips.json.</summary>
    public sealed record Effect(string Path, string Clip);

    public static Tile Of(MahjongCardType type) =>
        type switch
        {
            MahjongCardType.Hehua => new(AssetBundleName.Card_HeHua, "Art3D/Card/Prefabs/Card_HeHua", "HeHua/", TileSkin.Lotus),
            MahjongCardType.Crown => new(AssetBundleName.Card_Crown, "Art3D/Card/Prefabs/Card_Crown", "Crown/", TileSkin.Crown),
            MahjongCardType.Heart => new(AssetBundleName.Card_Heart, "Art3D/Card/Prefabs/Card_Heart", "Heart/", TileSkin.Heart),
            MahjongCardType.Ytjl => new(AssetBundleName.Card_Ytjl, "Art3D/Card/Prefabs/Card_Ytjl", "Ytjl/", TileSkin.Night),
            _ => new(AssetBundleName.Card_Default, "Art3D/Card/Prefabs/Card_Default", "Default/", TileSkin.Jade),
        };

    public static Desk Of(MahjongDeskType type) =>
        type == MahjongDeskType.Hehua
            ? new(AssetBundleName.Desk_HeHua, "Art3D/Desk/Prefabs/desk_100", "Scenes/prefabs/scene_002", DeskKind.Lotus)
            : new(AssetBundleName.Desk_Default, "Art3D/Desk/Prefabs/NewDesk", "Art3D/Desk/Prefabs/NewWall", DeskKind.Rosewood);

    public static Effect Of(ChuPaiEffectType type) =>
        type == ChuPaiEffectType.Hehua
            ? new("Art3D/Effect/Prefabs/ChuPai/Hehua", "lotus-land")
            : new("Art3D/Effect/Prefabs/ChuPai/Default", "land");

    public static Effect Of(HuPaiEffectType type) =>
        type == HuPaiEffectType.Hehua
            ? new("Art3D/Effect/Prefabs/HuPai/Hehua", "lotus-win")
            : new("Art3D/Effect/Prefabs/HuPai/Default", "tile-win");

    /// <summary>The number of a tile kind's face mesh; an unknown kind gets that of the one of characters.</summary>
    public static int MeshIndex(int cid) =>
        cid switch
        {
            >= 1 and <= 9 => cid + 16,
            >= 11 and <= 19 => cid + 38,
            >= 21 and <= 29 => cid + 12,
            >= 31 and <= 34 => cid + 34,
            >= 35 and <= 37 => cid + 46,
            >= 41 and <= 44 => cid + 60,
            >= 45 and <= 48 => cid + 52,
            _ => 17,
        };

    /// <summary>The picture of a cloth material.</summary>
    public static string Cloth(string material) =>
        material switch
        {
            "desk_000" => "bamboo",
            "desk_001" => "lattice",
            "desk_002" => "plum",
            _ => "clouds",
        };
}
