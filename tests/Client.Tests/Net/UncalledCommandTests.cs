/*
 * Sends commands straight through the command classes and compares the server's answers with
 * tables of cases. HTTP commands go through Ask, which turns the answer event into a return value;
 * socket commands are read from the recorded traffic. The cases of a table share one signed-in
 * account and run in order, so an earlier one can affect a later one.
 */
using System.Text.Json.Nodes;

namespace Lumora.Client.Tests.Net;

/// <summary>Commands that no window sends: the server answers each with real data or a refusal.</summary>
public sealed class UncalledCommandTests : IDisposable
{
    /// <summary>Monday, 7 January 2030, at noon in China: four days before that week's draw.</summary>
    const long Monday = 1_893_988_800_000,
        Day = 86_400_000;

    readonly OnlineGame game = new();

    public UncalledCommandTests() => game.SignIn();

    public void Dispose() => game.Dispose();

    [Fact]
    public void What_the_server_does_not_offer_is_refused_with_a_reason_and_costs_nothing()
    {
        (string Event, Action Send, int Code)[] cases =
        [
            (HttpMsg.GetGroupInfo, () => MahjongHttpCmd.GetGroupInfo(7), 2703),
            (HttpMsg.APP_BOARD_AWARD, () => MahjongHttpCmd.AppBoardAward("", 1), 5006),
            (HttpMsg.TicketExchangeAvoid, () => MahjongHttpCmd.TicketExchangeGold(12011), 102),
            (HttpMsg.TicketExchangeBean, () => MahjongHttpCmd.TicketExchangeBean(12011), 102),
            (HttpMsg.COIN_FREE_EXCHANGE_BEAN, () => MahjongHttpCmd.CoinFreeExchangeBean(100), 102),
            (HttpMsg.BUY_GPS_USE_TICKET, () => MahjongHttpCmd.BuyGpsUseTicket(17001), 102),
            (
                HttpMsg.REQ_UNLOCK_REPLAY,
                () => App.Http.Send(HttpMsg.REQ_UNLOCK_REPLAY, UrlData.HTTP_REQ_UNLOCK_REPLAY, null, true, HttpPriority.Default),
                102
            ),
            (HttpMsg.GetCommonActivity, () => MahjongHttpCmd.GetCommonActivity(9999), 103),
        ];
        // With 1000 tickets in hand no refusal can be put down to an empty purse, and an exchange
        // that went through would show in the profile.
        game.TestControls.SetBalance(GameContext.Uid, TableServer.Currency.Ticket, 1000);
        var before = Profile();

        foreach (var (name, send, code) in cases)
        {
            var answer = Ask(name, send);
            // The name stands on both sides so that a failure tells which case it was. The text of
            // the refusal must not be empty.
            Assert.Equal((name, code, true), (name, answer.Int("code"), ((string?)answer["msg"])?.Length > 0));
        }

        Assert.Equal(before, Profile());

        // The whole profile is compared as JSON text, so a change in any of its fields counts as a
        // cost.
        string Profile() => Ask(HttpMsg.HttpGetMyInfo, () => MahjongHttpCmd.GetMyInfo())["data"]!.ToJsonString();
    }

    [Fact]
    public void Queries_answer_with_the_servers_own_data()
    {
        // This puts one item 607 into the player's prayer data, which the last case below reads
        // back as 1.
        game.TestControls.Ask(
            GameContext.Uid,
            """{"ReqCmd":"stage.player.shortcut","ReqHomeShortcutText":{"type":5,"id":607,"sendNum":1}}"""
        );
        (string Event, Action Send, Func<JsonNode, JsonNode?> Pick, string Expected)[] cases =
        [
            (HttpMsg.GetCommonActivity, () => MahjongHttpCmd.GetCommonActivity(21), data => data["name"], "位置提示"),
            (HttpMsg.GET_CITY_FROM_SVR, () => MahjongHttpCmd.GetCityFromSvr(23.13f, 113.26f), data => data["location"]!["city"], "广州市"),
            (HttpMsg.BlessInfo, () => MahjongHttpCmd.GetBlessInfo(_ => { }), data => data["prayItems"]!["607"], "1"),
        ];

        foreach (var (name, send, pick, expected) in cases)
            Assert.Equal(expected, pick(Ask(name, send)["data"]!)?.ToString());
    }

    [Fact]
    public void A_carnival_sign_up_enters_the_weeks_draw_once()
    {
        (long Time, bool Open, string Invitation, int Code)[] steps =
        [
            (Monday, false, "", 5204),
            (Monday, true, "ABC", 5201),
            (Monday, true, "", 0),
            (Monday, true, "", 1202),
            (Monday + 12 * Day, true, "", 5206), // next week, after the draw
        ];

        // The steps build on each other: the two refusals leave the player unregistered, the third
        // step signs up, and the fourth is refused because of it. Twelve days after Monday the 7th
        // is Saturday the 19th, a day after that week's draw on Friday.
        foreach (var (time, open, invitation, code) in steps)
        {
            game.TestControls.SetClock(time);
            game.StartSignIn(); // the session has expired
            game.Advance(1);
            // The switch is set on the running server, right before the request that it decides.
            game.Server.Configurations.Login["open"]!["carnival"] = open;
            Assert.Equal(code, Ask(HttpMsg.CarnivalSign, () => MahjongHttpCmd.CarnivalSign(invitation)).Int("code", -1));
        }
    }

    [Fact]
    public void Seat_changes_and_the_club_login_are_refused_and_the_player_stays_signed_in()
    {
        game.Tolerate("HandleError 102");
        (Action Send, int Code)[] cases =
        [
            (() => MahjongSocketCmd.ApplyChangeSeat(7), 102),
            (() => MahjongSocketCmd.ManageChangeSeatApply(7, true), 102),
            (() => MahjongSocketCmd.login("secret", GameSocketType.Club), 4004),
            (MahjongSocketCmd.GetChangeSeatInfo, 0),
        ];
        // Lets the remaining traffic of the sign-in arrive first. A late message would land in the
        // cleared list below, where exactly one answer is expected per command.
        game.Advance(1);

        foreach (var (send, code) in cases)
        {
            game.Road.Received.Clear();
            send();
            game.Advance(0.2f);
            Assert.Equal(code, Assert.Single(game.Road.Received).What.ResCode);
        }

        // The list is cleared only before a send, so it still holds the answer to the last case.
        // That case comes after the refused club login on purpose: its code 0 shows that the
        // player is still signed in.
        Assert.Empty(game.Road.Received[0].What.ResHomeGetSelfChangeSeatInfo.ApplyMsgs);
    }

    /// <summary>
    /// Sends a command and waits until its answer event has delivered a body, which it returns as
    /// JSON. The listener is added before the send so that no answer is missed, and removed
    /// afterwards so that repeated calls for one event do not pile up listeners. It is not removed
    /// if the wait fails.
    /// </summary>
    JsonNode Ask(string answerEvent, Action send)
    {
        JsonNode? answer = null;
        void Keep(object? body) => answer = Json.Parse(body);
        App.MessageCenter.AddListener(answerEvent, Keep);
        send();
        game.Until(() => answer is not null, answerEvent);
        App.MessageCenter.RemoveListener(answerEvent, Keep);
        return answer!;
    }
}
