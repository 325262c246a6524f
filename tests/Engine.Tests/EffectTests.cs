/*
 * Checks effects, dice, arms and angles by their results: drawn pixels, directions and distances.
 * Clips come from the shared ClipSet.Table, and the drawing tests paint them through an
 * EffectPainter into a bitmap of 1280 by 720. Drawing is treated as a function of clip and time,
 * so equal moments must give equal bytes. The geometry tests need no canvas and compare vectors
 * within small tolerances.
 */
using System.Numerics;
using System.Text;
using Lumora.Engine.Art;
using Lumora.Engine.Effects;
using Lumora.Engine.World;
using SkiaSharp;

namespace Lumora.Engine.Tests;

public class EffectTests
{
    /// <summary>
    /// The lens is built for the same 1280 by 720 as the bitmaps below; the two sizes have to
    /// change together.
    /// </summary>
    static readonly EffectPlace Place = new(Lens.At(new(0, 2.22f, -2.29f), 47.09f, new(1280, 720))) { Sources = [new(56, 125)] };

    /// <summary>
    /// Assert.Fail is the library's report callback, so a problem it reports fails the test.
    /// </summary>
    static readonly ArtLibrary Art = new(WorldFiles.Root, Assert.Fail);

    public static TheoryData<string> Effects => [.. ClipSet.Table.Names.Where(name => ClipSet.Table[name].IsEffect)];

    static byte[] Draw(EffectPainter painter, Clip clip, float time)
    {
        // A new bitmap for each call keeps one drawing out of the next. The tests take a nonzero
        // byte as a sign that something was painted.
        using var bitmap = new SKBitmap(1280, 720);
        using var canvas = new SKCanvas(bitmap);
        painter.Draw(canvas, clip, time, Place);
        return bitmap.Bytes;
    }

    [Theory, MemberData(nameof(Effects))]
    public void An_effect_shows_depends_on_its_time_alone_and_ends(string name)
    {
        Clip clip = ClipSet.Table[name];
        var painter = new EffectPainter { Art = Art };
        // Time counts from before the wait, so a moment within the effect is the wait plus a share
        // of the length.
        float middle = clip.Wait + clip.Length * .45f;
        byte[] once = Draw(painter, clip, middle);
        Assert.Contains(once, value => value != 0);
        // Draws another moment in between: state that the painter carried over from it would
        // change the second picture of the middle.
        Draw(painter, clip, middle * .5f);
        Assert.Equal(once, Draw(painter, clip, middle));
        // A looping clip has no end to check; others must leave the canvas empty 0.2 after theirs.
        if (!clip.Loops)
            Assert.DoesNotContain(Draw(painter, clip, clip.Wait + clip.Length + .2f), value => value != 0);
        if (clip.Wait > 0)
            Assert.DoesNotContain(Draw(painter, clip, clip.Wait * .5f), value => value != 0);
    }

    [Fact]
    public void An_update_for_an_earlier_version_fades_its_effects_as_before()
    {
        byte[] Drawn(string track)
        {
            // Derives a clip from the built-in rain and sets a single track of its drops to zero;
            // only the track's name differs between calls.
            string json = $$"""{ "clips": { "rain": { "from": "rain", "parts": { "drops": { "{{track}}": 0 } } } } }""";
            return Draw(new EffectPainter { Art = Art }, ClipSet.Table.With(new("rain.json", Encoding.UTF8.GetBytes(json)))["rain"], 1);
        }
        Assert.Equal(Drawn("alpha"), Drawn("light"));
        // An unknown track leaves the rain as it was, so this difference proves that "light" has
        // an effect and that the equality above is not merely two ignored names.
        Assert.NotEqual(Drawn("other"), Drawn("light"));
    }

