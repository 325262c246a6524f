/*
 * Drives a friend room through the requests that a client would send and checks the answers of the
 * house. Create turns JSON fragments into a create request and sends it for a new guest, and
 * RoomOf then reads the room from the answer that this guest received last. The tests cover
 * refused options, the reported rules, the switches for voice and emotions, and the chairs that
 * robots take or leave free. Time passes only as far as a test moves the house's loop.
 */
using System.Text.Json.Nodes;
using Lumora.TableServer.Play;
using Protocol;

namespace Lumora.TableServer.Tests.Play;

/// <summary>A friend room takes only what its form offers, says what it plays, and keeps to it.</summary>
public sealed class RoomOptionTests
{
    House house = new(5);

    /// <summary>
    /// The rule and the fans are pasted in as raw JSON, so a test can ask for things that no form
    /// offers. The answer is not checked here, since some callers expect a refusal.
    /// </summary>
    Guest Create(int category, string rule, string fans = "{}")
    {
        var owner = house.Welcome();
        var form = Req_Stage_HomeCreate.Parser.ParseJson($$"""{"category":{{category}},"basicRule":{{rule}},"fanMap":{{fans}}}""");
        owner.Ask("stage.home.create", request => request.ReqStageHomeCreate = form);
        return owner;
    }

    static Bean_Home_HomeInfo RoomOf(Guest owner) => owner.Last(message => message.ResStageHomeCreate).HomeInfo;

    [Theory]
    [InlineData(2, """{"roundNum":100000}""", "{}")]
    [InlineData(2, """{"roundNum":5}""", "{}")]
    [InlineData(2, """{"roundNum":-4}""", "{}")]
    [InlineData(2, """{"systemCountdownTime":2000000000}""", "{}")]
    [InlineData(2, """{"changeCard":true}""", "{}")]
    [InlineData(2, """{"buyHorseType":4}""", "{}")]
    [InlineData(3, """{"openGhostType":3}""", "{}")]
    [InlineData(1, """{"ronWin":true}""", "{}")]
    [InlineData(1, "{}", """{"7":9}""")]
    [InlineData(1, "{}", """{"1":0}""")]
    [InlineData(9, "{}", """{"7":8}""")]
    public void What_the_form_does_not_offer_is_refused(int category, string rule, string fans)
    {
        // The refusal has to be the last message that the owner heard, and he must not be left
        // sitting in a half-made room.
        var owner = Create(category, rule, fans);
        Assert.Equal((int)Refusal.OptionNotOffered, owner.Heard[^1].ResCode);
        Assert.Null(house.Tables.SeatOf(owner.Uid));
    }

    [Fact]
    public void The_room_reports_the_rules_that_it_plays()
    {
        // The round number, player number and horse type are not part of the request, so the
        // expected 8, 4 and 2 are what the room fills in by itself.
        var room = RoomOf(Create(6, """{"smallWin":true,"ronWin":true}""", """{"1":2,"7":16}"""));
        var config = JsonNode.Parse(room.HomeConfig)!;
        Assert.Equal((8, 4, 2), ((int)config["roundNum"]!, (int)config["playerNum"]!, (int)config["buyHorseType"]!));
        var fans = JsonNode.Parse(room.HomeFanConfig)!.AsArray().ToDictionary(fan => (int)fan!["FanType"]!, fan => (int)fan!["Point"]!);
        // With small wins only, the large pattern that was asked for does not count.
        Assert.Equal((2, 0), (fans[1], fans[7]));
    }

    /// <summary>
    /// One of the two shortcut types gets through with the switches off as well, hence 1 + passed:
    /// one message without the switches, two with them.
    /// </summary>
    [Theory]
    [InlineData("{}", 0)]
    [InlineData("""{"voiceSwitch":true,"toolSwitch":true}""", 1)]
    public void Voice_and_thrown_emotions_pass_only_where_they_are_switched_on(string rule, int passed)
    {
        var owner = Create(2, rule);
        var friend = house.Welcome(178_361);
        friend.Ask("stage.home.join", request => request.ReqStageHomeJoin = new() { HomeId = RoomOf(owner).HomeId });
        owner.Ask("stage.home.voice_chat", request => request.ReqStageVoiceChat = new() { Msg = new() });
        // A clip that claims to last too long never passes.
        owner.Ask("stage.home.voice_chat", request => request.ReqStageVoiceChat = new() { Msg = new() { Duration = 12_001 } });
        foreach (var type in (int[])[1, 3])
            owner.Ask("home.home.shortcut", request => request.ReqHomeShortcutText = new() { Type = type, Id = 1 });
        Assert.Equal(passed, friend.Count(message => message.PushStageVoiceChat));
        Assert.Equal(1 + passed, friend.Count(message => message.ResHomeShortcutText));
    }

    [Fact]
    public void Robots_leave_the_chairs_to_friends_for_a_while()
    {
        house = new(5);
        var owner = Create(2, "{}");
        // The chairs have to be full of robots first, so that the later drop to one shows that
        // they left and were not merely late.
        house.Until(() => Seated() == 4, 60);
        // The server is opened.
        house.Tables.ExpectFriends(60_000);
        // For the whole 60,000 the owner sits alone. The robots are back within the next 16,000.
        house.Loop.Advance(60_000);
        Assert.Equal(1, Seated());
        house.Loop.Advance(16_000);
        Assert.Equal(4, Seated());
        // A friend who comes late gets a robot's chair.
        var friend = house.Welcome(178_371);
        // The room is full at this point. The count stays at 4 with the friend among the players,
        // so one robot must have gone.
        friend.Ask("stage.home.join", request => request.ReqStageHomeJoin = new() { HomeId = Room().HomeId });
        Assert.Equal(4, Seated());
        Assert.Contains(friend.Uid, Room().JoinPlayerMap.Keys);

        // Both helpers look the room up again on each call, so every assertion sees the state
        // after the last step.
        int Seated() => Room().JoinPlayerMap.Count;
        Bean_Home_HomeInfo Room() => house.Tables.SeatOf(owner.Uid)!.Value.Room;
    }
}
