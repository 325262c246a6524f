/*
 * Fills the server's picture folder in two ways. SVG drawings are painted straight to PNG by Draw.
 * The items of cloth_config.json go through SceneOf, which sets up a table, a camera and perhaps
 * an effect, and then through Photograph, which renders the scene enlarged and shrinks it. Faults
 * that the art library reports are only collected on the way, so the other pictures are still
 * made, and they turn the exit code to 1 at the end.
 */
using System.Numerics;
using System.Text.Json.Nodes;
using Lumora.Client.Economy;
using Lumora.Client.Table;
using Lumora.Desktop;
using Lumora.Engine.Art;
using Lumora.Engine.Effects;
using Lumora.Engine.World;
using Lumora.Tool.Table;
using SkiaSharp;

namespace Lumora.Tool;

/// <summary>
/// Makes the pictures of the dress-up items that the local server hands out. What lies on a table is photographed there; frames and
/// bubbles are drawn from assets/art/dress-items.
/// </summary>
static class DressPicturesCommand
{
    /// <summary>Pixels for each unit of a drawing.</summary>
    const int Scale = 2;

    /// <summary>Photographs are taken this many times larger, so that fine edges stay smooth.</summary>
    const int Finer = 2;

    /// <summary>Seconds into a discard's and a win's effect at which they show best.</summary>
    const float Landed = 0.4f,
        Won = 0.6f;

    const int GreenDragon = 36;

    /// <summary>
    /// Sizes of the finished pictures: the larger for suits, the smaller for everything else that
    /// is photographed. With Finer the camera renders 856x460 and 1568x916.
    /// </summary>
    static readonly SKSizeI card = new(428, 230),
        suit = new(784, 458);

    public static int Run()
    {
        var faults = new List<string>();
        using var art = new ArtLibrary(Game.Assets, faults.Add);
        foreach (var file in Directory.EnumerateFiles(Path.Combine(Game.Assets, "art", "dress-items"), "*.svg"))
            Draw(art.Get(Path.GetFileNameWithoutExtension(file)));
        var items = JsonNode.Parse(File.ReadAllText(Path.Combine(Game.Assets, "server", "cloth_config.json")))!.AsArray();
        foreach (var size in (SKSizeI[])[card, suit])
        {
            // One camera serves all items of a size and is disposed before the next is made, so
            // two never exist at once.
            using var camera = new TableCamera(size.Width * Finer, size.Height * Finer);
            // The comparison reads from left to right: whether the item is a suit must equal
            // whether this is the suit size. So a suit is taken only in the second pass and any
            // other item only in the first.
            foreach (var item in items)
                if ((ClothType)(int)item!["type"]! == ClothType.Suit == (size == suit) && SceneOf(item) is { } scene)
                    Photograph(camera, scene, art, size, Path.GetFileName((string)item["icon"]!));
        }
        faults.ForEach(Console.Error.WriteLine);
        return faults.Count == 0 ? 0 : 1;
    }

    /// <summary>Null for what no table shows.</summary>
    static Scene? SceneOf(JsonNode item)
    {
        var (skins, id) = (new NewSkinMgr(), (int)item["id"]!);
        // A new table for each item, so that no desk, cloth or skin carries over to the next
        // picture.
        var table = new SampleTable();
        // What belongs to the lotus suit, the only one, is shown with it.
        if ((int)item["masterSuit"]! > 0 || (ClothType)(int)item["type"]! == ClothType.Suit)
            (table.Frame.Desk, table.Frame.Cloth, table.Frame.Skin) = (DeskKind.Lotus, "lotus", TileSkin.Lotus);
        switch ((ClothType)(int)item["type"]!)
        {
            case ClothType.Desk:
                // An item of the lotus suit has had its desk set to Lotus above, so it skips this
                // and keeps the lotus cloth.
                if (table.Frame.Desk == DeskKind.Rosewood)
                    table.Frame.Cloth = SkinAssets.Cloth(UserClothMgr.GetDeskMatName(id));
                return Desk(table);
            case ClothType.CardBack:
                // Replaces only the skin; a desk and cloth set above stay.
                table.Frame.Skin = SkinAssets.Of(skins.GetMahjongCardTypeBySkin(id)).Skin;
                return Backs(table);
            case ClothType.CardEffect:
                return Effect(table, SkinAssets.Of(skins.GetChuPaiEffectTypeBySkin(id)).Clip, Landed, 0.32f);
            case ClothType.CardHuEffect:
                return Effect(table, SkinAssets.Of(skins.GetHuPaiEffectTypeBySkin(id)).Clip, Won, 0.4f);
            case ClothType.Suit:
                return Room(table);
            default:
                return null;
        }
    }

