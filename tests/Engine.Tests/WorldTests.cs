using System.Numerics;
using Lumora.Engine.Platform;
using Lumora.Engine.Ui;
using Lumora.Engine.World;
using SkiaSharp;

namespace Lumora.Engine.Tests;

public sealed class WorldTests : IDisposable
{
    readonly HeadlessHost host = new(WorldFiles.Root, Path.GetTempPath());
    readonly Stage stage;
    readonly Camera camera;

    public WorldTests()
    {
        stage = TestStage.Create(host);
        camera = Put<Camera>(new(0, 2.22f, -2.29f), new(47.09f, 0, 0));
    }

    public void Dispose() => stage.Dispose();

    static T Put<T>(Vector3 at, Vector3 turn, float scale = 1, int layer = 0)
        where T : Component, new()
    {
        var made = new SceneObject(typeof(T).Name) { Layer = layer };
        (made.Transform.LocalPosition, made.Transform.LocalRotation, made.Transform.LocalScale) = (at, turn, new(scale));
        return made.AddComponent<T>();
    }

    WorldFrame Frame()
    {
        stage.Frame(1 / 60f);
        WorldFrame frame = WorldList.Of(stage).Gather(stage)!;
        stage.EndFrame();
        return frame;
    }

    [Fact]
    public void A_tile_is_in_the_air_while_it_moves_and_the_frame_after_at_rest()
    {
        TileModel tile = Put<TileModel>(new(0, .03f, -.4f), new(270, 0, 180), 1.3f);
        Frame();
        Assert.Equal(0, Frame().Tiles[0].Moving);
        tile.Transform.LocalPosition += Vector3.UnitX * .1f;
        Assert.Equal(1, Frame().Tiles[0].Moving);
        Assert.True(WorldList.Of(stage).Unsettled);
        Assert.Equal(0, Frame().Tiles[0].Moving);
        Assert.False(WorldList.Of(stage).Unsettled);
    }

    [Fact]
    public void Cameras_show_the_layers_of_their_masks()
    {
        const int cards = 11;
        Put<TileModel>(default, default, layer: cards);
        Camera hands = Put<Camera>(camera.Transform.Position, camera.Transform.LocalRotation);
        (hands.Depth, hands.Mask) = (1, 1 << WorldLayer.OwnHand);
        Put<TileModel>(new(0, 1, 2), default, layer: WorldLayer.OwnHand);
        Assert.Equal((1, 1), (Frame().Tiles.Count, Frame().OwnTiles.Count));
        camera.ShowLayer(cards, false);
        Assert.Equal((0, 1), (Frame().Tiles.Count, Frame().OwnTiles.Count));
    }

    [Fact]
    public void The_pointer_and_the_world_meet()
    {
        (host.Screen.Width, host.Screen.Height) = (1920, 1080);
        var place = new Vector3(.4f, 0, -.2f);
        Vector2 pixel = camera.WorldToScreen(place);
        var (from, direction) = camera.ScreenToRay(pixel);
        Assert.InRange((from + direction * (-from.Y / direction.Y) - place).Length(), 0, 1e-3f);
        Assert.InRange((camera.ScreenToWorld(pixel, Vector3.Transform(place, camera.ScreenLens.View).Z) - place).Length(), 0, 1e-3f);
        Assert.True(camera.WorldToScreen(place + Vector3.UnitZ).Y > pixel.Y, "pixels count from below");
    }

    [Fact]
    public void Without_a_graphics_card_the_table_is_sketched()
    {
        Put<TableModel>(default, default);
        Vector3 at = new(0, .03f, -.5f);
        Put<TileModel>(at, new(270, 0, 180), 1.3f).Card = 35;
        Frame();
        using SKBitmap picture = SKBitmap.FromImage(Snapshot.Image(stage));
        Vector2 middle = camera.Lens(new(1280, 720)).ToPicture(at + new Vector3(0, .0278f, 0));
        SKColor ink = picture.GetPixel((int)middle.X, (int)middle.Y),
            cloth = picture.GetPixel(300, 300);
        Assert.True(ink.Red > ink.Green * 2, $"the red dragon's middle stroke, not {ink}");
        Assert.True(cloth.Green > cloth.Red * 2, $"green cloth, not {cloth}");
    }
}
