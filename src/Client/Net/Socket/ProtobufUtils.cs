using Google.Protobuf;

namespace Lumora.Client.Net;

/// <summary>Converts between messages and WebSocket frames: one message per frame, no length prefix.</summary>
public static class ProtobufUtils
{
    public static byte[] Serialize(IMessage message) => message.ToByteArray();

    /// <exception cref="InvalidProtocolBufferException">The bytes are not a valid message.</exception>
    public static PbMessage UnserializePbMsg(byte[] bytes) => PbMessage.Parser.ParseFrom(bytes);
}
