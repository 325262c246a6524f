namespace Lumora.Engine;

/// <summary>
/// Marks a static method that opens a window with realistic content. It takes the parent <c>Transform</c>, or no parameter when it opens
/// the window itself. Tests open every sample, the gallery shows them, and the picture tool takes screenshots.
/// </summary>
[AttributeUsage(AttributeTargets.Method, AllowMultiple = true)]
public sealed class WindowSampleAttribute(string key, string name = "") : Attribute
{
    /// <summary>The window's key: "SettingWindow".</summary>
    public string Key { get; } = key;

    /// <summary>Tells several samples of a window apart: "long names", "empty".</summary>
    public string Name { get; } = name;

    /// <summary>When the screenshot is taken, in seconds. Set it for content that is gone or changed by the default time.</summary>
    public float At { get; set; } = AtRest;

    /// <summary>Seconds after which every opening animation has ended.</summary>
    public const float AtRest = 3;
}
