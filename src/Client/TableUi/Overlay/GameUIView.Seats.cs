using System.Numerics;
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>Who sits where, whose turn it is, who deals, and how many tiles are left.</summary>
public partial class GameUIView
{
    const int LightPlace = 0;
    const float ArrivingLight = 1.4f,
        ArrivalTime = 0.3f,
        CountScale = 0.7f,
        LargeDealer = 1.5f,
        SmallDealer = 0.5f;

    static readonly Vector3 dealerPlace = new(26, 39, 0),
        farDealerPlace = new(36, 22, 0),
        nowhere = new(-1, -1, -1);

    public SeatIcon frontIcon = null!,
        rightIcon = null!,
        topIcon = null!,
        leftIcon = null!;

    /// <summary>The dealer's mark: a large one that flies, a small one that stays.</summary>
    public Transform DealerImg = null!,
        DealerSImg = null!;

    /// <summary>The ring around the portrait of the player whose turn it is.</summary>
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

    /// <summary>The middle of the seat's portrait, in the world.</summary>
    public Vector3 GetWorldPosGroup(Direction d) => GetIconByDirection(d)?.Transform.Position ?? Vector3.Zero;

    SeatIcon[] Seats => [frontIcon, rightIcon, topIcon, leftIcon];

    public Direction[] GetDirectionArray() => GameUtils.GetDirectionArray();

    /// <summary>The player's seat by wind, or by room seat before the deal.</summary>
    internal Direction SeatOf(long uid)
    {
        if (Model is not { } table)
            return Direction.Unknown;
        var seat = table.GetPlayerRelativeDirection(uid);
        return seat != Direction.Unknown ? seat : GetDirectionArray().FirstOrDefault(d => table.GetPlayerInfoByDirection(d)?.Uid == uid);
    }

    // ---- the players ----

    /// <summary>Fills the seats from the round's partner list.</summary>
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

