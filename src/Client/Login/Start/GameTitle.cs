/*
 * Plays the title's entrance once from OnStart, then lets a looping sequence call Shine, which
 * builds a fresh pulse for each letter. Letters start one Stagger apart, and the line and motto
 * follow after the last.
 */
namespace Lumora.Client.Login;

/// <summary>The game's title: its letters animate in one by one, and a shine passes over them now and then.</summary>
public sealed class GameTitle : BaseBehaviour
{
    const float Settle = 0.5f,
        Stagger = 0.07f;
    const float Pause = 6,
        Flash = 0.22f;

    public Image[] letters = null!;
    public Image line = null!;
    public Text motto = null!;

    protected override void OnStart()
    {
        for (var i = 0; i < letters.Length; i++)
            Arrive(letters[i], i * Stagger);
        foreach (var below in (Graphic[])[line, motto])
            Appear(below, letters.Length * Stagger);
        // The pause comes first, so the shine does not meet the entrance: with 8 letters that ends
        // at 8 × 0.07 + 0.5 = 1.06 seconds, the first shine comes at 6.
        AddSequence(Stage.Tweens.Sequence().AppendInterval(Pause).AppendCallback(Shine).Loop());
    }

    void Arrive(Image letter, float delay)
    {
        var place = letter.Transform;
        Appear(letter, delay);
        place.LocalScale = new(1.25f, 1.25f, 1);
        AddSequence(Stage.Tweens.Sequence().AppendInterval(delay).Append(Tween.Scale(place, 1, Settle).With(Eases.OutBack)));
    }

    void Appear(Graphic widget, float delay)
    {
        // Read before it is cleared, so a half-transparent widget fades back to its own alpha and
        // not to 1.
        var rest = widget.Alpha;
        widget.Alpha = 0;
        AddSequence(Stage.Tweens.Sequence().AppendInterval(delay).Append(Tween.Fade(widget, rest, Settle)));
    }

    void Shine()
    {
        for (var i = 0; i < letters.Length; i++)
        {
            var place = letters[i].Transform;
            AddSequence(
                Stage
                    .Tweens.Sequence()
                    .AppendInterval(i * Stagger)
                    .Append(Tween.Scale(place, 1.06f, Flash).With(Eases.OutSine))
                    .Append(Tween.Scale(place, 1, Flash * 2).With(Eases.InOutSine))
            );
        }
    }
}
