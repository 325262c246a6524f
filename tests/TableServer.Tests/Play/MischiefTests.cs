/*
 * Sends requests with random content from several guests to the tables of a House and checks that
 * rounds stay sound and bad room forms are refused. The fuzz test moves the clock, picks a guest
 * and a route from Known, and lets Fill build the body; Fill and Value call each other along the
 * protobuf descriptors, with Number choosing the integers. Random choices here come from the
 * shared field chance, so adding or reordering a draw changes the whole sequence that follows.
 * House and chance start from fixed seeds, which lets a failing sequence be repeated.
 */
using Google.Protobuf;
using Google.Protobuf.Reflection;
using Lumora.Rounds;
using Lumora.TableServer.Play;
using Protocol;

namespace Lumora.TableServer.Tests.Play;

/// <summary>
/// Fuzz tests: players send every kind of request at any moment, with valid, nearly valid or absurd numbers. No table may crash, and
/// no tile or coin may be lost.
/// </summary>
public sealed class MischiefTests
{
    /// <summary>
    /// Pairs each route with the PbMessage field that carries its body. A route without a named
    /// field is sent bare.
    /// </summary>
    static readonly (string Route, string Field)[] Requests =
    [
        ("stage.home.match", "Req_Home_Match"),
        ("stage.home.create", "Req_Stage_HomeCreate"),
        ("stage.home.join", "Req_Stage_HomeJoin"),
        ("stage.home.reload", ""),
        ("stage.home.invite_process", "Req_Stage_InviteProcess"),
        ("stage.home.play_again", "Req_Stage_FriendPlayAgain"),
        ("stage.home.start_level", "Req_Start_Level"),
        ("stage.home.exit_level", ""),
        ("stage.home.exit", ""),
        ("stage.home.quit", "Req_Stage_HomeQuit"),
        ("stage.home.change_desk", ""),
        ("stage.home.round_ok", "Req_Desk_RoundCloseSettle"),
        ("stage.home.ready", ""),
        ("stage.home.play", ""),
        ("stage.home.kick", "Req_Stage_KickPlayer"),
        ("stage.home.roomOwnerChange", "Req_Stage_HomeOwnerChange"),
        ("stage.home.disband", ""),
        ("stage.home.vote_disband", "Req_Home_DisbandVote"),
        ("home.home.apply_extend_match", "Req_Home_ApplyExtendMatch"),
        ("home.home.apply_extend_match_process", "Req_Home_ApplyExtendMatchProcess"),
        ("home.desk.putdown", "Req_Desk_Putdown"),
        ("home.desk.licence_pickup_action_do", "Req_Desk_LicencePickupActionDo"),
        ("home.desk.licence_putdown_action_do", "Req_Desk_LicencePutdownActionDo"),
        ("home.desk.licence_select", "Req_Desk_LicenceSelect"),
        ("home.desk.change_card", "Req_Desk_ChangeCard"),
        ("home.desk.short_card", "Req_Desk_ShortCard"),
        ("home.desk.giveup", ""),
        ("home.player.ready_pay", ""),
        ("home.desk.ming_pai", ""),
        ("home.desk.cancel_mingpai", ""),
        ("home.desk.trusteeShip", "Req_Desk_TrusteeShip"),
        ("home.home.shortcut", "Req_Home_ShortcutText"),
        ("home.home.input_chat", "Req_Home_InputChat"),
        ("stage.home.voice_chat", "Req_Stage_VoiceChat"),
        ("stage.player.update_position", "Req_Stage_PlayerPositionUpdate"),
    ];

    /// <summary>
    /// Looks the names up once, so a misspelt or renamed field throws when the class is initialised
    /// instead of leaving its request untested. Static initialisers run from top to bottom, so this
    /// must stay below Requests.
    /// </summary>
    static readonly (string, FieldDescriptor?)[] Known =
    [
        .. Requests.Select(request =>
            (
                request.Route,
                request.Field == ""
                    ? null
                    : PbMessage.Descriptor.FindFieldByName(request.Field) ?? throw new KeyNotFoundException(request.Field)
            )
        ),
    ];

    static readonly int[] Types = [1, 2, 3, 4, 14, 15, 16, 29, 30, 31, 35];
    /// <summary>
    /// Small values, values beyond them, negatives and both ends of int. Number draws from these
    /// one time in four, and Value one time in three for 64-bit fields.
    /// </summary>
    static readonly int[] Numbers = [0, 1, 2, 3, 4, 5, 6, 8, 9, 15, 16, -1, 100, 100_016, int.MaxValue, int.MinValue];

    /// <summary>
    /// Neither field is readonly, because Absurd_rules_make_no_room replaces both for each seed,
    /// and Fill and its helpers read chance from here.
    /// </summary>
    House house = new(3);
    Random chance = new(1);

