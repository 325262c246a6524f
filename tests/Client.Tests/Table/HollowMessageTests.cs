/*
 * Sends the table messages whose fields are unset or hold only empty messages, and lets time pass
 * after each. Nothing is asserted about the outcome; the test fails if handling a message throws.
 * The kinds are found through the protobuf descriptor of PbMessage, and all of them go to the same
 * dealt table one after another, so each also meets whatever the earlier ones left behind.
 */
using Google.Protobuf.Reflection;

namespace Lumora.Client.Tests.Table;

/// <summary>A message with missing fields must not break the table.</summary>
public sealed class HollowMessageTests : IDisposable
{
    readonly ScriptedTable table = new();

    public void Dispose() => table.Dispose();

    [Theory]
    [InlineData(GameType.TypeTuiDaoHu, false)]
    [InlineData(GameType.TypeXueZhanDaoDi, false)]
    [InlineData(GameType.TypeXueZhanDaoDi, true)]
    public void Messages_without_content_are_survived(GameType type, bool filled)
    {
        // Selecting by prefix means that a newly added desk or home message is covered without a
        // change here; the others are listed by name.
        var kinds = PbMessage
            .Descriptor.Fields.InDeclarationOrder()
            .Where(field =>
                field.FieldType == FieldType.Message
                && (
                    field.Name.StartsWith("Push_Desk")
                    || field.Name.StartsWith("Push_Home")
                    || field.Name.StartsWith("Res_Desk")
                    || field.Name
                        is "Push_Stage_HomeGo"
                            or "Push_Stage_PlayerInfo_Change"
                            or "Res_Home_HomePlay"
                            or "Res_Home_Reload"
                            or "Push_Stage_VoiceChat"
                            or "Push_Stage_HomeOwnerChange"
                )
            )
            .ToList();
        // Guards against a filter that matches almost nothing, for example after a renaming, which
        // would let the test pass without testing.
        Assert.True(kinds.Count > 40);
        table.Deal(type, HomeType.FriendGame, 21, 22, 45);
        foreach (var kind in kinds)
        {
            var message = new PbMessage();
            kind.Accessor.SetValue(message, Hollow(kind.MessageType, filled));
            table.Tell(message);
            table.Advance(2.5f); // longer than any of them holds the next one back
        }
        table.Advance(5);
    }

    /// <summary>An empty message; if filled, its fields hold empty messages.</summary>
    static Google.Protobuf.IMessage Hollow(MessageDescriptor type, bool filled)
    {
        // Zero bytes are a valid protobuf message, in which every field is unset.
        var record = type.Parser.ParseFrom(Google.Protobuf.ByteString.Empty);
        // Goes one level deep only, since the inner call passes false; a type that contains itself
        // would otherwise never end. Repeated and map fields are left out because their accessors
        // cannot be set.
        if (filled)
            foreach (
                var field in type
                    .Fields.InDeclarationOrder()
                    .Where(field => field is { FieldType: FieldType.Message, IsRepeated: false, IsMap: false })
            )
                field.Accessor.SetValue(record, Hollow(field.MessageType, false));
        return record;
    }
}
