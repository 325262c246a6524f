using Google.Protobuf;
using Google.Protobuf.Reflection;
using Protocol;

namespace Lumora.Protocol.Tests;

public class ForeignMessageTests
{
    const int Longest = 2048;

    [Fact]
    public void Only_what_holds_no_map_may_be_long()
    {
        var reload = new PbMessage { ResHomeReload = new() };
        for (var uid = 0; uid < 10; uid++)
            reload.ResHomeReload.GuoHuCountMap[uid] = 1;
        Assert.Equal(reload, Read(reload));
        for (var uid = 0; uid < 1000; uid++)
            reload.ResHomeReload.GuoHuCountMap[uid] = 1;
        Assert.Null(Read(reload));

        var voice = new PbMessage { ReqStageVoiceChat = new() { Msg = new() { Data = ByteString.CopyFrom(new byte[100_000]) } } };
        Assert.Equal(voice, Read(voice));
        voice.MergeFrom(reload);
        Assert.Null(Read(voice));

        static PbMessage? Read(PbMessage message) => ForeignMessage.Read(message.ToByteArray(), Longest);
    }

    [Fact]
    public void What_may_be_long_holds_no_map()
    {
        var seen = new HashSet<MessageDescriptor>();
        foreach (var part in ForeignMessage.LongParts)
            Look(PbMessage.Descriptor.FindFieldByNumber(part).MessageType);

        void Look(MessageDescriptor message)
        {
            if (!seen.Add(message))
                return;
            Assert.DoesNotContain(message.Fields.InDeclarationOrder(), field => field.IsMap);
            foreach (var field in message.Fields.InDeclarationOrder().Where(field => field.FieldType == FieldType.Message))
                Look(field.MessageType);
        }
    }

    [Fact]
    public void What_is_unknown_is_left_out() =>
        Assert.Equal(new() { ReqCmd = "a" }, ForeignMessage.Read([0x12, 1, (byte)'a', 0x9A, 0xBF, 0x02, 0], Longest));
}
