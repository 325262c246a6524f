namespace Lumora.Client.Table;

/// <summary>Callback types of the animation players.</summary>
public static class AniCallBack
{
    /// <summary>Called when an animation ends, with the value that was given to the play call.</summary>
    public delegate void CompleteDelegate(object? body);
}
