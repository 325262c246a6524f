using System.Text;

namespace Lumora.Engine.Art;

/// <summary>A file that came in a bundle. <paramref name="Name"/> is what messages call it.</summary>
public sealed record CarriedFile(string Name, byte[] Content)
{
    public string Text => Encoding.UTF8.GetString(Content).TrimStart('\uFEFF');
}
