using Google.Protobuf;

namespace Lumora.Client.Net;

/// <summary>A frame is one message, with nothing around it.</summary>
public static class ProtobufUtils
{
    public static byte[] Serialize(IMessage message) => message.ToByteArray();

    /// <exception cref="InvalidProtocolBufferException">The bytes are no message.</exception>
    public static PbMessage UnserializePbMsg(byte[] bytes) => PbMessage.Parser.ParseFrom(bytes);
}
