/*
 * Adds factories to Tween that move a widget's property to a target value. The numeric ones hand a
 * getter and a setter to Tween.Value, while Dye supplies a function that returns the setter for
 * each step.
 */
namespace Lumora.Engine.Ui;

/// <summary>Tweens for widget properties, in addition to the transform tweens.</summary>
public static class Motions
{
    extension(Tween)
    {
        public static Tween FadeGroup(CanvasGroup group, float to, float seconds) =>
            Tween.Value(group, () => group.Alpha, a => group.Alpha = a, to, seconds);

        public static Tween Fade(Graphic graphic, float to, float seconds) =>
            Tween.Value(graphic, () => graphic.Alpha, a => graphic.Alpha = a, to, seconds);

        public static Tween Fill(Image image, float to, float seconds) =>
            Tween.Value(image, () => image.Amount, a => image.Amount = a, to, seconds);

        public static Tween Dye(Graphic graphic, Colour to, float seconds) =>
            new(
                graphic,
                seconds,
                () =>
                {
                    // Read when this function runs, not when Dye is called; each step blends from
                    // this fixed colour.
                    var from = graphic.Colour;
                    return p => graphic.Colour = Colour.Lerp(from, to, p);
                }
            );
    }
}
