/*
 * Checks the offers, buttons, effects and follow-up windows around a coin result, where timing and
 * player data decide what appears. Tests of the older window go through OpenOlder, which deals,
 * builds a record and hands it to the result controller; the others open their window directly.
 * Conditions such as membership, settings or finished tasks are set before the window opens. The
 * clock is then advanced to either side of the moment at which something should appear or vanish.
 */
using System.Reflection;
using System.Text.Json.Nodes;
using Lumora.Client.Samples;
using Lumora.Client.Tests.Table;

namespace Lumora.Client.Tests.Results;

/// <summary>What is offered beside and after a coin result, and the effects that belong to it.</summary>
public sealed class ResultOfferTests : IDisposable
{
    const long Right = 1002;

    readonly ScriptedTable table = new(results: true);
    static long Own => GameContext.Uid;
    TableGame Game => table.Game;

    public void Dispose() => table.Dispose();

    void OpenOlder(int coins, Action<Push_Desk_RoundEndInfo>? change = null)
    {
        table.Deal(GameType.TypeTuiDaoHu, HomeType.GoldGame, 1, 2, 3);
        // Set after the deal and before HandleResult, because the controller picks the window and
        // this helper's tests expect the older one.
        PlayerInfoMgr.Instance.loginData.fcJson!["newResult"] = "";
        // The multiple is the sum in thousands, and the other player gets the exact opposite:
        // 12,000 coins make 12 for one and -12 for the other.
        var end = SampleResults.Guangdong(EndType.Ron, (Own, coins / 1000, coins), (Right, -coins / 1000, -coins));
        end.BeanDeskRoundItemInfo.HorseInfo.Clear();
        (end.ShareDoubleRemainTimes, end.SystemPaidRemainTimes, end.ShareDoubleThreshold, end.SystemPaidThreshold) = (2, 3, 9999, 9999);
        // Runs after the defaults above, so a test can override any of them, and before the
        // controller sees the record.
        change?.Invoke(end);
        App.ControllerManager.ApplyFunc(ControllerConst.Result, ResultConst.HandleResult, end);
        table.Advance(0.5f);
    }