    /// <summary>A band of light allocates one small Skia object; everything else allocates nothing.</summary>
    [Theory]
    [InlineData("land"), InlineData("mark"), InlineData("fire"), InlineData("pong"), InlineData("coins"), InlineData("tile-win")]
    public void What_plays_all_the_time_asks_for_next_to_no_memory(string name)
    {
        const int moments = 30;
        Clip clip = ClipSet.Table[name];
        // Painter, bitmap and canvas are made outside the measured action, so the limit of 3000
        // for 30 drawings covers only the drawing itself.
        var painter = new EffectPainter { Art = Art };
        using var bitmap = new SKBitmap(1280, 720);
        using var canvas = new SKCanvas(bitmap);
        Allocations.AtMost(
            100 * moments,
            () =>
            {
                for (int i = 0; i < moments; i++)
                    painter.Draw(canvas, clip, clip.Wait + clip.Length * i / moments, Place);
            }
        );
    }

    [Fact]
    public void The_dice_end_with_the_thrown_numbers_on_top()
    {
        // Entry n - 1 is the direction of face n on the unturned die. Opposite faces add up to 7,
        // as with 2 at -X and 5 at +X.
        Vector3[] sides = [-Vector3.UnitZ, -Vector3.UnitX, -Vector3.UnitY, Vector3.UnitY, Vector3.UnitX, Vector3.UnitZ]; // 1 to 6
        Clip clip = ClipSet.Table[DiceLook.Clip];
        for (int points = 1; points <= 6; points++)
        {
            // The right die shows 7 - points, whose index is 6 - points, so six rounds test each
            // face on both dice. A Y above .99 means that the face points up.
            var thrown = new DiceLook(2, points, 7 - points);
            Assert.True(Vector3.TransformNormal(sides[points - 1], thrown.LeftDie(clip)).Y > .99f, $"left die, {points}");
            Assert.True(Vector3.TransformNormal(sides[6 - points], thrown.RightDie(clip)).Y > .99f, $"right die, {7 - points}");
        }
    }

    /// <summary>The game places its own tile where the arm's tile lands, so the two positions must match.</summary>
    [Theory]
    [InlineData("ss001", "down", 180)]
    [InlineData("ss001", "down", 270)]
    [InlineData("ss002", "home", 90)]
    public void An_arm_lays_its_tile_just_on_its_place(string name, string moment, float yaw)
    {
        Clip clip = ClipSet.Table[name];
        Vector3 place = new(.3f, .02782f, -.2f);
        // Turns first and then moves; the other order would swing the place around the origin. The
        // arm's origin lies .03297 below the tile's centre.
        Matrix4x4 arm = Space.Turn(0, yaw, 0) * Matrix4x4.CreateTranslation(place - new Vector3(0, .03297f, 0));
        // The item's matrix is relative to the arm, so the arm's matrix comes last to bring it
        // into the world.
        Matrix4x4 item = ArmMotion.Item(clip, clip.Events[moment]) * arm;
        Assert.InRange((item.Translation - place).Length(), 0, .001f);
        ArmInstance reached = ArmMotion.At(ClipSet.Table, clip, clip.Events[moment], arm, besideTable: true, ArmKind.Woman);
        // The hand must be near the tile without sitting in its centre: at least .1 away and at
        // most one hand's length.
        Assert.InRange((reached.Hand.Translation - place).Length(), .1f, ArmMotion.HandLength);
    }

    [Fact]
    public void Angles_read_back_as_the_turn_they_came_from()
    {
        foreach (
            var turn in new Vector3[]
            {
                new(14, 180, 0),
                new(270, 0, 90),
                new(-47.09f, 0, 0),
                new(90, 270, 0),
                new(12.3f, -165.23f, -54.8f),
            }
        )
        {
            // Different angles can describe the same turn, so the test compares where both
            // matrices send a vector instead of comparing the angles.
            Matrix4x4 matrix = Space.Turn(turn),
                again = Space.Turn(Space.Angles(matrix));
            Assert.InRange((Vector3.TransformNormal(Vector3.One, matrix) - Vector3.TransformNormal(Vector3.One, again)).Length(), 0, .002f);
        }
    }
}
