namespace Lumora.Engine;

/// <summary>
/// Marks a static method that opens a window as a player meets it: filled, with words of real length. It takes the parent to build
/// below (<c>Transform</c>), or nothing when it opens the window its own way. Tests open every sample, the gallery shows them, and
/// the picture tool photographs them.
/// </summary>
[AttributeUsage(AttributeTargets.Method, AllowMultiple = true)]
public sealed class WindowSampleAttribute(string key, string name = "") : Attribute
{
    /// <summary>The window's key: "SettingWindow".</summary>
    public string Key { get; } = key;

    /// <summary>Tells several samples of a window apart: "long names", "empty".</summary>
    public string Name { get; } = name;

    /// <summary>The second at which it is photographed. Set it for what is gone or changed by the time other windows are at rest.</summary>
    public float At { get; set; } = AtRest;

    /// <summary>Seconds after which every opening animation has ended.</summary>
    public const float AtRest = 3;
}

/// <summary>Marks the static method that makes an empty stage ready for the samples of its assembly: services, a player, a scene.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class SampleStageAttribute : Attribute;
