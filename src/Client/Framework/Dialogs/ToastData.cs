namespace Lumora.Client.Framework;

/// <summary>A short message.</summary>
public sealed class ToastData
{
    public string tips = "";

    /// <summary>Seconds on screen.</summary>
    public float time = 0.5f;

    /// <summary>Runs when the toast has stood its time before the player.</summary>
    public Action? onRead;
}