    static Scene Desk(SampleTable table)
    {
        LayHands(table);
        table.Rivers(Seat.Front, 31, 11, 29, 8);
        table.Own([2, 3, 4, 12, 13, 14, 21, 21, 23, 24, 25, 35, 35], drawn: false, 50);
        table.Frame.OwnFieldOfView = 33;
        return new(table.Frame);
    }

    static Scene Backs(SampleTable table)
    {
        // The camera aims at pair 9 of these 18, so the row runs on to both sides of the middle.
        for (var pair = 1; pair <= 18; pair++)
            table.Walls(Seat.Front, pair, 2);
        return new(LookAt(table, SampleTable.Wall(Seat.Front, 9, 1), 0.145f, 62));
    }

    static Scene Effect(SampleTable table, string clip, float time, float height)
    {
        // The tile, the middle of the picture and the effect share this spot; moving one alone
        // would show the effect beside its tile.
        var spot = new Vector3(0, 0, -0.62f);
        table.Lay(GreenDragon, spot);
        return new(LookAt(table, spot, height, 50), clip, time, spot);
    }

    static Scene Room(SampleTable table)
    {
        LayHands(table);
        for (var pair = 2; pair <= 17; pair++)
            table.Walls(Seat.Front, pair, 2);
        table.Frame.Decorations = Decorations.All;
        table.Frame.FieldOfView = 36;
        table.Frame.Camera = Space.Place(new(0, 1.75f, -4), new(14, 0, 0));
        return new(table.Frame);
    }

    static void LayHands(SampleTable table)
    {
        foreach (var seat in (Seat[])[Seat.Right, Seat.Top, Seat.Left])
            table.Hand(seat, 13);
    }

    /// <param name="table">What is photographed.</param>
    /// <param name="at">The middle of the picture.</param>
    /// <param name="height">How much of the table fits into the picture's height there.</param>
    /// <param name="tilt">Degrees by which the camera looks down.</param>
    static WorldFrame LookAt(SampleTable table, Vector3 at, float height, float tilt)
    {
        // The distance at which the field of view spans the height: half the height divided by the
        // tangent of half the angle. A height of 0.4 at 36 degrees gives 0.2 / 0.325, about 0.62.
        var way = height / 2 / MathF.Tan(Space.Radians(table.Frame.FieldOfView / 2));
        // Sine and cosine form a step of length 1, so the tilt does not change the distance. At 62
        // degrees the camera goes 0.88 of the way up and 0.47 back; at 90 it would stand straight
        // above.
        var (up, back) = MathF.SinCos(Space.Radians(tilt));
        table.Frame.Camera = Space.Place(at + new Vector3(0, up, -back) * way, new(tilt, 0, 0));
        return table.Frame;
    }

    static void Photograph(TableCamera camera, Scene scene, ArtLibrary art, SKSizeI size, string file)
    {
        var effects = new EffectPainter { Art = art };
        using var large = camera.Take(
            scene.Frame,
            canvas =>
            {
                // An empty clip means a scene without an effect. The lens gets the enlarged size,
                // the same as the camera's, so that the effect meets the tile in the picture.
                if (scene.Clip != "")
                    effects.Draw(
                        canvas,
                        ClipSet.Table[scene.Clip],
                        scene.Time,
                        new(scene.Frame.Lens(new(size.Width * Finer, size.Height * Finer))) { At = scene.At }
                    );
            }
        );
        using var picture = SKImage.FromBitmap(large);
        using var surface = SKSurface.Create(new SKImageInfo(size.Width, size.Height));
        // Shrinks the photograph by Finer, for example from 856x460 to 428x230; this averaging
        // smooths the edges.
        surface.Canvas.DrawImage(picture, SKRect.Create(size), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
        Save(surface, file);
    }

    static void Draw(Sprite sprite)
    {
        // The cast comes before the multiplication, so a fraction of a unit is cut off: a width of
        // 100.7 gives 200 pixels, not 201.
        using var surface = SKSurface.Create(new SKImageInfo((int)sprite.Size.Width * Scale, (int)sprite.Size.Height * Scale));
        surface.Canvas.Scale(Scale);
        sprite.Draw(surface.Canvas, SKRect.Create(sprite.Size));
        Save(surface, sprite.Name + ".png");
    }

    /// <summary>
    /// Overwrites a picture of the same name. The folder must exist, as WriteAllBytes does not
    /// create it.
    /// </summary>
    static void Save(SKSurface surface, string file)
    {
        using var picture = surface.Snapshot();
        using var png = picture.Encode();
        File.WriteAllBytes(Path.Combine(Game.Assets, "server", "pictures", file), png.ToArray());
    }

    /// <summary>
    /// The defaults describe a plain photograph; Time and At matter only with a clip.
    /// </summary>
    sealed record Scene(WorldFrame Frame, string Clip = "", float Time = 0, Vector3 At = default);
}
