using System.Numerics;

namespace Lumora.Client.TableUi;

/// <summary>The suit that the local player gives up pops out of the pressed button and flies to the seat.</summary>
public sealed class SuitFlight : BaseBehaviour
{
    /// <summary>Seconds in which the picture grows out of the button, and for which it then stays there.</summary>
    const float GrowTime = 0.2f,
        StayTime = 0.3f;

    /// <summary>The picture's first scale, and how large the burst at the button is; the one at the seat has its own size.</summary>
    const float FirstScale = 0.2f,
        LargeBurst = 4;

    /// <summary>A longer way takes more time, within limits.</summary>
    const float SecondsPerUnit = 0.0007f,
        ShortestFlight = 0.4f,
        LongestFlight = 0.7f;

    /// <summary>The badge at the seat, to whose size the picture shrinks.</summary>
    static readonly Vector2 badge = new(36, 38);

    /// <param name="overlay">What it flies over.</param>
    /// <param name="sprite">The suit's picture.</param>
    /// <param name="from">Where it starts; like <paramref name="to"/> in the overlay's space.</param>
    /// <param name="to">Where it lands.</param>
    /// <param name="landed">Shows the suit's badge in its place.</param>
    public static SuitFlight Start(GameUIView overlay, string sprite, Vector3 from, Vector3 to, Action landed)
    {
        var flight = new SceneObject("SuitFlight", overlay.Transform).AddComponent<SuitFlight>();
        flight.Fly(sprite, from, to, landed);
        return flight;
    }

    void Fly(string sprite, Vector3 from, Vector3 to, Action landed)
    {
        var suit = new SceneObject("FlyingSuit", Transform);
        var picture = suit.AddComponent<Image>();
        picture.TakesPresses = false;
        picture.Sprite = sprite;
        picture.SetNativeSize();
        var place = suit.Transform;
        place.LocalPosition = from;
        place.LocalScale = new(FirstScale, FirstScale, 1);
        var burst = new SceneObject("Burst", Transform).AddComponent<Figure>();
        burst.Source = "tingEffect";
        Burst(from, LargeBurst);

        var way = Vector2.Distance(new(from.X, from.Y), new(to.X, to.Y));
        var time = Math.Clamp(way * SecondsPerUnit, ShortestFlight, LongestFlight);
        AddSequence(
            Stage
                .Tweens.Sequence()
                .Append(Tween.Scale(place, Vector3.One, GrowTime).With(Eases.InSine))
                .AppendInterval(StayTime)
                .Append(Tween.Scale(place, new Vector3(badge.X / place.Width, badge.Y / place.Height, 1), time))
                .Join(Tween.MoveLocal(place, to, time))
                .AppendCallback(() =>
                {
                    suit.Destroy();
                    Burst(to, 1);
                    burst.OnComplete.AddListener(Object.Destroy);
                    landed();
                })
                .With(Eases.InSine)
        );

        void Burst(Vector3 at, float scale)
        {
            burst.Transform.LocalPosition = at;
            burst.Transform.LocalScale = new(scale, scale, 1);
            burst.Play("tsdp01");
        }
    }
}
