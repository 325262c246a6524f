namespace Lumora.Engine;

/// <summary>A scene load in progress.</summary>
public sealed class SceneLoad(string name) : IOperation
{
    /// <summary>The progress at which a load pauses until <see cref="AllowActivation"/> is set.</summary>
    public const float Ready = 0.9f;

    public string Name { get; } = name;
    public float Progress { get; internal set; }
    public bool AllowActivation { get; set; } = true;
    public bool Done { get; internal set; }
}
