/*
 * Sends the client each kind of desk and home message, filled with numbers that match no player or
 * tile, and then checks that a reload restores a table of four players. The kinds are read from
 * the descriptor of PbMessage, so a kind added there is covered without a change here. Odd builds
 * each message by reflection, calling itself for nested ones.
 */
using Google.Protobuf;
using Google.Protobuf.Reflection;

namespace Lumora.Client.Tests.TableView;

/// <summary>The table view survives nonsensical messages and recovers with the next full state.</summary>
public sealed class OddMessageTests
{
    const int Stranger = 999;

    [Theory]
    [InlineData(GameType.TypeTuiDaoHu)]
    [InlineData(GameType.TypeXueZhanDaoDi)]
    public void Records_of_unknown_players_and_tiles_are_survived(GameType type)
    {
        using var table = new SolidTable(type, chance: 3);
        table.UntilMyTurn();
        foreach (
            var kind in PbMessage
                .Descriptor.Fields.InDeclarationOrder()
                .Where(field =>
                    field.FieldType == FieldType.Message
                    && !field.Name.StartsWith("Req")
                    && (field.Name.Contains("Desk") || field.Name.Contains("Home"))
                )
        )
        {
            var message = new PbMessage();
            kind.Accessor.SetValue(message, Odd(kind.MessageType, 5));
            // Twice, as after a lost answer.
            table.Game.TestControls.Push(GameContext.Uid, message);
            table.Game.TestControls.Push(GameContext.Uid, message);
            table.Advance(0.3f);
        }
        // All messages go to the same running table, so damage may add up until this point. The
        // reload has to clear it.
        table.Game.Reload();
        table.Advance(5);
        Assert.Equal(4, table.Model.GetPlayerNums());
    }

    /// <summary>A message whose numbers all refer to things that do not exist; each list holds one such record.</summary>
    static IMessage Odd(MessageDescriptor type, int depth)
    {
        // Parsing no bytes yields an empty message of a type that is known only by its descriptor.
        var record = type.Parser.ParseFrom(ByteString.Empty);
        foreach (var field in type.Fields.InDeclarationOrder())
        {
            // Maps are left out at each depth, nested messages only at depth 0. That limit ends
            // the recursion for types that contain themselves, while the numbers on the last level
            // are still filled.
            if (field.IsMap || depth == 0 && field.FieldType == FieldType.Message)
                continue;
            // Reflection needs the exact type of the field, hence the cast to long. Texts, flags
            // and other types give null and keep their defaults.
            object? value = field.FieldType switch
            {
                FieldType.Message => Odd(field.MessageType, depth - 1),
                FieldType.Int32 or FieldType.SInt32 => Stranger,
                FieldType.Int64 => (long)Stranger,
                _ => null,
            };
            if (value == null)
                continue;
            // A repeated field has no setter, so its one record is added to the existing list.
            if (field.IsRepeated)
                ((System.Collections.IList)field.Accessor.GetValue(record)).Add(value);
            else
                field.Accessor.SetValue(record, value);
        }
        return record;
    }
}
