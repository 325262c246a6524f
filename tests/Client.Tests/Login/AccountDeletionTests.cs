/*
 * Checks both ends of deleting an account: the window that asks for phone and code, and the
 * server's deletion while the player is cut off. The constructor brings a new player into the
 * lobby, and the tests act on that account. Time is moved by the game's clock, so the long
 * countdown and the days of waiting need no real time.
 */
namespace Lumora.Client.Tests.Login;

/// <summary>Deleting the account with a phone code.</summary>
public sealed class AccountDeletionTests : IDisposable
{
    readonly FreshStart start = new();
    OnlineGame Game => start.Game;

    public AccountDeletionTests()
    {
        start.TickAndClick();
        start.UntilHall();
        Game.Advance(1);
    }

    public void Dispose() => start.Dispose();

    [Fact]
    public void The_phone_window_needs_a_number_and_a_code_and_counts_down_to_the_next_code()
    {
        var window = App.WindowManager.Open<LogoutPhoneWindow>(WindowConst.LogoutPhoneWindow)!;
        window.phone.Value = "13800000000";
        Press("确认注销");
        Assert.Equal("请输入正确信息", Game.Text("ToastWindow/tipsText"));
        Press("SendBtn");
        Game.Until(() => Game.Find("CDTxt") != null, "the countdown");
        // The countdown lasts 60 seconds and shows 0秒 before the button returns, so half a second
        // past the minute still finds the text.
        Game.Advance(60.5f);
        Assert.Equal("0秒", Game.Text("CDTxt"));
        Game.Advance(1);
        Assert.NotNull(Game.Find("SendBtn"));

        window.msg.Value = "123456";
        Press("确认注销");
        Press("NewTipsWindow/sureBtn");
        Game.Until(() => Game.Find("SmallPopWindow") != null, "the confirmation");
        Press("退出账号");
        Assert.Equal(0, GameContext.Uid);
    }

    [Fact]
    public void A_player_whose_account_is_deleted_while_he_is_cut_off_sees_his_new_one()
    {
        var old = GameContext.Uid;
        MahjongHttpCmd.Logout("", "");
        Game.Advance(1);
        // Connections are refused before the player is cut off; otherwise he could be back before
        // the deletion. The clock jumps eight days of 86,400,000 ms.
        Game.TestControls.RefuseConnections(503);
        Game.TestControls.SetClock(Game.Server.Loop.Now + 8L * 86_400_000);
        Game.TestControls.Close(old);
        Game.Until(() => Game.Server.Accounts.Find(old)!.IsDeleted, "the deletion", 70);
        Game.TestControls.RefuseConnections(null);
        // The next free number goes to the new account, so old + 1 on the screen proves that he
        // was signed in afresh.
        Game.Until(() => Game.Find($"ID {old + 1}") != null, "the new account", 60);
    }

    void Press(string target)
    {
        // Two clicks in a row count as one, so time passes before each click.
        Game.Advance(0.5f);
        Game.Click(target);
    }
}
