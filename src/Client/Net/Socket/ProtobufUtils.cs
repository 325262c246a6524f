using Google.Protobuf;

namespace Lumora.Client.Net;

/// <summary>Converts between messages and WebSocket frames: one message per frame, no length prefix.</summary>
public static class ProtobufUtils
{
    /// <summary>In bytes. A table on which everybody has won many times is told in 45,000.</summary>
    const int LongestMessage = 128 * 1024;

    public static byte[] Serialize(IMessage message) => message.ToByteArray();

    /// <summary>Null when the bytes are not a valid message.</summary>
    public static PbMessage? UnserializePbMsg(byte[] bytes) => ForeignMessage.Read(bytes, LongestMessage);
}
