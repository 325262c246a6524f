namespace Lumora.Client.Framework;

/// <summary>Names the one client build that a patch assembly may change; see <see cref="PatchLoader.BuildOf"/>.</summary>
[AttributeUsage(AttributeTargets.Assembly)]
public sealed class PatchForAttribute(string build) : Attribute
{
    public string Build => build;
}
