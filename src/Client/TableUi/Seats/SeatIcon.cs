using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>One seat: portrait, name, balance and badges. Its origin is the portrait's centre.</summary>
public sealed class SeatIcon : BaseBehaviour
{
    public Text NameText = null!,
        CoinTxt = null!;

    /// <summary>The icon of the balance: coins, beans or points.</summary>
    public Image unitIcon = null!;
    public IconBase IconBase = null!;
    public AvatarSpineFrame openHand = null!;

    /// <summary>Marks the room's owner.</summary>
    public SceneObject ownerIcon = null!;
    public ReadyTips readyedIcon = null!;
    public SeatAbsence absence = null!;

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
        CoinTxt.Value = App.StringUtils.ConvertToChineseUnit(amount);
        unitIcon.Sprite =
            IsAmongFriends ? "icon/star@gold-400,gold-200"
            : beans ? "icon/bean"
            : "icon/coin";
    }

    /// <param name="state">None hides the badge.</param>
    public void ShowReady(ReadyEnum? state)
    {
        readyedIcon.Object.SetActive(state != null);
        if (state is { } known)
            readyedIcon.SetValue(known);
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
}