    [Theory]
    [InlineData(4000, 1000, 0, "middle_img_02")]
    [InlineData(-4000, 1000, 0, "middle_img_01")]
    [InlineData(4000, 1000, 2, "wz_zllb")]
    [InlineData(-4000, 1000, 6, "js_fhlb")]
    [InlineData(12_000, 1000, 0, null)]
    [InlineData(-4000, 500, 0, null)]
    public void The_older_offer_follows_the_sum_the_bonus_and_the_room(int coins, int stake, int bonus, string? words)
    {
        // Without a bonus, a win and a loss of 4000 get different words; a bonus of 2 or 6
        // replaces them. No offer is made for 12,000, which is above the threshold of 9999, nor at
        // the base point of 500, where BaoyingGrp stands in the window.
        OpenOlder(
            coins,
            end =>
            {
                end.BasePoint = stake;
                // The first number is the sign of the bonus: a bonus of 6 gives [1, 8000, 6, 0]
                // and none gives [0, 8000, 0, 0].
                end.NewSystemPaidShareDouble.Add([Math.Sign(bonus), 8000, bonus, 0]);
            }
        );
        // A missing button text gives null here, which is what the cases without an offer expect.
        Assert.Equal(words, Game.Find("ResultWindow/btnShareTxt")?.GetComponent<Image>()!.Sprite);
        Assert.Equal(stake == 500, Game.Find("ResultWindow/BaoyingGrp") != null);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_continue_buttons_wait_for_the_item_list_but_not_for_ever(bool arrives)
    {
        table.Deal(GameType.TypeTuiDaoHu, HomeType.GoldGame, 1, 2, 3);
        // The configuration store is private, so reflection reaches it. The item list is taken out
        // before the window opens, to make it wait, and kept in a variable to be delivered later.
        var loaded =
            (Dictionary<string, JsonNode>)
                typeof(ConfigCenter)
                    .GetField("ConfigNode", BindingFlags.Instance | BindingFlags.NonPublic)!
                    .GetValue(ConfigCenter.Instance)!;
        loaded.Remove(ConfigConst.ItemConfig, out var items);
        GameUtils.useSocketConfig = true; // this table lets no answer through
        App.WindowManager.Open(WindowConst.NewResult, SampleResults.Guangdong(EndType.Ron, (Own, -4, -4000), (Right, 4, 4000)), false);
        table.Advance(1);
        // One second in, the list is still missing, so leaving is the only choice offered.
        Assert.Equal(["btnLeave"], Buttons());

        // Delivers the list in the form of a configuration answer, as if the request had
        // succeeded.
        if (arrives)
            App.MessageCenter.Dispatch(HttpMsg.HTTP_CONFIG, $$$"""{"code":0,"data":{"item_config":{{{items!.ToJsonString()}}} }}""");
        // With the list, the buttons must follow almost at once. Without it, they must come within
        // 1.6 seconds of opening, but without the share button, which does need the list.
        table.Advance(arrives ? 0.1f : 0.6f);
        Assert.Equal(
            arrives ? ["btnLeave", "btnChangeDesk", "btnShare", "btnReplay"] : ["btnLeave", "btnChangeDesk", "btnReplay"],
            Buttons()
        );

        string[] Buttons() =>
            [
                .. ((string[])["btnLeave", "btnChangeDesk", "btnShare", "btnReplay"]).Where(name =>
                    Game.Find("NewResultWindow/" + name) != null
                ),
            ];
    }

    [Fact]
    public void A_member_is_paid_back_without_a_video()
    {
        // An end time this far ahead makes the player a member, and it has to be set before the
        // result opens.
        PlayerInfoMgr.Instance.loginData.hyInfo!.endTime = int.MaxValue;
        OpenOlder(-4000);
        Game.Click("ResultWindow/btnShare");
        table.Advance(0.1f);
        // The whole list of sent messages is compared, so any further request would fail the test
        // as well.
        Assert.Equal(["stage.player.system_paid2"], table.Sent);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Coins_fly_to_the_winner_after_a_loss_unless_effects_are_off(bool effects)
    {
        // The setting is stored before the result opens, because the coins are already in flight
        // half a second later.
        App.LocalStorage.SetBool(LocalStorageKey.EffectEnable, effects);
        OpenOlder(-4000);
        var board = Game.Find("ResultWindow/board")!.Transform;
        // With effects on, anything from 10 to 14 children will do; with effects off, both bounds
        // are 0.
        Assert.InRange(board.ChildCount, effects ? 10 : 0, effects ? 14 : 0);
        table.Advance(0.8f);
        Assert.Equal(effects, board.Find("resultEff_effect_3") != null);
        table.Advance(3);
        // Every effect must clear itself away, leaving the board empty in both cases.
        Assert.Equal(0, board.ChildCount);
    }

    [Theory]
    [InlineData(WindowConst.DoubleWindow, 100_000, "10万", null)]
    [InlineData(WindowConst.NoLoseWindow, 700_000, "132万", "多送10%")]
    [InlineData(WindowConst.DoubleWindow, 9_000_000, "816万", "多送20%")]
    public void The_smallest_pack_that_covers_the_sum_is_sold(string window, float coins, string pack, string? bonus)
    {
        // A sum of 100,000 is met exactly by the pack of 10万, while 700,000 goes up to 132万. For
        // 9,000,000 the pack shown is 816万, which is less than the sum, so a sum that high still
        // gets an offer.
        App.WindowManager.Open(window, coins);
        // The price arrives some time after the window opens, so the pack and its bonus are read
        // only once the button shows one.
        Game.Until(() => Game.Get<Text>("BuyBtnTxt").Value.StartsWith('￥'), "the pack");
        Assert.Equal(pack, Game.Get<ArtNumber>(window + "/Num").text);
        Assert.Equal(bonus, Game.Find("ExtraTipsTxt")?.GetComponent<Text>()!.Value);
    }

    [Theory]
    [InlineData(false, false, WindowConst.DoubleWindow)]
    [InlineData(true, false, WindowConst.CarnivalTaskWindow)]
    [InlineData(false, true, null)]
    public void One_window_at_most_opens_over_a_result_that_was_read(bool finishedTask, bool remote, string? expected)
    {
        Stage.Current.Single<ClientSettings>().IsRemote = remote;
        table.Deal(GameType.TypeTuiDaoHu, HomeType.GoldGame, 1, 2, 3);
        var end = SampleResults.Guangdong(EndType.Ron, (Own, 4, 4000), (Right, -4, -4000));
        // The record asks for the doubling window in every case. A finished task takes its place,
        // and a remote client opens neither.
        end.GameEndRechargeType = PayKind.Double;
        CarnivalTaskMgr.Instance.popTaskInResultWindow = finishedTask;
        App.WindowManager.Open(WindowConst.NewResult, end, false);
        // Nothing may cover the result for its first 4.9 seconds; by 5.9 the one expected window
        // must be open.
        table.Advance(4.9f);
        Assert.Empty(Opened());
        table.Advance(1);
        Assert.Equal(expected == null ? [] : [expected], Opened());

        static string[] Opened() =>
            [.. ((string[])[WindowConst.DoubleWindow, WindowConst.CarnivalTaskWindow]).Where(App.WindowManager.IsShow)];
    }

    [Fact]
    public void A_big_win_is_shared_with_its_code_and_leads_to_the_result_once()
    {
        var opened = 0;
        var end = SampleResults.Guangdong(EndType.Ron, (Own, 1000, 50_000), (Right, -1000, -50_000));
        // The hand type selects the picture, and the multiple of 1000 from the line above is what
        // the label shows at 0.8 of its size.
        end.BeanDeskRoundItemInfo.ResultList[0].YakuList[(int)YakuType.ShiSanYao] = 1;
        App.WindowManager.Open(WindowConst.BigWinShareWindow, end, (Action)(() => opened++));
        table.Advance(0.5f);
        var window = App.WindowManager.GetWindow<BigWinShareWindow>(WindowConst.BigWinShareWindow)!;
        Assert.Equal(("hdp_ssy", 0.8f), (window.winImage.Sprite, window.timesLabel.Transform.LocalScale.X));
        Game.Click("BigWinShareWindow/shareBtn");
        // Sharing swaps the buttons for a layer with the code and then swaps them back, so both
        // changes are awaited in turn.
        Game.Until(() => window.shareUI.ActiveSelf, "the layer with the code");
        Assert.NotNull(window.qrImg.Texture);
        Game.Until(() => window.ui.ActiveSelf, "the buttons again");
        // A second close, as from a double click, must not run the callback again, or the result
        // would open twice.
        window.OnClickClose();
        window.OnClickClose();
        Assert.Equal(1, opened);
    }
}
