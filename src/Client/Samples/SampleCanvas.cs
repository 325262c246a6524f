namespace Lumora.Client.Samples;

/// <summary>The canvas of the samples.</summary>
static class SampleCanvas
{
    /// <summary>Lies below all windows: the place of what is none, such as the lobby.</summary>
    public static Transform Ground => Stage.Current.FindTag("UICanvas")!.Transform.Find("Ground")!;
}
