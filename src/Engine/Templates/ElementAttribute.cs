namespace Lumora.Engine;

/// <summary>
/// The class that a template's element of this name builds, in place of the engine's class of that name: so every &lt;Button&gt; is the
/// game's own button.
/// </summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class ElementAttribute(string name) : Attribute
{
    public string Name => name;
}
