/*
 * Keeps the stage's sequences, advances them in the order they were added and drops those that
 * have ended.
 */
namespace Lumora.Engine;

/// <summary>Runs the stage's sequences.</summary>
public sealed class Tweens(Stage stage)
{
    readonly List<Sequence> sequences = [];

    public int Count => sequences.Count;

    public Sequence Sequence()
    {
        var made = new Sequence(stage);
        sequences.Add(made);
        return made;
    }

    /// <summary>Plays a single tween.</summary>
    public Sequence Play(Tween tween) => Sequence().Append(tween);

    internal void Step(float seconds)
    {
        var ended = false;
        // The count is fixed first, so a sequence that a callback adds during this loop waits for
        // the next step.
        for (int i = 0, count = sequences.Count; i < count; i++)
        {
            sequences[i].Step(seconds);
            ended |= !sequences[i].IsActive;
        }
        if (ended)
            sequences.RemoveAll(static s => !s.IsActive);
    }
}
