using System.Collections;

namespace Lumora.Engine;

/// <summary>Runs the stage's coroutines in the order in which they started.</summary>
public sealed class Routines(Stage stage)
{
    readonly List<Routine> routines = [];

    public int Count => routines.Count;

    public Routine Start(Component owner, IEnumerator steps)
    {
        var routine = new Routine(owner, steps);
        routine.Advance(stage);
        if (!routine.Done)
            routines.Add(routine);
        return routine;
    }

    internal void StopAll(Component owner)
    {
        for (var i = 0; i < routines.Count; i++)
            if (routines[i].Owner == owner)
                routines[i].Stop();
    }

    internal void Step() => Step(endOfFrame: false);

    internal void StepEndOfFrame() => Step(endOfFrame: true);

    void Step(bool endOfFrame)
    {
        var ended = false;
        for (int i = 0, count = routines.Count; i < count; i++)
        {
            var routine = routines[i];
            // Skip routines whose owner was destroyed in this frame; they are stopped at the end of the frame.
            if (!routine.Done && routine.Owner.IsAlive() && routine.WaitsForEndOfFrame == endOfFrame && routine.Ready(stage.Clock))
                routine.Advance(stage);
            ended |= routine.Done;
        }
        if (ended)
            routines.RemoveAll(static r => r.Done);
    }
}
