namespace Lumora.Engine;

/// <summary>Wait instructions for a coroutine to yield. It may also yield null (next frame), an operation or a nested enumerator.</summary>
public static class Wait
{
    /// <summary>Resumes the coroutine at the end of the frame, after drawing.</summary>
    public static readonly object EndOfFrame = new();

    public static object Seconds(float seconds) => new Delay(seconds);

    internal sealed record Delay(float Length);
}
