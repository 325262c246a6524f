/*
 * Works out moving sprites anew for each frame and keeps nothing between frames. DrawSpray sends
 * particles out from one place, and DrawFlight sends items from several sources to one spot. Both
 * take their random values from Chance by seed, index and draw number, so a given time gives the
 * same picture again. Both add to the shared sprite list and hand it to DrawSprites once at the
 * end.
 */
using System.Numerics;
using SkiaSharp;
using static Lumora.Engine.Effects.EffectPalette;

namespace Lumora.Engine.Effects;

/// <summary>Stateless particles: each position is computed from the particle's index and age.</summary>
public sealed partial class EffectPainter
{
    /// <summary>A particle shows its next frame each time that it has spun this far.</summary>
    const float DegreesPerTumble = 26;

    void DrawSpray(SKCanvas canvas, in Moment m)
    {
        ClipPart part = m.Part;
        int count = (int)part.Value("count", 0, 20),
            seed = part.Seed;
        float start = part.Value("start", 0, 0),
            over = part.Value("over", 0, 0);
        // Ranges such as life, speed and size are the first and last values of one track; each
        // particle draws its own value between them.
        float shortest = First(part, "life", .4f),
            longest = Last(part, "life", .6f);
        bool loops = m.Clip.Loops; // in a loop, particles carry over into the next pass
        // The last particle is born by start + over at the latest. One slot of margin and the
        // longest life are added, so nothing is cut off while still in sight.
        if (!loops && (m.Time < start || m.Time > start + over * (1 + 1f / count) + longest))
            return;

        float slowest = First(part, "speed", .3f),
            fastest = Last(part, "speed", .6f),
            smallest = First(part, "size", .01f),
            greatest = Last(part, "size", .02f);
        float drag = part.Value("drag", 0, 3),
            spread = part.Value("spread", 0, 60) * MathF.PI / 180,
            sway = part.Value("sway", 0, 0),
            spin = part.Value("spin", 0, 0),
            twist = part.Value("twist", 0, 0),
            circle = part.Value("circle", 0, 0);
        Vector3 aim = Vector3.Normalize(part.Vector("aim", 0, Vector3.UnitY)),
            fall = part.Vector("fall", 0),
            from = part.Vector("from", 0),
            box = part.Vector("box", 0);
        // Two axes square to the aim, for the cone in DirectionOf. An aim near the vertical, as
        // the default is, is crossed with X, because the cross product of parallel vectors is zero
        // and cannot be normalized.
        Vector3 side = Vector3.Normalize(Vector3.Cross(aim, MathF.Abs(aim.Y) < .9f ? Vector3.UnitY : Vector3.UnitX)),
            up = Vector3.Cross(side, aim);
        string picture = part.Word("picture", "dot");
        string[] tints = m.Colours; // used in rotation
        bool flat = m.Flat,
            tumbles = pictures.Tumbles(picture);
        Track? alphas = part.Track("alpha"),
            grows = part.Track("grow");
        // A tumbling picture keeps the colours in which it is drawn, unless the clip names others.
        bool ownColours = tumbles && tints[0] == Gold[0];

        for (int i = 0; i < count; i++)
        {
            // Each call takes the particle's next chance, so a change of their order changes how all sprays look.
            int draws = 0;
            float Between(float a, float b) => float.Lerp(a, b, Chance(seed, i, draws++));
            // Births are spread evenly with a random shift inside each slot: with 20 particles
            // over 1 second, number 5 is born between .25 and .30 after the start.
            float age = m.Time - start - over * (i + Between(0, 1)) / count,
                life = Between(shortest, longest);
            float size = Between(smallest, greatest),
                speed = Between(slowest, fastest),
                turn = Between(0, 360),
                turning = Between(-1, 1) * spin;
            float phase = Between(0, 6.28f),
                round = Between(0, MathF.Tau),
                aside = Between(0, 1);
            Vector3 born = new Vector3(Between(-1, 1), Between(-1, 1), Between(-1, 1)) * box;
            // With a loop of 2 seconds, a particle born at 1.8 has age -1.7 at time .1; adding the
            // length makes it .3, so it lives on from the pass before.
            if (loops && age < 0)
                age += m.Clip.Length;
            if (age < 0 || age > life)
                continue;

            Vector3 direction = DirectionOf(round, aside);
            // Moves the birthplace out to a circle. Off the flat it uses only the level part of
            // the direction, and the tiny addition keeps a vertical one from being normalized as
            // zero.
            if (circle > 0)
                born += (flat ? direction : Vector3.Normalize(new Vector3(direction.X + 1e-6f, 0, direction.Z))) * circle;

            // The distance covered, in units of speed, when speed decays by exp(-drag * t). Drag 3
            // gives .317 after 1 second and never more than 1/3. Near zero drag the division would
            // break down, so the plain age is used.
            float way = drag > .01f ? (1 - MathF.Exp(-drag * age)) / drag : age;
            Vector3 moved = born + direction * speed * way + fall * age * age * .5f;
            // The sway builds up over the first half second, so particles do not jump aside at
            // birth.
            if (sway > 0)
                moved += new Vector3(MathF.Sin(age * 5 + phase), 0, flat ? 0 : MathF.Cos(age * 4 + phase)) * sway * MathF.Min(age * 2, 1);
            // Done before "from" is added, so the particles circle the spray's own upright axis.
            if (!flat && twist != 0)
                moved = Vector3.Transform(moved, Matrix4x4.CreateRotationY(twist * age * MathF.PI / 180));
            Vector3 at = from + moved;
            if (!flat)
                at.Y = MathF.Max(at.Y, .002f); // nothing falls through the cloth

            var (point, unit) = m.Project(at);
            turn += turning * age;
            if (picture == "streak")
            {
                // It points where the particle flies.
                Vector2 ahead = m.Project(at + (direction * speed + fall * age) * .02f).At - point;
                turn = MathF.Atan2(ahead.Y, ahead.X) * (180 / MathF.PI) - 90;
            }
            else if (picture is "dot" or "splash" or "puff")
                turn = 0;
            // The phase starts particles on different frames, and their spin then moves them on.
            int cell = pictures.Find(picture, (int)(MathF.Abs(turning) * age / DegreesPerTumble + phase * 2)),
                tint = i % tints.Length;
            float share = age / life;
            // Without a "grow" track the size stays as drawn, and without an "alpha" track the
            // particle fades evenly from full to nothing over its life.
            sprites.Add(
                new Sprite(
                    cell,
                    point,
                    size * (grows?.At(share) ?? 1) * unit,
                    turn,
                    Colour(ownColours && tint == 0 ? "#FFFFFF" : tints[tint], m.Opacity * (alphas?.At(share) ?? 1 - share))
                )
            );
        }
        DrawSprites(canvas, m.Mix);

        // A direction within "spread" of "aim"; 180 degrees are all round.
        Vector3 DirectionOf(float round, float aside)
        {
            if (flat)
            {
                // Maps aside from 0..1 to -1..1: .75 at a spread of 60 degrees turns the aim by
                // 30.
                var (sin, cos) = MathF.SinCos(MathF.Atan2(aim.Y, aim.X) + (aside * 2 - 1) * spread);
                return new(cos, sin, 0);
            }
            // The root spreads directions over the cone instead of crowding them round the aim:
            // aside .25 already gives half the spread.
            float cone = MathF.Sqrt(aside) * spread;
            return aim * MathF.Cos(cone) + (side * MathF.Cos(round) + up * MathF.Sin(round)) * MathF.Sin(cone);
        }
    }

