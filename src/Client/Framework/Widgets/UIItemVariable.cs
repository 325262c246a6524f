namespace Lumora.Client.Framework;

/// <summary>One entry of a list of references.</summary>
public sealed class UIItemVariable(Transform target)
{
    public Transform Target = target;
}
