using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>One seat: portrait, name, balance and badges. Its origin is the portrait's centre.</summary>
public sealed class SeatIcon : BaseBehaviour
{
    const float BlinkTime = 0.5f,
        BackTime = 1.5f;

    public Text NameText = null!,
        CoinTxt = null!;

    /// <summary>The icon of the balance: coins, beans or points.</summary>
    public Image unitIcon = null!;
    public IconBase IconBase = null!;
    public AvatarSpineFrame openHand = null!;

    /// <summary>Marks the room's owner.</summary>
    public SceneObject ownerIcon = null!;
    public ReadyTips readyedIcon = null!;

    // Offline, auto-play, the disband countdown, and back online.
    public SceneObject imgOffline = null!,
        imgAuto = null!,
        offlineTip = null!,
        onlineTip = null!;
    public Text imgOfflineTime = null!;

    // Red dragons and flowers laid aside, and wins.
    public SceneObject hongzhong = null!,
        hua = null!;
    public ArtNumber hongzhong_num = null!;
    public Text huaNum = null!;
    public ConsecutiveHuNumber huNumber = null!;

    // Out of coins: time to recharge, then out of the round.
    public SceneObject BrokeIcon = null!,
        OnCharge = null!;
    public Image OnChargeDes = null!;
    public ArtNumber OnChargeTimeNumber = null!;

    Sequence? blink,
        back;

    public bool Shown => Object.ActiveSelf;

    // ---- the player ----

    /// <summary>Seats a player. In a coin match he stays anonymous.</summary>
    public void Show(long uid, string nickname, string picture, long balance)
    {
        ShowPicture(picture, uid);
        ownerIcon.SetActive(uid == Model?.homeInfo?.OwnerUid);
        NameText.Object.SetActive(IsAmongFriends);
        NameText.Value = nickname.Length > 0 ? nickname : $"游客{uid}";
        ShowBalance(balance);
    }

    public void ShowPicture(string url, long uid)
    {
        Object.SetActive(true);
        IconBase.SetData(new IconData(url, uid));
    }

    /// <param name="amount">Points among friends; otherwise beans or coins.</param>
    public void ShowBalance(long amount)
    {
        var beans = Room is { } room && GameUtils.IsBeanType(room.category);
        CoinTxt.Value = beans ? App.StringUtils.Num4chn(amount) : App.StringUtils.NumberFormat(amount, true, 1, 5);
        unitIcon.Sprite =
            IsAmongFriends ? "icon/star@gold-400,gold-200"
            : beans ? "icon/bean"
            : "icon/coin";
    }

    // ---- tiles laid aside, and wins in a row ----

    public void ShowDragons(int count)
    {
        if (count is < 1 or > 4)
            return;
        hongzhong.SetActive(true);
        hongzhong_num.SetText($"中x{count}");
    }

    public void ShowFlowers(int count)
    {
        if (count < 1)
            return;
        hua.SetActive(true);
        huaNum.Value = $"x{count}";
    }

    public void HideLaidAside()
    {
        hongzhong.SetActive(false);
        hongzhong_num.SetText("中x0");
        hua.SetActive(false);
        huaNum.Value = "x0";
    }

    public void ShowWins(int count)
    {
        if (count < 1)
            return;
        huNumber.Object.SetActive(true);
        huNumber.UpdateUI(count);
    }

    public void HideWins()
    {
        huNumber.UpdateUI(0);
        huNumber.Object.SetActive(false);
    }

    // ---- offline and back online ----

    public void HideAway()
    {
        imgOffline.SetActive(false);
        imgAuto.SetActive(false);
        Blink(false);
    }

    public void Blink(bool on)
    {
        if (on && blink is { IsActive: true })
            return;
        blink?.Kill();
        blink = null;
        IconBase.icon.Colour = Colour.White;
        if (!on)
            return;
        blink = Stage
            .Tweens.Sequence()
            .Append(Tween.Fade(IconBase.icon, 0, BlinkTime))
            .Append(Tween.Fade(IconBase.icon, 1, BlinkTime))
            .Loop();
        AddSequence(blink);
    }

    public void TellBack()
    {
        onlineTip.SetActive(true);
        back?.Kill();
        back = Stage.Tweens.Sequence().AppendInterval(BackTime).AppendCallback(() => onlineTip.SetActive(false));
        AddSequence(back);
    }

    public void HideBack()
    {
        back?.Kill();
        onlineTip.SetActive(false);
    }
}

/// <summary>A player's readiness for the next round.</summary>
public enum ReadyEnum
{
    UnReady = 1,
    Readying = 2,
    Readyed = 3,
}

/// <summary>A seat's readiness badge.</summary>
public sealed class ReadyTips : BaseBehaviour
{
    public Graphic readyed = null!,
        readying = null!,
        unready = null!;

    public void SetValue(ReadyEnum type)
    {
        unready.Object.SetActive(type == ReadyEnum.UnReady);
        readying.Object.SetActive(type == ReadyEnum.Readying);
        readyed.Object.SetActive(type == ReadyEnum.Readyed);
    }
}
