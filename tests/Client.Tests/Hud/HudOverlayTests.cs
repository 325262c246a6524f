/*
 * Exercises the overlay's short-lived tips, network badge, kick dialog, tile counter and image
 * cutting. The tests build their own HudTable, since they need different game types, rooms and
 * hands, and Overlay reaches the view through HudTable's static access, so the table has to come
 * first. Time passes only through Advance, which lets the tests look before and after a tip runs
 * out. The last test needs no table, as the cut works on a bare image.
 */
using Lumora.Client.Tests.Table;
using SkiaSharp;

namespace Lumora.Client.Tests.Hud;

/// <summary>The overlay's tips, badges and the player's card.</summary>
public sealed class HudOverlayTests
{
    static GameUIView Overlay => HudTable.Overlay;

    [Fact]
    public void Emotions_and_tips_still_go_when_the_view_opens_again()
    {
        using var hud = new HudTable();
        // Taken before the emotions, so the later checks measure what was added and not what the
        // view holds anyway.
        var children = Overlay.chat.effectGroup.Transform.ChildCount;
        Overlay.ShowChat(HudTable.Own, (int)ChatType.ChatTypeEmotion, 205, 0, 1, 0);
        Overlay.ShowChat(HudTable.Own, (int)ChatType.ChatTypeEmotion, 221, 0, 1, 0);
        Overlay.ShowExtendSucc();
        Overlay.ShowNewSkinTips(true);
        Assert.Equal(children + 2, Overlay.chat.effectGroup.Transform.ChildCount);
        // Opens the view again while the tips are still up; their removal must survive that, and
        // nine seconds outlast them all.
        App.ViewManager.Open(ViewConst.GameUI);
        hud.Advance(9);
        Assert.Equal(children, Overlay.chat.effectGroup.Transform.ChildCount);
        Assert.Equal((false, false), (Overlay.extendMatch.extendSuccImg.ActiveSelf, Overlay.newskinTips.Object.ActiveSelf));
    }

    [Theory]
    [InlineData(false, "wifi1")]
    [InlineData(true, "net1")]
    public void The_network_badge_shows_the_kind_of_connection(bool mobile, string icon)
    {
        using var hud = new HudTable();
        ((HeadlessSystem)Stage.Current.Host.System).OnMobileData = mobile;
        Overlay.UpdateNetStatus(20);
        hud.Advance(0.3f); // before the next heartbeat, which nobody answers
        Assert.Equal(icon, Overlay.rightupGroup.netStatusImg.Sprite);
    }

    /// <summary>
    /// In the second case the owner picks his own seat and gets a toast; in the third a player who
    /// is not the owner gets no toast and the window stays open.
    /// </summary>
    [Theory]
    [InlineData(true, Direction.Right, true)]
    [InlineData(true, Direction.Front, false)]
    [InlineData(false, Direction.Right, false)]
    public void Only_the_owner_kicks_and_only_another_player(bool owns, Direction seat, bool kicks)
    {
        using var hud = new HudTable(kind: HomeType.FriendGame);
        var target = hud.Model.GetPartnerInfoByDirection(seat)!;
        target.Nickname = "阿梅";
        // Enters the target among the room's players, whom the kick is about.
        hud.Model.homeInfo!.JoinPlayerMap[target.Uid] = new() { Uid = target.Uid };
        hud.Model.homeInfo.OwnerUid = owns ? HudTable.Own : 1;
        App.WindowManager.Open(WindowConst.ChatInterEmoWindow, target.Uid, seat);
        hud.Advance(0.5f);
        App.WindowManager.GetWindow<ChatInterEmoWindow>(WindowConst.ChatInterEmoWindow)!.OnKick();
        hud.Advance(0.5f);
        Assert.Equal(!kicks, App.WindowManager.IsShow(WindowConst.ChatInterEmoWindow));
        Assert.Equal(seat == Direction.Front ? "玩家[阿梅]是房主，无法将他踢出房间" : null, hud.Table.Toast);
        // OnKick by itself sends nothing: the request leaves after the confirmation is pressed.
        Assert.Empty(hud.Game.Road.SentOn("stage.home.kick"));
        if (!kicks)
            return;
        Assert.NotNull(hud.Game.Find("是否把玩家[阿梅]踢出房间？"));
        hud.Game.Click("SmallPopWindow/sureBtn");
        Assert.Equal(target.Uid, hud.Game.Road.SentOn("stage.home.kick").Single().What.ReqStageKickPlayer.Uid);
    }

    [Fact]
    public void The_counter_keeps_won_tiles_that_a_full_row_no_longer_shows()
    {
        using var hud = new HudTable(GameType.TYPE_CRAZYMJ, hand: []);
        var view = TableNow.View!;
        // Adds Sids 37 to 96, sixty won tiles, to one seat, more than its row can show. The
        // counter must still find all sixty, and none after Clear.
        for (var sid = 37; sid < 97; sid++)
            view.scmjHuCardView!.AddHuCard(Direction.Top, ScriptedTable.Discard(sid, 1), Direction.Left, false);
        hud.Advance(1);
        Assert.Equal(60, SeenTiles.Count(view).Values.Sum());
        view.scmjHuCardView!.Clear();
        Assert.Empty(SeenTiles.Count(view));
    }

    [Fact]
    public void A_cut_is_measured_from_the_lower_left_and_ends_at_the_edge()
    {
        using var source = new SKBitmap(8, 8);
        source.Erase(SKColors.Black);
        source.SetPixel(5, 6, SKColors.Red);
        using var image = SKImage.FromBitmap(source);
        // Start 5, 1 and size 10 by 2, with y counted from the bottom. The width is clipped to 8 -
        // 5 = 3. The two rows are 5 and 6 from the top, so the red pixel at 5, 6 lands at 0, 1 of
        // the cut.
        using var cut = GameUIView.ScaleTextureCutOut(image, 5, 1, 10, 2);
        using var pixels = SKBitmap.FromImage(cut);
        Assert.Equal((3, 2, SKColors.Red, SKColors.Black), (cut.Width, cut.Height, pixels.GetPixel(0, 1), pixels.GetPixel(0, 0)));
    }
}
