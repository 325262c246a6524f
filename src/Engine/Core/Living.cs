namespace Lumora.Engine;

public static class Living
{
    /// <summary>False for null and for what has been destroyed.</summary>
    public static bool IsAlive(this SceneObject? it) => it is { Destroyed: false };

    /// <inheritdoc cref="IsAlive(SceneObject)"/>
    public static bool IsAlive(this Component? it) => it is { Destroyed: false, Object.Destroyed: false };
}
