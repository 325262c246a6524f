using Lumora.Engine.World;
using SkiaSharp;

namespace Lumora.Client.Table;

/// <summary>
/// The 3D assets of all table skins, by bundle and path. The renderer generates its meshes, so an asset is the few values that tell it
/// what to draw.
/// </summary>
public static class SkinLibrary
{
    /// <summary>A tile with one kind of back. All tiles of a picture share their back.</summary>
    public sealed record TilePrefab(TileSkin Skin);

    /// <summary>The tint of a tile's body.</summary>
    public sealed record TileMaterial(SKColor Tint);

    /// <summary>A tile's face, as <see cref="TileModel.Card"/> takes it.</summary>
    public sealed record TileMesh(int Card);

    public sealed record DeskPrefab(DeskKind Kind, string Cloth)
    {
        public Desk3D Instantiate(Transform parent)
        {
            var desk = new SceneObject("Desk", parent).AddComponent<Desk3D>();
            (desk.Model.Kind, desk.Model.Cloth) = (Kind, Cloth);
            return desk;
        }
    }

    public sealed record RoomPrefab(DeskKind Kind)
    {
        public Room3D Instantiate(Transform parent)
        {
            var room = new SceneObject("Room", parent).AddComponent<Room3D>();
            room.Model.Kind = Kind;
            return room;
        }
    }

    /// <summary><paramref name="Clip"/> names a clip of assets/table/clips.json.</summary>
    public sealed record EffectPrefab(string Clip);

    const string MeshExtension = ".FBX";

    static readonly IReadOnlyDictionary<(string Bundle, string Path), object> assets = Collect();

    /// <summary>The asset, or null when the bundle has none of that kind at the path.</summary>
    public static T? Load<T>(string bundle, string path)
        where T : class => assets.GetValueOrDefault((bundle, path)) as T;

    /// <summary>Mesh paths are given without their extension.</summary>
    public static TileMesh? LoadMesh(string bundle, string path) => Load<TileMesh>(bundle, path + MeshExtension);

    static Dictionary<(string, string), object> Collect()
    {
        Dictionary<(string, string), object> all = [];
        foreach (var tile in Enum.GetValues<MahjongCardType>().Select(SkinAssets.Of))
        {
            all[(tile.Bundle, tile.Path)] = new TilePrefab(tile.Skin);
            foreach (var type in Enum.GetValues<MahjongCardMaterialType>())
                all[(tile.Bundle, tile.MaterialPath(type))] = new TileMaterial(TintOf(type, tile.Skin));
            foreach (var card in TileFace.Cards)
                all[(tile.MeshBundle, tile.MeshPath(SkinAssets.MeshIndex(card)) + MeshExtension)] = new TileMesh(card);
        }
        foreach (var desk in Enum.GetValues<MahjongDeskType>().Select(SkinAssets.Of))
        {
            all[(desk.Bundle, desk.Path)] = new DeskPrefab(desk.Kind, desk.Kind == DeskKind.Lotus ? "lotus" : SkinAssets.Cloth(""));
            all[(desk.Bundle, desk.ScenePath)] = new RoomPrefab(desk.Kind);
        }
        foreach (var effect in Enum.GetValues<ChuPaiEffectType>().Select(SkinAssets.Of))
            all[(AssetBundleName.EffectChuPai, effect.Path)] = new EffectPrefab(effect.Clip);
        foreach (var effect in Enum.GetValues<HuPaiEffectType>().Select(SkinAssets.Of))
            all[(AssetBundleName.EffectHuPai, effect.Path)] = new EffectPrefab(effect.Clip);
        return all;
    }

    /// <summary>The skins that are sold take lighter tints.</summary>
    static SKColor TintOf(MahjongCardMaterialType type, TileSkin skin) =>
        type switch
        {
            MahjongCardMaterialType.ChangeColor => skin == TileSkin.Jade ? new(98, 190, 255) : new(121, 248, 255),
            MahjongCardMaterialType.MaskColor => skin == TileSkin.Jade ? new(107, 123, 120) : new(149, 147, 147),
            _ => SKColors.White,
        };
}