    static float First(ClipPart part, string name, float other) => part.Value(name, 0, other);

    /// <summary>
    /// The last column of the track. A track with one column gives the same value as First, and so
    /// no variation.
    /// </summary>
    static float Last(ClipPart part, string name, float other) => part.Track(name) is { } track ? track.At(0, track.Width - 1) : other;

    /// <summary>Draws items, such as coins, that fly from each source to the target spot, each on its own curve.</summary>
    void DrawFlight(SKCanvas canvas, in Moment m)
    {
        int count = (int)m["count", 9];
        float start = m["start"],
            over = m["over", .5f],
            takes = m["time", .55f],
            bend = m["bend", 130],
            size = m["size", 34];
        string picture = m.Part.Word("picture", "coin");
        Vector3 towards = m.Vector("towards", new(0, -30, 0));
        Vector2 middle = m.Place.Lens.Size / 2 + new Vector2(towards.X, towards.Y);
        // Each source sends "count" items of its own.
        for (int source = 0; source < m.Place.Sources.Count; source++)
        for (int i = 0; i < count; i++)
        {
            float Draw(int draw) => Chance(91 + source, i, draw);
            // Progress of the flight: an item is drawn only between leaving, at 0, and arriving,
            // at 1. With the default count and "over", item 4 leaves .22 to .25 seconds after the
            // start.
            float u = (m.Time - start - over * (i + Draw(0) * .5f) / count) / takes;
            if (u is <= 0 or >= 1)
                continue;
            // Starts are scattered by up to 18 each way and ends by up to 7, so the items do not
            // fly in one file.
            Vector2 from = m.Place.Sources[source] + new Vector2(Draw(1) - .5f, Draw(2) - .5f) * 36,
                to = m.Place.Spot + new Vector2(Draw(3) - .5f, Draw(4) - .5f) * 14;
            Vector2 straight = to - from,
                side = straight.Length() > 1 ? Vector2.Normalize(new(-straight.Y, straight.X)) : Vector2.UnitY;
            if (Vector2.Dot(side, middle - (from + to) / 2) < 0)
                side = -side; // over the table, not along its edge
            // Short flights bow less: at a distance of 300 the bend is halved.
            Vector2 bow = (from + to) / 2 + side * bend * (.35f + Draw(5)) * MathF.Min(1, straight.Length() / 600);
            // A quadratic curve with "bow" as its control point; halfway, it has moved only half
            // as far aside as "bow" lies.
            Vector2 Way(float x) => Vector2.Lerp(Vector2.Lerp(from, bow, x), Vector2.Lerp(bow, to, x), x);

            // Starts slowly and arrives fast: at u = .5 only .34 of the way is done. The size
            // grows from nothing in the first eighth and swells by a quarter in mid-flight.
            float eased = u * u * (3 - 2 * u) * .35f + u * u * .65f,
                now = size * (.75f + .25f * MathF.Sin(MathF.PI * u)) * MathF.Min(1, u * 8);
            // The trail is added before its item, the furthest and faintest dot first. The floor
            // at 0 keeps dots from lying behind the start.
            for (int trail = 3; trail >= 1; trail--)
                sprites.Add(
                    new Sprite(
                        pictures.Find("dot"),
                        Way(MathF.Max(eased - trail * .035f, 0)),
                        now * (.9f - trail * .18f),
                        0,
                        Colour("gold-400", .22f * m.Opacity * (1 - trail * .2f))
                    )
                );
            sprites.Add(
                new Sprite(
                    pictures.Find(picture, (int)(u * 14 + Draw(6) * 6)),
                    Way(eased),
                    now,
                    20 * (Draw(7) - .5f),
                    Colour("#FFFFFF", m.Opacity)
                )
            );
        }
        DrawSprites(canvas, SKBlendMode.SrcOver);
    }
}