    [Fact]
    public void Nonsense_spoils_no_table()
    {
        var guests = Enumerable.Range(0, 5).Select(i => house.Welcome(178_360 + i, 1_000_000)).ToArray();
        for (var moment = 0; moment < 6_000; moment++)
        {
            // The step is 0 to 399, so two requests can also arrive at the same moment. The 6,000
            // steps add up to about 1.2 million on the clock.
            house.Loop.Advance(chance.Next(400));
            var guest = guests[chance.Next(guests.Length)];
            // Only a guest without a seat asks for a match, and only one time in three, so
            // requests also come from people who sit nowhere.
            if (house.Tables.SeatOf(guest.Uid) is null && chance.Next(3) == 0)
                guest.Match(Types[chance.Next(Types.Length)]);
            var (route, field) = Known[chance.Next(Known.Length)];
            // Most of the time they play, or no round would ever get far.
            if (field is null && chance.Next(5) > 0)
                continue;
            // For a bare route field is null and the lambda sets nothing. Otherwise the accessor
            // puts the filled body into the request.
            guest.Ask(route, request => field?.Accessor.SetValue(request, Fill(field.MessageType, guest, guests)));
            foreach (var player in guests)
                if (house.Tables.RoomWhereSeated(player.Uid)?.Round is { } round)
                    TableCheck.Check(round);
        }
        // Guards against a run in which nothing was really played. The sum goes over guests, so a
        // round with two of them at the table counts twice.
        Assert.True(guests.Sum(guest => guest.Count(message => message.PushDeskRoundEndInfo)) > 3, "hardly a round came to its end");
    }

    /// <summary>
    /// Takes the game types of the forms in turn over 32 seeds, each with a fresh house and a fresh
    /// random source.
    /// </summary>
    [Fact]
    public void Absurd_rules_make_no_room()
    {
        int[] forms = [.. RoomFormLayout.All.Select(form => form.GameType)];
        for (var seed = 0; seed < 32; seed++)
        {
            (house, chance) = (new House(seed), new Random(seed));
            var owner = house.Welcome();
            // Fill may leave out any field, so Category and BasicRule are set afterwards. The game
            // type is then one that has a form, and the rules are present, though single options
            // within them may still be missing. What remains to be refused is the options.
            var form = (Req_Stage_HomeCreate)Fill(Req_Stage_HomeCreate.Descriptor, owner, [owner]);
            form.Category = forms[seed % forms.Length];
            form.BasicRule = (Bean_Stage_HomeCreate_Basic_Rule)Fill(Bean_Stage_HomeCreate_Basic_Rule.Descriptor, owner, [owner]);
            owner.Ask("stage.home.create", request => request.ReqStageHomeCreate = form);
            Assert.Equal((int)Refusal.OptionNotOffered, owner.Heard[^1].ResCode);
            Assert.Null(house.Tables.RoomWhereSeated(owner.Uid));
        }
    }

    /// <summary>
    /// Builds a message from its descriptor alone. Parsing zero bytes gives an empty instance
    /// without naming its C# type, and nested messages come back here through Value.
    /// </summary>
    IMessage Fill(MessageDescriptor kind, Guest guest, Guest[] guests)
    {
        var message = kind.Parser.ParseFrom([]);
        foreach (var field in kind.Fields.InDeclarationOrder())
        {
            // One field in six stays unset, so that handlers also meet incomplete messages. Maps
            // are left out because Value makes single values, not pairs of key and value.
            if (chance.Next(6) == 0 || field.IsMap)
                continue;
            if (field.IsRepeated)
            {
                // A repeated field cannot be set through its accessor. GetValue returns the
                // message's own list, which then gets 0 to 4 items.
                var list = (System.Collections.IList)field.Accessor.GetValue(message);
                for (var i = chance.Next(5); i > 0; i--)
                    list.Add(Value(field, guest, guests));
            }
            else
                field.Accessor.SetValue(message, Value(field, guest, guests));
        }
        return message;
    }

    /// <summary>
    /// The boxed result must have exactly the field's type, hence the casts and suffixes; in the
    /// Int64 case the conditional widens an int to long before boxing. Strings are 0, 50, 100 or
    /// 150 characters long. A field type without a case throws, so a new kind of field makes itself
    /// known.
    /// </summary>
    object Value(FieldDescriptor field, Guest guest, Guest[] guests) =>
        field.FieldType switch
        {
            FieldType.Message => Fill(field.MessageType, guest, guests),
            FieldType.Bool => chance.Next(2) == 0,
            FieldType.String => new string('x', chance.Next(4) * 50),
            FieldType.Int64 => chance.Next(3) > 0 ? guests[chance.Next(guests.Length)].Uid : Numbers[chance.Next(Numbers.Length)],
            FieldType.Int32 => Number(field.Name, guest),
            FieldType.Bytes => ByteString.CopyFromUtf8("x"),
            FieldType.UInt32 => (uint)chance.Next(20),
            FieldType.Double => 0.5,
            FieldType.Float => 0.5f,
            _ => throw new NotSupportedException($"{field.Name}: {field.FieldType}"),
        };

    /// <summary>
    /// The tests run from top to bottom, so a name that contains both "sid" and "home" is filled as
    /// a tile. Tile fields mostly get a tile from the guest's hand, so that many requests are
    /// nearly valid; with an empty hand they get 0 to 199. Other names get 0 to 19.
    /// </summary>
    int Number(string name, Guest guest) =>
        chance.Next(4) == 0 ? Numbers[chance.Next(Numbers.Length)]
        : name.Contains("sid", StringComparison.OrdinalIgnoreCase)
            ? guest.Hand.Count > 0 && chance.Next(4) > 0 ? guest.Hand.Keys.ElementAt(chance.Next(guest.Hand.Count))
                : chance.Next(200)
        : name.Contains("home", StringComparison.OrdinalIgnoreCase) ? guest.Home
        : name.Contains("serverId", StringComparison.OrdinalIgnoreCase)
            ? House.Room(Types[chance.Next(Types.Length)], chance.Next(1, 4)).ServerId
        : chance.Next(20);
}
