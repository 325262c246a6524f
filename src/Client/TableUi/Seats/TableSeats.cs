using System.Numerics;
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>The four seats: who sits where, and what a click on a portrait opens. An empty seat is hidden.</summary>
public sealed class TableSeats : OverlayElement
{
    /// <summary>Holds the seats. A level shows only portraits, <see cref="LevelPortraits"/>.</summary>
    public SceneObject normalAvatarGroup = null!;
    public SeatIcon frontIcon = null!,
        rightIcon = null!,
        topIcon = null!,
        leftIcon = null!;

    /// <summary>Where the two stand on a narrow screen, and how large the local one is there.</summary>
    static readonly Vector2 narrowFrontPlace = new(44, 214),
        narrowTopPlace = new(311, 404);
    const float NarrowFrontScale = 0.8f;

    /// <summary>Their places on any other screen.</summary>
    Vector2 frontPlace,
        topPlace;

    public SeatIcon[] All => [frontIcon, rightIcon, topIcon, leftIcon];

    /// <summary>The local player's picture now; the server's record may hold an older one.</summary>
    public static string? OwnPicture => PlayerInfoMgr.Instance.loginData?.userInfo.avatarUrl;

    /// <summary>A friend room's players are only guests until the tiles are dealt: they have a seat, and no points yet.</summary>
    public static bool BeforeDeal => IsAmongFriends && Model is not { partnerList.Length: > 0 };

    protected override void OnCreate()
    {
        frontPlace = frontIcon.Transform.AnchoredPosition;
        topPlace = topIcon.Transform.AnchoredPosition;
    }

    public override void Reset()
    {
        normalAvatarGroup.SetActive(!IsLevel);
        HideWins();
    }

    public override void Refresh()
    {
        if (BeforeDeal)
            foreach (var direction in GameUtils.GetDirectionArray())
                ShowGuest(direction);
        else
            ShowPartners();
        if (IsCoinMatch)
            ReqRobotRecordInfo();
    }

    /// <summary>
    /// On a narrow screen the table's far side is lower, and the local portrait is below the left player's won tiles, not beside them.
    /// </summary>
    public override void FitScreen()
    {
        var narrow = IsNarrow;
        var front = frontIcon.Transform;
        var top = topIcon.Transform;
        top.AnchorMin = top.AnchorMax = new(0.5f, narrow ? 0.5f : 1);
        top.AnchoredPosition = narrow ? narrowTopPlace : topPlace;
        front.AnchoredPosition = narrow ? narrowFrontPlace : frontPlace;
        front.LocalScale = new(narrow ? NarrowFrontScale : 1);
    }

    // ---- who sits where ----

    public SeatIcon? At(Direction direction) =>
        direction switch
        {
            Direction.Front => frontIcon,
            Direction.Right => rightIcon,
            Direction.Top => topIcon,
            Direction.Left => leftIcon,
            _ => null,
        };

    /// <summary>The middle of the portrait that the seat shows, in the world.</summary>
    public Vector3 MiddleOf(Direction direction) =>
        (IsLevel ? Overlay.levelAvatarGroup.At(direction)?.Transform : At(direction)?.Transform)?.Position ?? Vector3.Zero;

    /// <summary>The player's seat by wind, or by room seat before the deal.</summary>
    public static Direction SeatOf(long uid)
    {
        if (Model is not { } table)
            return Direction.Unknown;
        var seat = table.GetPlayerRelativeDirection(uid);
        return seat != Direction.Unknown
            ? seat
            : GameUtils.GetDirectionArray().FirstOrDefault(direction => table.GetPlayerInfoByDirection(direction)?.Uid == uid);
    }

    /// <summary>The player of the round at that seat, or before the deal who has taken it; 0 for nobody.</summary>
    public static long PlayerAt(Direction direction) =>
        Model?.GetPartnerInfoByDirection(direction)?.Uid ?? Model?.GetPlayerInfoByDirection(direction)?.Uid ?? 0;

    // ---- the players ----

    /// <summary>Shows the players of the round.</summary>
    public void ShowPartners()
    {
        if (Model is not { partnerList: { } partners } table)
            return;
        foreach (var seat in All)
            seat.Object.SetActive(false);
        foreach (var partner in partners)
        {
            var direction = table.GetPlayerRelativeDirection(partner.Uid);
            var picture = direction == Direction.Front && !IsReplay ? OwnPicture ?? partner.AvtarUrl : partner.AvtarUrl;
            At(direction)?.Show(partner.Uid, partner.Nickname, picture, BalanceOf(partner));
        }
    }

    /// <summary>Before the deal: shows who has taken this seat of the room.</summary>
    public void ShowGuest(Direction direction)
    {
        if (At(direction) is not { } seat)
            return;
        if (Model?.GetPlayerInfoByDirection(direction) is not { } player)
        {
            seat.Object.SetActive(false);
            return;
        }
        var picture = direction == Direction.Front ? OwnPicture ?? player.AvtarUrl : player.AvtarUrl;
        seat.Show(player.Uid, player.Nickname, picture, Model.GetPartnerInfo(player.Uid)?.PointNum ?? 0);
    }

    public void ShowBalances()
    {
        if (Model is not { partnerList: { } partners } table)
            return;
        foreach (var partner in partners)
            At(table.GetPlayerRelativeDirection(partner.Uid))?.ShowBalance(BalanceOf(partner));
    }

    static long BalanceOf(Bean_Desk_PartnerInfo partner) => IsAmongFriends ? partner.PointNum : partner.Coin;

    public void HideWins()
    {
        foreach (var seat in All)
            seat.HideWins();
    }

    /// <summary>Requests the opponents' records.</summary>
    static void ReqRobotRecordInfo()
    {
        if (Model?.partnerList is not { } players)
            return;
        long[] others = [.. players.Select(player => player.Uid).Where(uid => uid != GameContext.Uid), 0, 0, 0]; // 0 is no player
        App.RobotInfoManager.ReqRobotRecordInfo(others[0], others[1], others[2]);
    }

    // ---- a click on a portrait ----

    void ClickIcon(Direction direction)
    {
        if (App.WindowManager.IsShow(WindowConst.BlessWindow) || App.WindowManager.IsShow(WindowConst.BlessPlayWindow))
            return;
        App.ViewManager.Close(ViewConst.CardTing);
        Overlay.matchTask.ShowClose();
        if (IsLevel)
            return;
        // After a friend match the model has no players any more, but their portraits are still there.
        var uid = PlayerAt(direction);
        if (uid == 0)
            uid = At(direction)?.IconBase.userData?.uid ?? 0;
        var playful = Model?.homeInfo != null && !IsReplay && (!IsFriendRoom || Room is { toolSwitch: true });
        if (uid > 0)
        {
            if (playful)
                App.WindowManager.Open(WindowConst.ChatInterEmoWindow, uid, direction);
            else
                App.RoleInfoManager.OpenRoleInfo(uid, RoleInfoScene.None);
        }
        Statistic.SeatClick(own: uid == GameContext.Uid);
    }
}
