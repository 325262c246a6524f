/*
 * Puts the players at the four sides of the table, Front being the local player's in a live game.
 * Two sources fill the same icons: the round's partner list through UpdatePartnerInfo, and the
 * room's seat map through UpdateIconByDirection. Both end in Fill, which sets the owner mark,
 * portrait, name and amount. UpdatePartnerCoinInfo later renews the amounts alone. A level has its
 * own set of avatars, and CheckAvatarGroup switches between the two sets. A click goes the other
 * way, from a direction to a player id.
 */
using System.Numerics;
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>Who sits where.</summary>
public partial class GameUIView
{
    public SeatIcon frontIcon = null!,
        rightIcon = null!,
        topIcon = null!,
        leftIcon = null!;

    /// <summary>
    /// Null for Unknown or any other value without a seat, so callers test the result and skip such
    /// a player.
    /// </summary>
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
        // The wind is known once the round has its partners. Until then the room's seats are
        // searched; an empty one gives null, which equals no uid.
        var seat = table.GetPlayerRelativeDirection(uid);
        return seat != Direction.Unknown ? seat : GetDirectionArray().FirstOrDefault(d => table.GetPlayerInfoByDirection(d)?.Uid == uid);
    }

    // ---- the players ----

    /// <summary>Fills the seats from the round's partner list.</summary>
    public void UpdatePartnerInfo()
    {
        // Without a partner list the seats keep what they show.
        if (Model is not { partnerList: { } partners } table)
            return;
        // The list may name fewer than four players, so all seats are hidden first; Fill shows
        // again those that have a partner.
        foreach (var seat in Seats)
            seat.Object.SetActive(false);
        foreach (var partner in partners)
        {
            var direction = table.GetPlayerRelativeDirection(partner.Uid);
            if (GetIconByDirection(direction) is not { } seat)
                continue;
            // The login data has the local player's own picture, which goes before the list's. In
            // a replay the list's picture is used for the front seat too.
            var picture = direction == Direction.Front && !IsReplay ? OwnPicture ?? partner.AvtarUrl : partner.AvtarUrl;
            Fill(seat, partner.Uid, partner.Nickname, picture, IsAmongFriends ? partner.PointNum : partner.Coin);
        }
    }

    /// <summary>Fills the seats from the room's seat map.</summary>
    void UpdatePlayerInfo()
    {
        // Fills or hides the seats first; the ready buttons and marks follow.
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
        // An empty seat, or a missing model, hides the whole icon, so nothing of a player who has
        // left stays behind.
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

    /// <summary>
    /// Null without login data; callers then fall back to the address from the table, or to an
    /// empty one.
    /// </summary>
    static string? OwnPicture => PlayerInfoMgr.Instance.loginData?.userInfo.avatarUrl;

    /// <summary>
    /// The points come from the round's partner record, not from the room's seat map, so a player
    /// without such a record shows 0.
    /// </summary>
    static int GetPlayerPoint(long uid) => Model?.GetPartnerInfo(uid)?.PointNum ?? 0;

    static void Fill(SeatIcon seat, long uid, string nickname, string url, long amount)
    {
        // Without room data the right side is null, which equals no uid, and the mark is hidden.
        seat.ownerIcon.SetActive(uid == Model?.homeInfo?.OwnerUid);
        InitIcon(url, seat, uid);
        // A player without a nickname is named by his id: uid 1234 becomes 游客1234.
        InitLabel(nickname is { Length: > 0 } ? nickname : $"游客{uid}", seat);
        InitCoin(amount, seat);
    }

    static void InitIcon(string url, SeatIcon seat, long uid)
    {
        // Undoes the hiding in UpdatePartnerInfo. Through updateMyIcon it also makes the front
        // seat visible.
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
            // The own picture has no fallback here: while it is missing, the avatar keeps what it
            // shows.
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

    /// <summary>
    /// Shows one set of avatars and hides the other. The level's group may be absent, the normal
    /// one must exist.
    /// </summary>
    void CheckAvatarGroup()
    {
        levelAvatarGroup?.SetActive(IsLevel);
        normalAvatarGroup.SetActive(!IsLevel);
    }

    static void InitCoin(long amount, SeatIcon seat)
    {
        // False while there is no room, so the amount is then formatted as coins.
        var beans = Room is { } room && GameUtils.IsBeanType(room.category);
        seat.CoinTxt.Value = beans ? App.StringUtils.Num4chn(amount) : App.StringUtils.NumberFormat(amount, true, 1, 5);
        // Friends are tested first: a friend room of a bean type shows the star, though its number
        // is still written in the bean format.
        seat.unitIcon.Sprite =
            IsAmongFriends ? "icon/star@gold-400,gold-200"
            : beans ? "icon/bean"
            : "icon/coin";
    }

    /// <summary>
    /// Changes the amounts and their unit icons, without reloading portraits or showing a hidden
    /// seat.
    /// </summary>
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
        // While a blessing window is open the click is dropped whole, and not counted either.
        if (App.WindowManager.IsShow(WindowConst.BlessWindow) || App.WindowManager.IsShow(WindowConst.BlessPlayWindow))
            return;
        // These close before the test for a level, so a click on a portrait puts them away there
        // too.
        App.ViewManager.Close(ViewConst.CardTing);
        matchTask.ShowClose();
        if (IsLevel)
            return;
        var uid = GetUidByDirection(direction);
        // In a friend room the emotes also need the room's toolSwitch; other live games have them
        // without it. A replay has none, and falls back to the player's profile.
        var playful = !IsReplay && (!IsFriendRoom || Room is { toolSwitch: true });
        // An empty seat gives 0 and opens nothing, but the click is still counted below.
        if (uid > 0)
        {
            if (playful)
                App.WindowManager.Open(WindowConst.ChatInterEmoWindow, uid, direction);
            else
                App.RoleInfoManager.OpenRoleInfo(uid, RoleInfoScene.None);
        }
        // The second value tells a click on the own portrait, "1", from one on another seat, "0".
        Statistic.GameClickAvatar("0", uid == GameContext.Uid ? "1" : "0", "");
    }
}
