using System.Text;

namespace Lumora.TableServer.Web;

/// <summary>An HTTP answer.</summary>
public sealed record WebAnswer(int Status, string ContentType, ReadOnlyMemory<byte> Content)
{
    public static WebAnswer Json(string text) => new(200, "application/json; charset=utf-8", Encoding.UTF8.GetBytes(text));

    public string Text => Encoding.UTF8.GetString(Content.Span);
}
