using System.Text.Json.Nodes;
using SkiaSharp;

namespace Lumora.Engine.Art;

/// <summary>The particle effects of a layer.</summary>
public sealed partial class Scenery
{
    /// <summary>Many copies of a few pictures. As with all of a scene, the time alone decides where they are.</summary>
    abstract class Particles : IDisposable
    {
        readonly Stamp[] stamps;

        protected Particles(ArtLibrary art, JsonNode n)
        {
            Scale = Range(n, "scale");
            stamps = [.. n["art"]!.AsArray().Select(a => new Stamp(art.Get("scene/" + (string)a!).Drawing, new(Scale.To, Scale.To)))];
        }

        public static Particles Load(ArtLibrary art, JsonNode n) =>
            (string?)n["kind"] == "burst" ? new BurstingParticles(art, n) : new FallingParticles(art, n);

        public IEnumerable<Stamp> Stamps => stamps;

        protected (float From, float To) Scale { get; }

        public abstract void Draw(SKCanvas canvas, float time, float scale, SKPaint paint);

        public void Dispose()
        {
            foreach (var stamp in stamps)
                stamp.Dispose();
        }

        /// <summary>Draws one particle. The pictures take turns.</summary>
        protected void DrawOne(SKCanvas canvas, int index, SKPoint place, float scale, float turn, float alpha, SKPaint paint)
        {
            canvas.Save();
            canvas.Translate(place);
            if (turn != 0)
                canvas.RotateDegrees(turn);
            canvas.Scale(scale / Scale.To); // the bitmaps have the largest size
            stamps[index % stamps.Length].Draw(canvas, 0, 0, alpha, paint);
            canvas.Restore();
        }

        protected static (float From, float To) Range(JsonNode n, string key) =>
            n[key] is JsonArray a ? ((float)a[0]!, (float)a[1]!) : default;

        protected static float Between((float From, float To) range, float part) => range.From + part * (range.To - range.From);
    }

    /// <summary>"fall": petals and snow, which sway and spin on their way down.</summary>
    sealed class FallingParticles : Particles
    {
        /// <summary>How far beyond the scene's upper and lower edge they start and end.</summary>
        const float Margin = 30;

        /// <param name="Near">From 0, far, to 1, near. Near ones are larger, faster and clearer.</param>
        readonly record struct Particle(float X, float Y, float Near, float SwaySeconds, float SwayPhase, float Turn);

        readonly Particle[] particles;
        readonly float sway,
            spin;
        readonly (float From, float To) speed,
            alpha;

        public FallingParticles(ArtLibrary art, JsonNode n)
            : base(art, n)
        {
            speed = Range(n, "speed");
            alpha = Range(n, "alpha");
            sway = Number(n, "sway");
            spin = Number(n, "spin");
            var (x, swaySeconds) = (Range(n, "x"), Range(n, "seconds"));
            var random = new Random(7); // the same scene each time
            particles = new Particle[(int)Number(n, "count")];
            for (var i = 0; i < particles.Length; i++)
                particles[i] = new()
                {
                    Near = random.NextSingle(),
                    SwaySeconds = Between(swaySeconds, random.NextSingle()),
                    SwayPhase = random.NextSingle(),
                    Y = random.NextSingle() * (Height + 2 * Margin),
                    X = Between(x, random.NextSingle()),
                    Turn = i * 40,
                };
        }

        public override void Draw(SKCanvas canvas, float time, float scale, SKPaint paint)
        {
            for (var i = 0; i < particles.Length; i++)
            {
                ref readonly var p = ref particles[i];
                var x = p.X + MathF.Sin(MathF.Tau * (time / p.SwaySeconds + p.SwayPhase)) * sway;
                var y = (p.Y + time * Between(speed, p.Near)) % (Height + 2 * Margin) - Margin;
                var turn = time * spin + p.Turn;
                DrawOne(canvas, i, new(x * scale, y * scale), Between(Scale, p.Near), turn, Between(alpha, p.Near), paint);
            }
        }
    }

    /// <summary>"burst": fireworks, and rings on the water, one place after the other.</summary>
    sealed class BurstingParticles : Particles
    {
        readonly SKPoint[] places;

        /// <summary>Seconds until the same place has its turn again, and seconds that a burst lasts.</summary>
        readonly float every,
            life;

        /// <summary>How far a burst sinks until it is gone.</summary>
        readonly float fall;

        public BurstingParticles(ArtLibrary art, JsonNode n)
            : base(art, n)
        {
            every = Number(n, "every");
            life = Number(n, "seconds");
            fall = Number(n, "fall");
            places = [.. n["at"]!.AsArray().Select(place => new SKPoint((float)place![0]!, (float)place[1]!))];
        }

        public override void Draw(SKCanvas canvas, float time, float scale, SKPaint paint)
        {
            for (var i = 0; i < places.Length; i++)
            {
                var age = (time - i * every / places.Length) % every / life; // 0: lit, 1: gone
                if (age is < 0 or >= 1)
                    continue;
                var grown = 1 - MathF.Pow(1 - age, 3);
                var place = new SKPoint(places[i].X * scale, (places[i].Y + fall * age * age) * scale);
                DrawOne(canvas, i, place, Between(Scale, grown), 0, MathF.Min(1, 2.2f * (1 - age)), paint);
            }
        }
    }
}
