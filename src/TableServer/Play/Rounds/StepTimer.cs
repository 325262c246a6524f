namespace Lumora.TableServer.Play;

/// <summary>Runs the round's next step after a pause.</summary>
sealed class StepTimer(Room room)
{
    IDisposable? next;

    /// <summary>Replaces the step that is still pending, if there is one.</summary>
    /// <param name="milliseconds">Shorter in quick rooms.</param>
    public void Then(int milliseconds, Action step)
    {
        next?.Dispose();
        next = room.Loop.After(room.Pause(milliseconds), step);
    }

    public void Cancel() => next?.Dispose();
}
