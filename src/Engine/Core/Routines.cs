using System.Collections;

namespace Lumora.Engine;

/// <summary>Something a routine can wait for: a load, a download, another routine.</summary>
public interface IOperation
{
    bool Done { get; }
}

/// <summary>Wait instructions for a coroutine to yield. It may also yield null (next frame), an operation or a nested enumerator.</summary>
public static class Wait
{
    /// <summary>Resumes the coroutine at the end of the frame, after drawing.</summary>
    public static readonly object EndOfFrame = new();

    public static object Seconds(float seconds) => new Delay(seconds);

    internal sealed record Delay(float Length);
}

/// <summary>A running coroutine.</summary>
public sealed class Routine : IOperation
{
    readonly Stack<IEnumerator> steps = new();
    object? waitingFor;
    float wakeAt;

    internal Routine(Component owner, IEnumerator first)
    {
        Owner = owner;
        steps.Push(first);
    }

    internal Component Owner { get; }
    public bool Done { get; private set; }
    internal bool WaitsForEndOfFrame => waitingFor == Wait.EndOfFrame;

    public void Stop()
    {
        Done = true;
        while (steps.TryPop(out var step))
            (step as IDisposable)?.Dispose();
    }

    internal bool Ready(Clock clock) =>
        waitingFor switch
        {
            Wait.Delay => clock.Time >= wakeAt,
            IOperation operation => operation.Done,
            _ => true,
        };

    internal void Advance(Stage stage)
    {
        try
        {
            while (!Done)
            {
                if (!steps.Peek().MoveNext())
                {
                    if (Done)
                        return;
                    steps.Pop();
                    if (steps.Count == 0)
                    {
                        Done = true;
                        return;
                    }
                    continue;
                }
                if (Done)
                    return;
                waitingFor = steps.Peek().Current;
                if (waitingFor is IEnumerator inner)
                {
                    steps.Push(inner);
                    continue;
                }
                if (waitingFor is Wait.Delay delay)
                    wakeAt = stage.Clock.Time + delay.Length;
                else if (waitingFor is Task task)
                    waitingFor = new TaskOperation(task);
                return;
            }
        }
        catch (Exception e)
        {
            Done = true;
            stage.Log.Error($"A routine of {Owner.GetType().Name} ended: {e}");
        }
    }

    sealed class TaskOperation(Task task) : IOperation
    {
        public bool Done => task.IsCompleted;
    }
}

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