    /// <summary>Fills the seats from the room's seat map.</summary>
    void UpdatePlayerInfo()
    {
        foreach (var direction in GetDirectionArray())
            UpdateIconByDirection(direction);
        freindUIGroup.UpdateReadyBtn();
        GetCompt()?.UpdateReadyBtn();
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

    static void Fill(SeatIcon seat, long uid, string nickname, string url, long amount)
    {
        seat.ownerIcon.SetActive(uid == Model?.homeInfo?.OwnerUid);
        InitIcon(url, seat, uid);
        InitLabel(nickname is { Length: > 0 } ? nickname : $"游客{uid}", seat);
        InitCoin(amount, seat);
    }

    static void InitIcon(string url, SeatIcon seat, long uid)
    {
        seat.Object.SetActive(true);
        seat.IconBase.SetData(new IconData(url, uid));
    }

    /// <summary>Names show only in friend rooms and replays; coin matches are anonymous.</summary>
    static void InitLabel(string nickname, SeatIcon seat)
    {
        seat.NameText.Object.SetActive(IsAmongFriends);
        seat.NameText.Value = nickname;
    }

    /// <summary>Reloads the local player's portrait.</summary>
    public void updateMyIcon() => InitIcon(OwnPicture ?? "", frontIcon, GameContext.Uid);

    void UpadteLevelAvatar()
    {
        if (!IsLevel)
            return;
        foreach (var direction in GetDirectionArray())
        {
            var url = direction == Direction.Front ? OwnPicture : Model?.GetPartnerInfoByDirection(direction)?.AvtarUrl;
            // Loading shows the placeholder first, so the same picture is not loaded again at each refresh.
            if (url is { Length: > 0 } && GetLevelAvatar(direction) is { } avatar && !avatar.CheckSameUrl(url))
                avatar.SetAsyncUrl(url);
        }
    }

    public RoundImage? GetLevelAvatar(Direction direction) =>
        direction switch
        {
            Direction.Front => frontLevelAvatar,
            Direction.Right => rightLevelAvatar,
            Direction.Top => topLevelAvatar,
            Direction.Left => leftLevelAvatar,
            _ => null,
        };

    void CheckAvatarGroup()
    {
        levelAvatarGroup?.SetActive(IsLevel);
        normalAvatarGroup.SetActive(!IsLevel);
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

    // ---- a click on a portrait ----

    /// <summary>The id of the seat's player, or 0 for an empty seat.</summary>
    static long GetUidByDirection(Direction direction) =>
        Model?.GetPartnerInfoByDirection(direction)?.Uid ?? Model?.GetPlayerInfoByDirection(direction)?.Uid ?? 0;

    void ClickFront() => ClickIcon(Direction.Front);

    void ClickRight() => ClickIcon(Direction.Right);

    void ClickTop() => ClickIcon(Direction.Top);

    void ClickLeft() => ClickIcon(Direction.Left);

    void ClickIcon(Direction direction)
    {
        if (App.WindowManager.IsShow(WindowConst.BlessWindow) || App.WindowManager.IsShow(WindowConst.BlessPlayWindow))
            return;
        App.ViewManager.Close(ViewConst.CardTing);
        matchTask.ShowClose();
        if (IsLevel)
            return;
        var uid = GetUidByDirection(direction);
        var playful = !IsReplay && (!IsFriendRoom || Room is { toolSwitch: true });
        if (uid > 0)
        {
            if (playful)
                App.WindowManager.Open(WindowConst.ChatInterEmoWindow, uid, direction);
            else
                App.RoleInfoManager.OpenRoleInfo(uid, RoleInfoScene.None);
        }
        Statistic.GameClickAvatar("0", uid == GameContext.Uid ? "1" : "0", "");
    }

    // ---- the dealer ----

    /// <summary>The mark's place at the dealer's portrait; lower at the top seat, which stands close to the window's edge.</summary>
    Vector3 getDealerImgPos(Direction direction)
    {
        if (Model is not { diceInfo: { } dice } table)
            return nowhere;
        if (direction == Direction.Unknown)
            direction = table.GetPlayerRelativeDirection(dice.DealerUid);
        return GetIconByDirection(direction) is { } seat
            ? seat.Transform.LocalPosition + (direction == Direction.Top ? farDealerPlace : dealerPlace)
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
        FlyToTargetPos(dealerFlight);
        AddSequence(dealerFlight);
    }

    /// <summary>Appends the large mark's flight to the dealer's seat, where the small mark replaces it.</summary>
    void FlyToTargetPos(Sequence flight)
    {
        Log.Debug("定庄动画");
        DealerSImg.Object.SetActive(false);
        if (getDealerImgPos(Direction.Unknown) is var target && target != nowhere)
            flight
                .Append(Tween.MoveLocal(DealerImg, target, 0.4f).With(Eases.InSine))
                .Join(Tween.Scale(DealerImg, SmallDealer, 0.4f).With(Eases.InSine));
        flight.AppendCallback(() =>
        {
            DealerImg.LocalScale = new(0, 0, 1);
            SetUpDealerPos();
        });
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
        // It pops in and then stays still: an endless animation would redraw the overlay in every frame.
        AvatarLiuguang.Transform.LocalScale = new(ArrivingLight, ArrivingLight, 1);
        Stage.Tweens.Play(Tween.Scale(AvatarLiuguang.Transform, Vector3.One, ArrivalTime).With(Eases.OutBack));
    }

    public void RemoveLight() => AvatarLiuguang.SetActive(false);

    // ---- the wall ----

    public void UpdateRemainCardCount(int num)
    {
        ShowCardCount();
        var scale = num > 99 ? CountScale : 1;
        remainCardCount.Transform.LocalScale = new(scale, scale, 1);
        remainCardCount.SetText(num.ToString());
    }

    public void ShowCardCount() => cardNumBg.SetActive(true);

    public void HideCardCount() => cardNumBg.SetActive(false);
}
