using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>A player's card in the opening of a match.</summary>
public sealed class PlayerIcon : BaseBehaviour
{
    /// <summary>The place of the dealer's mark; the left and the lower card have it further to the right than the others.</summary>
    const float Height = 20,
        Aside = 80,
        Near = 10;

    public RoundImage avater = null!;
    public Text nickname = null!,
        moneyTxt = null!;
    public Image deaderImg = null!;

    /// <summary>The sprite of a level-mode player who has no picture.</summary>
    public string defaultIcon = "face-robot-tile";

    public Bean_Desk_PartnerInfo? userData { get; private set; }

    /// <param name="record">The player.</param>
    /// <param name="isLevel">In the level mode opponents have no names, and nobody has coins.</param>
    public void SetData(Bean_Desk_PartnerInfo record, bool isLevel)
    {
        Object.SetActive(true);
        userData = record;
        var own = record.Uid == GameContext.Uid;
        SetCoin(IsFriendRoom ? record.PointNum : record.Coin);
        SetNickName(record.Nickname);
        moneyTxt.Object.SetActive(!isLevel);
        nickname.Object.SetActive(own || !isLevel);
        var url = own ? PlayerInfoMgr.Instance.loginData?.userInfo.avatarUrl ?? record.AvtarUrl : record.AvtarUrl;
        if (url.Length > 0)
            avater.SetAsyncUrl(url);
        else if (isLevel)
        {
            avater.Texture = null;
            avater.Sprite = defaultIcon;
        }
        else
            avater.ShowDefaultImg();
        SetDeader();
    }

    public void Reset()
    {
        userData = null;
        Object.SetActive(false);
    }

    public void SetCoin(long amount) => moneyTxt.Value = App.StringUtils.ConvertToChineseUnit(amount);

    public void SetNickName(string text) => nickname.Value = text;

    void SetDeader()
    {
        var deals = Model?.diceInfo is { } dice && dice.DealerUid == userData?.Uid;
        deaderImg.Object.SetActive(deals);
        if (!deals)
            return;
        var seat = Model!.GetPlayerRelativeDirection(userData!.Uid);
        deaderImg.Transform.LocalPosition = new(
            seat is Direction.Front or Direction.Left ? Aside
                : seat is Direction.Right or Direction.Top ? Near
                : 0,
            Height,
            0
        );
    }
}
