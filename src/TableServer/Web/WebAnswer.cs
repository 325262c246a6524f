using System.Text;

namespace Lumora.TableServer.Web;

/// <summary>An HTTP answer.</summary>
/// <param name="Parts">The content, in parts so that answers can share what is large.</param>
public sealed record WebAnswer(int Status, string ContentType, params IReadOnlyList<ReadOnlyMemory<byte>> Parts)
{
    const string JsonType = "application/json; charset=utf-8";

    public static WebAnswer Json(string text) => Json([Encoding.UTF8.GetBytes(text)]);

    public static WebAnswer Json(IReadOnlyList<ReadOnlyMemory<byte>> parts) => new(200, JsonType, parts);

    internal bool IsText => ContentType.Contains("charset", StringComparison.Ordinal);

    public ReadOnlyMemory<byte> Content => Parts.Count == 1 ? Parts[0] : Parts.SelectMany(part => part.ToArray()).ToArray();

    public string Text => Encoding.UTF8.GetString(Content.Span);
}
