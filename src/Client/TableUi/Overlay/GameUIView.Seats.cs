using System.Numerics;
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>Who sits where, whose turn it is, who deals, and how many tiles are left.</summary>
public partial class GameUIView
{
    const int NameWidth = 6,
        LightPlace = 0;
    const float ArrivingLight = 1.4f,
        ArrivalTime = 0.3f,
        CountScale = 0.7f,
        LargeDealer = 1.5f,
        SmallDealer = 0.5f;

    static readonly Vector3 dealerPlace = new(26, 39, 0),
        farDealerPlace = new(26, 32, 0),
        nowhere = new(-1, -1, -1);

    public SeatIcon frontIcon = null!,
        rightIcon = null!,
        topIcon = null!,
        leftIcon = null!;

    /// <summary>The dealer's mark: a large one that flies, a small one that stays.</summary>
    public Transform DealerImg = null!,
        DealerSImg = null!;

    /// <summary>The light round the picture of who has the turn.</summary>
    public SceneObject AvatarLiuguang = null!;
    public SceneObject cardNumBg = null!;
    public ArtNumber remainCardCount = null!;

    Sequence? dealerFlight;

    public SeatIcon? GetIconByDirection(Direction direction) =>
        direction switch
        {
            Direction.Front => frontIcon,
            Direction.Right => rightIcon,
            Direction.Top => topIcon,
            Direction.Left => leftIcon,
            _ => null,
        };

    SeatIcon[] Seats => [frontIcon, rightIcon, topIcon, leftIcon];

    public Direction[] GetDirectionArray() => GameUtils.GetDirectionArray();

    /// <summary>Where the round has seated the player; before it, the chair in the room.</summary>
    Direction SeatOf(long uid)
    {
        if (Model is not { } table)
            return Direction.Unknown;
        var seat = table.GetPlayerRelativeDirection(uid);
        return seat != Direction.Unknown ? seat : GetDirectionArray().FirstOrDefault(d => table.GetPlayerInfoByDirection(d)?.Uid == uid);
    }

    // ---- the players ----

    /// <summary>As the round has seated them.</summary>
    public void UpdatePartnerInfo()
    {
        if (Model is not { partnerList: { } partners } table)
            return;
        foreach (var seat in Seats)
            seat.Object.SetActive(false);
        foreach (var partner in partners)
        {
            var direction = table.GetPlayerRelativeDirection(partner.Uid);
            if (GetIconByDirection(direction) is not { } seat)
                continue;
            var picture = direction == Direction.Front && !IsReplay ? OwnPicture ?? partner.AvtarUrl : partner.AvtarUrl;
            Fill(seat, partner.Uid, partner.Nickname, picture, IsAmongFriends ? partner.PointNum : partner.Coin);
        }
    }

    /// <summary>As they have come into the room.</summary>
    void UpdatePlayerInfo()
    {
        foreach (var direction in GetDirectionArray())
            UpdateIconByDirection(direction);
        UpdateReadyBtn();
        UpdateReadyIcon(Direction.Unknown);
    }

    public void UpdateIconByDirection(Direction direction)
    {
        if (GetIconByDirection(direction) is not { } seat)
            return;
        if (Model?.GetPlayerInfoByDirection(direction) is not { } player)
        {
            seat.Object.SetActive(false);
            return;
        }
        Fill(
            seat,
            player.Uid,
            player.Nickname,
            direction == Direction.Front ? OwnPicture ?? player.AvtarUrl : player.AvtarUrl,
            GetPlayerPoint(player.Uid)
        );
    }

    static string? OwnPicture => PlayerInfoMgr.Instance.loginData?.userInfo.avatarUrl;

    static int GetPlayerPoint(long uid) => Model?.GetPartnerInfo(uid)?.PointNum ?? 0;

    /// <summary>Names are for friends; in coin matches nobody is to be known.</summary>
    static void Fill(SeatIcon seat, long uid, string nickname, string url, long amount)
    {
        seat.Object.SetActive(true);
        seat.ownerIcon.SetActive(uid == Model?.homeInfo?.OwnerUid);
        seat.IconBase.SetData(new IconData(url, uid));
        seat.NameText.Object.SetActive(IsAmongFriends);
        seat.NameText.Value = App.StringUtils.NameReplace(nickname is { Length: > 0 } ? nickname : $"游客{uid}", NameWidth);
        InitCoin(amount, seat);
    }

    static void InitCoin(long amount, SeatIcon seat)
    {
        var beans = Room is { } room && GameUtils.IsBeanType(room.category);
        seat.CoinTxt.Value = beans ? App.StringUtils.Num4chn(amount) : App.StringUtils.NumberFormat(amount, true, 1, 5);
        seat.unitIcon.Sprite =
            IsAmongFriends ? "icon/star@gold-400,gold-200"
            : beans ? "icon/bean"
            : "icon/coin";
    }

    public void UpdatePartnerCoinInfo()
    {
        if (Model is not { partnerList: { } partners } table)
            return;
        foreach (var partner in partners)
            if (GetIconByDirection(table.GetPlayerRelativeDirection(partner.Uid)) is { } seat)
                InitCoin(IsAmongFriends ? partner.PointNum : partner.Coin, seat);
    }

