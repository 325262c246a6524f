/*
 * Runs a coroutine as a stack of nested enumerators, the innermost on top. Routines calls Advance
 * once at the start and later whenever Ready holds; each call runs until a step yields something
 * to wait for. That value stays in waitingFor, which Ready tests. Stop, an exception or an emptied
 * stack sets Done, and Routines then drops the routine.
 */
using System.Collections;

namespace Lumora.Engine;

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
                    // The step itself may have called Stop, which empties the stack, so Pop would
                    // throw.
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
                    // The inner enumerator begins within this call, without waiting a frame.
                    steps.Push(inner);
                    continue;
                }
                // A delay of 2 yielded at time 5 is ready from 7.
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
        /// <summary>
        /// Also true for a failed or cancelled task, so the routine resumes then too.
        /// </summary>
        public bool Done => task.IsCompleted;
    }
}
