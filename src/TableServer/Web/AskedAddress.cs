using System.Collections;
using System.Text;
using Google.Protobuf;
using Protocol;

namespace Lumora.TableServer.Web;

/// <summary>
/// The server's addresses as one guest reaches them. The server writes its links and picture addresses as its owner needs them; what
/// leaves for a guest names the host and port at which he asked, since no other may lead here from where he is.
/// </summary>
/// <param name="ports">The owner's host and port of each service, and the guest's.</param>
sealed class AskedAddress(IReadOnlyList<(string Own, string Asked)> ports)
{
    readonly (byte[] Own, byte[] Asked)[] bytes =
    [
        .. ports.Select(port => (Encoding.ASCII.GetBytes(port.Own), Encoding.ASCII.GetBytes(port.Asked))),
    ];

    /// <summary>The same answer for the guest. It shares all other bytes, as many guests may be reading a long one.</summary>
    public WebAnswer Name(WebAnswer answer) =>
        answer.IsText
            ? answer with
            {
                Parts = [.. bytes.Aggregate(answer.Parts.AsEnumerable(), (parts, port) => parts.SelectMany(part => Replace(part, port)))],
            }
            : answer;

    /// <summary>The same message for the guest.</summary>
    public byte[] Name(byte[] frame)
    {
        if (!bytes.Any(port => frame.AsSpan().IndexOf(port.Own) >= 0))
            return frame;
        var message = PbMessage.Parser.ParseFrom(frame);
        Rename(message);
        return message.ToByteArray();
    }

    static IEnumerable<ReadOnlyMemory<byte>> Replace(ReadOnlyMemory<byte> text, (byte[] Own, byte[] Asked) port)
    {
        for (int at; (at = text.Span.IndexOf(port.Own)) >= 0; text = text[(at + port.Own.Length)..])
        {
            yield return text[..at];
            yield return port.Asked;
        }
        yield return text;
    }

    void Rename(IMessage message)
    {
        foreach (var field in MessageField.All(message.GetType()))
            switch (field.GetValue(message))
            {
                case string text when Rename(text) is var renamed && renamed != text:
                    field.SetValue(message, renamed);
                    break;
                case IMessage part:
                    Rename(part);
                    break;
                case IDictionary map:
                    foreach (var part in map.Values.OfType<IMessage>())
                        Rename(part);
                    break;
                case IList list:
                    for (var i = 0; i < list.Count; i++)
                        if (list[i] is IMessage part)
                            Rename(part);
                        else if (list[i] is string text)
                            list[i] = Rename(text);
                    break;
            }
    }

    string Rename(string text) => ports.Aggregate(text, (text, port) => text.Replace(port.Own, port.Asked, StringComparison.Ordinal));
}