    // ---- a press on a player ----

    void ClickIcon(Direction direction)
    {
        if (App.WindowManager.IsShow(WindowConst.BlessWindow) || App.WindowManager.IsShow(WindowConst.BlessPlayWindow))
            return;
        App.ViewManager.Close(ViewConst.CardTing);
        matchTask?.ShowClose();
        if (IsLevel)
            return;
        var uid = Model?.GetPartnerInfoByDirection(direction)?.Uid ?? Model?.GetPlayerInfoByDirection(direction)?.Uid ?? 0;
        var playful = !IsFriendRoom || Room is { toolSwitch: true };
        if (uid > 0)
        {
            if (playful)
                App.WindowManager.Open(WindowConst.ChatInterEmoWindow, uid, direction);
            else
                RoleInfoManager.Instance.OpenRoleInfo(uid, RoleInfoScene.None);
        }
        Statistic.GameClickAvatar("0", uid == GameContext.Uid ? "1" : "0", "");
    }

    // ---- the dealer ----

    /// <summary>Beside the picture of who deals; at the far side of the unlimited games a little lower, where their wins are counted.</summary>
    Vector3 getDealerImgPos(Direction direction)
    {
        if (Model is not { diceInfo: { } dice } table)
            return nowhere;
        if (direction == Direction.Unknown)
            direction = table.GetPlayerRelativeDirection(dice.DealerUid);
        return GetIconByDirection(direction) is { } seat
            ? seat.Transform.LocalPosition + (direction == Direction.Top && GameUtils.IsCrazyMj() ? farDealerPlace : dealerPlace)
            : nowhere;
    }

    public void SetUpDealerPos()
    {
        var place = getDealerImgPos(Direction.Unknown);
        DealerSImg.Object.SetActive(place != nowhere && !IsLevel);
        if (place != nowhere)
            DealerSImg.LocalPosition = place;
    }

    void ResetDealerImg()
    {
        dealerFlight?.Kill();
        DealerImg.LocalScale = new(0, 0, 1);
        DealerImg.LocalPosition = new(0, -100, 0);
        DealerSImg.Object.SetActive(false);
    }

    /// <summary>The first dealer's mark grows in the middle before it flies; later it goes from one dealer to the next.</summary>
    public void PlayFirstInEffect(long dealerUid, long lastDealerUid)
    {
        if (dealerUid == lastDealerUid || IsLevel)
            return;
        dealerFlight?.Kill();
        dealerFlight = Stage.Tweens.Sequence();
        if (lastDealerUid == 0)
        {
            App.AudioManager.PlaySound(AudioPath.Zhuang);
            DealerImg.LocalScale = new(0, 0, 1);
            DealerImg.LocalPosition = new(0, -100, 0);
            dealerFlight.Append(Tween.Scale(DealerImg, LargeDealer, 0.2f).With(Eases.InSine)).AppendInterval(0.3f);
        }
        else
        {
            DealerImg.LocalScale = new(SmallDealer);
            if (Model?.GetPlayerRelativeDirection(lastDealerUid) is { } last && GetIconByDirection(last) is { } seat)
                DealerImg.LocalPosition = seat.Transform.LocalPosition + dealerPlace;
        }
        DealerSImg.Object.SetActive(false);
        if (getDealerImgPos(Direction.Unknown) is var target && target != nowhere)
            dealerFlight
                .Append(Tween.MoveLocal(DealerImg, target, 0.4f).With(Eases.InSine))
                .Join(Tween.Scale(DealerImg, SmallDealer, 0.4f).With(Eases.InSine));
        dealerFlight.AppendCallback(() =>
        {
            DealerImg.LocalScale = new(0, 0, 1);
            SetUpDealerPos();
        });
        AddSequence(dealerFlight);
    }

    // ---- whose turn ----

    public void ShowLight(Direction direction)
    {
        SetUpDealerPos();
        if (GetIconByDirection(direction) is not { } seat)
            return;
        AvatarLiuguang.SetActive(true);
        if (AvatarLiuguang.Transform.Parent == seat.Transform)
            return;
        AvatarLiuguang.Transform.SetParent(seat.Transform);
        AvatarLiuguang.Transform.LocalPosition = Vector3.Zero;
        AvatarLiuguang.Transform.SiblingIndex = LightPlace;
        // It arrives with a start and then rests: a light that never rests would draw the overlay anew in every frame.
        AvatarLiuguang.Transform.LocalScale = new(ArrivingLight, ArrivingLight, 1);
        Stage.Tweens.Play(Tween.Scale(AvatarLiuguang.Transform, Vector3.One, ArrivalTime).With(Eases.OutBack));
    }

    public void RemoveLight() => AvatarLiuguang.SetActive(false);

    // ---- the wall ----

    public void UpdateRemainCardCount(int num)
    {
        cardNumBg.SetActive(true);
        var scale = num > 99 ? CountScale : 1;
        remainCardCount.Transform.LocalScale = new(scale, scale, 1);
        remainCardCount.SetText(num.ToString());
    }

    public void HideCardCount() => cardNumBg.SetActive(false);
}
