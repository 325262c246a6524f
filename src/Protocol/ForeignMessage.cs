using Google.Protobuf;

namespace Protocol;

/// <summary>
/// Reads messages from other computers. A stranger can choose the keys of a map so that it compares each with all others, and a megabyte of
/// them takes minutes. So only what holds no map may be long.
/// </summary>
public static class ForeignMessage
{
    /// <summary>Recordings, replays, typed texts and lists of matches.</summary>
    public static readonly IReadOnlySet<int> LongParts = new HashSet<int>
    {
        PbMessage.PushStageConfigChangeFieldNumber,
        PbMessage.ReqStageVoiceChatFieldNumber,
        PbMessage.PushStageVoiceChatFieldNumber,
        PbMessage.ResStageFriendRoomRecordFieldNumber,
        PbMessage.ResStageFriendRoomRecordSplitFieldNumber,
        PbMessage.ReqStageModifyNicknameFieldNumber,
        PbMessage.ReqHomeInputChatFieldNumber,
        PbMessage.ResStageFriendRoomReplayFieldNumber,
        PbMessage.ResStageGoldRoomRecordFieldNumber,
        PbMessage.ReqHttpRequestFieldNumber,
        PbMessage.ResHttpRequestFieldNumber,
    };

    /// <summary>Unknown fields would be kept in a map, too.</summary>
    static readonly MessageParser<PbMessage> parser = PbMessage.Parser.WithDiscardUnknownFields(true);

    /// <param name="longest">How many bytes there may be beside the <see cref="LongParts"/>.</param>
    /// <returns>Null when it is no message, or too long.</returns>
    public static PbMessage? Read(byte[] frame, int longest)
    {
        try
        {
            return frame.Length <= longest || LengthOfOthers(frame) <= longest ? parser.ParseFrom(frame) : null;
        }
        catch (InvalidProtocolBufferException)
        {
            return null;
        }
    }

    static long LengthOfOthers(byte[] frame)
    {
        using var input = new CodedInputStream(frame);
        long length = 0;
        while (input.ReadTag() is not 0 and var tag)
        {
            var start = input.Position;
            input.SkipLastField();
            if (!LongParts.Contains(WireFormat.GetTagFieldNumber(tag)))
                length += input.Position - start;
        }
        return length;
    }
}
