using System.Text;

namespace Lumora.Engine.Art;

/// <summary>A file embedded in a bundle. <paramref name="Name"/> is used in error messages.</summary>
public sealed record CarriedFile(string Name, byte[] Content)
{
    public string Text => Encoding.UTF8.GetString(Content).TrimStart('\uFEFF');
}
