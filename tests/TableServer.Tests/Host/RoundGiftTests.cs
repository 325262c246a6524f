using Protocol;

namespace Lumora.TableServer.Tests.Host;

public sealed class RoundGiftTests
{
    [Fact]
    public async Task A_loss_comes_back_once()
    {
        await using var desk = new Desk();
        desk.Coins = 30_000;
        desk.Say(
            new PbMessage
            {
                ReqCmd = "stage.home.match",
                ReqHomeMatch = new() { ServerId = 13501 },
            }
        );
        Bean_Desk_RoundInfo round;
        Push_Desk_RoundEndInfo result;
        long before;
        do
        {
            // Whoever lets his time run out is bound to lose before long.
            before = desk.Coins;
            round = desk.Await(message => message.ResHomeHomePlay).RoundInfo;
            result = desk.Await(message => message.PushDeskRoundEndInfo);
            desk.Say(new PbMessage { ReqCmd = "stage.home.round_ok", ReqDeskRoundCloseSettle = new() });
        } while (desk.Coins >= before);
        var loss = before - desk.Coins;
        Assert.Equal(5, result.SystemPaidRemainTimes);
        Assert.InRange(loss, 1, result.SystemPaidThreshold);

        desk.Take();
        before = desk.Coins;
        var request = new PbMessage
        {
            ReqCmd = "stage.player.system_paid2",
            ReqStageSystemPaid = new() { BattleId = round.BattleId, RoundId = round.RoundId },
        };
        desk.Say(request);
        var given = desk.Take().Single(message => message.PushDeskCoinUpdate is not null).PushDeskCoinUpdate;
        Assert.Equal(9, given.Type);
        Assert.Equal(before + given.UpdateInfo[desk.Uid].UpdateNum64, desk.Coins);
        Assert.InRange(given.UpdateInfo[desk.Uid].UpdateNum64, 1, loss);

        before = desk.Coins;
        Assert.Equal(5006, desk.Say(request).ResCode);
        Assert.Equal(before, desk.Coins);
    }
}
