/*
 * Draws the protection bar from the map's status, the player's membership and the cards held.
 * DrawCountdown is the entry point: it sets the buttons, stops there if the map is locked, and
 * otherwise picks one of three displays. Only the timed card needs a running timer, so the other
 * two displays stop it. A change of membership comes in through OnVipUpdate and ends in the same
 * redraw.
 */
using System.Globalization;

namespace Lumora.Client.TableUi;

/// <summary>The bar below the map: what pays for the full check, and the buttons that sell it.</summary>
public sealed partial class GPSMapNewWindow
{
    const string MemberText = "会员免费使用中";

    public SceneObject BtnUpgrade = null!,
        BtnAdd = null!,
        Finger = null!,
        ProtectGroup = null!,
        ProtectIcon = null!;
    public Image ProtectBg = null!;
    public Text ProtectTime = null!;

    /// <summary>A card pays for the full check of one friend match, and a guest has no purse here.</summary>
    static bool CanBuy => TableNow.IsFriendRoom && !Visits.Current.IsGuest;

    void DrawCountdown()
    {
        var isMember = VipMgr.Instance.GetIsVip();
        var locked = status == Status.Locked;
        // Restores the plain background and colour first, since the member display changes them
        // and the other displays do not set them.
        SetBottomNormal();
        BtnAdd.SetActive(CanBuy && !isMember);
        BtnUpgrade.SetActive(CanBuy && locked);
        Finger.SetActive(CanBuy && locked);
        ProtectGroup.SetActive(!locked && TableNow.IsFriendRoom);
        if (locked)
            return;
        // Membership outranks a timed card, and a timed card outranks round cards.
        if (isMember)
            DrawVipProtecting();
        else if (ProtectMgr.TimedCardSeconds > 0)
            ShowTime();
        else
            HideTime();
    }

    void SetBottomNormal()
    {
        ProtectBg.Sprite = "fzb_fzbkc";
        ProtectTime.Colour = Meaning.Neutral.OnDark();
    }

    void DrawVipProtecting()
    {
        StopCountdown();
        ProtectTime.Value = MemberText;
        // Without the new display, members get only the changed text.
        if (!newDisplay)
            return;
        ProtectIcon.SetActive(false);
        ProtectBg.Sprite = "gps_jy";
        ProtectTime.Colour = Meaning.Highlight.OnDark();
    }

    void ShowTime()
    {
        // Drawn once directly, because the loop's first tick comes only after 1000 milliseconds.
        RenderCountDown();
        TimerManager.Instance.RestartLoop(1000, RenderCountDown);
    }

    void HideTime()
    {
        StopCountdown();
        var cards = ProtectMgr.Instance;
        // Cards still held are shown first, for example "3 张". With none left, the text tells
        // whether a card is in use for this match or the check was opened free.
        ProtectTime.Value =
            cards.RoundCardNum >= 1 ? $"{cards.RoundCardNum} 张"
            : ProtectMgr.IsCardInUse ? "本轮已开启"
            : "本轮已免费开启";
    }

    void RenderCountDown() => ProtectTime.Value = ProtectMgr.TimedCardSeconds.ToString(CultureInfo.InvariantCulture);

    /// <summary>
    /// The timer is found by its callback, so this must name the same method that ShowTime passes
    /// to RestartLoop.
    /// </summary>
    void StopCountdown() => TimerManager.Instance.clearTimer(RenderCountDown);

    /// <summary>A new member no longer needs cards.</summary>
    void OnVipUpdate(object? ignored)
    {
        // The event can also come without a membership, and then nothing changes.
        if (!VipMgr.Instance.GetIsVip())
            return;
        App.WindowManager.Close(WindowConst.GPSBuyWindow);
        GetOthers(includeMe: false);
        DrawCountdown();
    }

    void OnUpgrade() => ProtectMgr.Instance.ShowProtectBuyView(ProtectMgr.FromUpgrade);

    void OnAddTime() => ProtectMgr.Instance.ShowProtectBuyView(ProtectMgr.FromAdd);
}
