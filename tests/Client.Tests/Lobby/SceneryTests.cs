using System.Numerics;

namespace Lumora.Client.Tests.Lobby;

/// <summary>How the lobby's background moves, by tilt and by gyroscope.</summary>
public sealed class SceneryTests : IDisposable
{
    readonly Game game = new();

    public void Dispose() => game.Dispose();

    T Build<T>()
        where T : Component
    {
        var scenery = Templates.Instantiate<T>(typeof(T).Name, Stage.Current.FindTag("UICanvas")!.Transform.Find("Ground")!);
        game.Advance(0.1f);
        return scenery;
    }

    [Theory]
    [InlineData("PC", 0.3f, -12)]
    [InlineData(" iPad7,5", 0.3f, -2.4f)]
    [InlineData("iPhone10,3", 0.3f, -4)]
    [InlineData("PC", 0.003f, 0)]
    [InlineData("PC", 5, -40)]
    public void A_tilt_moves_the_nearest_layer_within_its_overhang(string model, float tilt, float moved)
    {
        game.Host.System.Model = model;
        var background = Build<NewHallBg>();
        Array.Clear(background.scenery.Offsets);
        background.ShowMove(tilt, 0);
        Assert.Equal(moved, background.scenery.Offsets[5].X, 0.01f);
    }

    [Fact]
    public void A_small_turn_keeps_a_movement_going_but_starts_none()
    {
        var gyro = Build<NewHallBgGyro>().mManager;
        EGyroType Turn(float x, float z = -1)
        {
            gyro.Read(new(x, 0, z));
            return gyro.LandscapeEGyroType;
        }
        Turn(0);
        Turn(0);
        Assert.Equal(EGyroType.NoRotate, Turn(0.02f));
        Assert.Equal(EGyroType.ToRight, Turn(0.13f));
        Assert.Equal(6, gyro.LandscapeGyroDifference);
        Assert.Equal(EGyroType.ToLeft, Turn(0.11f));
        Assert.Equal(EGyroType.NoRotate, Turn(0.1f));
        // Over the edge and on, face down: the same turn now lessens x.
        Assert.Equal(EGyroType.ToRight, Turn(0.9f, 0.1f));
        Assert.Equal(EGyroType.ToRight, Turn(0.8f, 0.3f));
    }

    [Fact]
    public void The_layers_follow_the_gyroscope_and_return_after_a_second_of_rest()
    {
        var places = Build<NewHallBgGyro>().scenery.Offsets;
        game.Input.MoveTo(new(0, 360));
        game.Advance(5);
        game.Input.MoveTo(new(1280, 360));
        game.Advance(0.9f);
        Assert.Equal((new Vector2(6, 0), new Vector2(40, 0)), (places[0], places[5]));
        game.Advance(0.4f);
        Assert.InRange(places[5].X, 1, 39);
        game.Advance(3);
        Assert.All(places, place => Assert.Equal(Vector2.Zero, place));
    }
}
