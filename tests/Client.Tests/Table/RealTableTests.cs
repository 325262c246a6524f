/*
 * Plays whole rounds on the real view, once for each of three game types, with the client
 * answering for the local player. The callback given to Quickly looks at the messages received
 * since its last pass, lets Hand answer them, and compares the shown hands with the model when a
 * discard is due. It returns true at the end of the round, which ends the wait.
 */
namespace Lumora.Client.Tests.Table;

/// <summary>The logic on the table that players see: a whole round without a fault, after which hands and model agree.</summary>
public sealed class RealTableTests : IDisposable
{
    readonly TableGame game = new(paper: false);

    public void Dispose() => game.Dispose();

    static GameView View => App.ViewManager.GetView<GameView>(ViewConst.Game)!;

    [Theory]
    [InlineData(GameType.TypeTuiDaoHu)]
    [InlineData(GameType.TypeXueZhanDaoDi)]
    [InlineData(GameType.TYPE_CRAZYMJ)]
    public void A_round_on_the_real_table(GameType type)
    {
        game.StartMatch(type);
        var (answered, compared) = (0, 0);
        var hand = new Hand(game);
        game.Quickly(
            () =>
            {
                var heard = game.Road.Received;
                if (game.Model.roundStatus == ERoundStatus.RoundEnd)
                    return true;
                // Acts only once the game is quiet, something new has come and a desk exists; a
                // comparison during an animation could find a hand half updated.
                if (!game.IsQuiet || answered == heard.Count || game.Model.deskInfo == null)
                    return false;
                // The latest prompt that needs an answer.
                var fresh = heard.Skip(answered).Select(passed => passed.What).ToList();
                // Advanced before answering, so that messages caused by the answers count as new
                // on the next pass.
                answered = heard.Count;
                foreach (var message in fresh)
                    hand.Answer(message);
                if (game.Model.handCardNumInfo is { } counts && fresh.Exists(message => message.PushDeskPutdownReady != null))
                {
                    // A hand view that shows no tiles is passed over; the others must match the
                    // model's count.
                    foreach (var (uid, count) in counts)
                        if (View.handCardViewMap[game.Model.GetPlayerRelativeDirection(uid)].GetCardCount() is not 0 and var shown)
                            Assert.Equal(count, shown);
                    compared++;
                }
                return false;
            },
            "the end of the round",
            900
        );
        // Guards against a round that passes because hardly anything was compared.
        Assert.True(compared > 5, $"only {compared} turns were compared");
        // A reload would have repaired a table that had gone wrong and so hidden the fault.
        Assert.DoesNotContain("stage.home.reload", game.Road.Routes);
        game.Advance(10);
    }

    /// <summary>Answers each message that asks for something.</summary>
    public sealed class Hand(TableGame game)
    {
        public void Answer(PbMessage message)
        {
            if (message.PushDeskChangeCard is { Info: { } exchange })
                ScmjCmd.ChangeCard(exchange.RecommendSids);
            if (message.PushDeskShortCard != null)
                MahjongSocketCmd.SetMyShortCard(1);
            // Takes the offered action with the highest number, for draws and claims alike.
            if (message.PushDeskActionPickupInfo is { } draw)
                MahjongSocketCmd.DoPickupLicenceAction(draw.ActionMap.Keys.Max());
            if (message.PushDeskActionPollingInfo is { } claim)
                MahjongSocketCmd.DoPutdownLicenceAction(claim.ActionMap.Keys.Max());
            if (message.PushDeskDoingSelectCardListInfo is { } choice)
                MahjongSocketCmd.DoLicenceAction(choice.SelectCardList[0].SidList.Select(tile => tile.Sid));
            // The discard prompt also comes for other players; only the own one is answered.
            if (message.PushDeskPutdownReady?.Uid != TableGame.Own)
                return;
            var hand = game.Model.handCardMap![TableGame.Own].HandCardMap.Values;
            var wild = game.Model.wallInfo!.GhostList;
            // Picks the last tile that the rules allow and that is not wild; without one, nothing
            // is sent.
            if (hand.LastOrDefault(tile => game.Logic.CheckCanPutDownCard(tile) && !wild.Contains(tile.Cid)) is { } tile)
                MahjongSocketCmd.Putdown(tile.Sid, game.Model.deskInfo!.HomeId);
        }
    }
}
