namespace Lumora.Client.Table;

/// <summary>The room and who has joined it.</summary>
public sealed partial class GameModel
{
    Bean_Home_HomeInfo? homeInfoData;

    /// <summary>The room's rules, as its record carries them.</summary>
    public JsonObject? homeConfig;
    public bool isQuickMode;
    public int subType;

    /// <summary>
    /// Setting it parses the room's rules; a record without them leaves the last ones in force. It also stores which variant of an
    /// unlimited game was played last, for code patches.
    /// </summary>
    public Bean_Home_HomeInfo? homeInfo
    {
        get => homeInfoData;
        set
        {
            isQuickMode = false;
            homeInfoData = value;
            if (value is not { HomeConfig.Length: > 0 })
                return;
            if (Json.Parse(value.HomeConfig) is not JsonObject rules)
                return;
            homeConfig = rules;
            isQuickMode = rules.Get("quickMode").Is(JsonValueKind.True);
            subType = rules.Get("subType").Is(JsonValueKind.Number) ? rules.Int("subType") : 0;
            if (subType != 0 && GameUtils.IsCrazyMjType(value.Category))
                App.LocalStorage.SetInt(LocalStorageKey.GetSubGameKey(value.Category), subType);
        }
    }

    public int GetGameSubType() => subType != 0 ? subType : homeInfo?.Category ?? 0;

    /// <summary>Lets the lobby offer this game first, even if the player leaves before the round ends.</summary>
    public void RememberGame(GameType game)
    {
        if (TableNow.IsCoinMatch && App.ConnManager.GetCurServerType() == ServerType.Normal)
            PlayerInfoMgr.Instance.loginData?.SetLastGame((int)game, GetGameSubType());
    }

    [CalledByPatches]
    public int GetPlayerCount() => homeInfo?.JoinPlayerMap.Count ?? 0;

    public Bean_Stage_PlayerInfo? GetPlayerInfoByUid(long uid) =>
        homeInfo?.JoinPlayerMap.Values.FirstOrDefault(player => player.Uid == uid);

    public PlayerStatus GetMyPlayerStatus() => (PlayerStatus?)GetPlayerInfoByUid(GameContext.Uid)?.Status ?? PlayerStatus.PlayerStatusFree;

    /// <summary>
    /// Looks up by the room's seat numbers, for use before the seats have winds. It counts four seats however
    /// many play; so with two or three players it need not agree with <see cref="GetPartnerInfoByDirection"/>.
    /// </summary>
    public Bean_Stage_PlayerInfo? GetPlayerInfoByDirection(Direction direction)
    {
        if (homeInfo?.JoinUidMap is not { } chairs)
            return null;
        var own = chairs.FirstOrDefault(chair => chair.Value == GameContext.Uid).Key;
        if (own == 0)
            return null;
        var wanted =
            own
            + direction switch
            {
                Direction.Right => 1,
                Direction.Top => 2,
                Direction.Left => 3,
                _ => 0,
            };
        return GetPlayerInfoByUid(chairs.GetValueOrDefault(wanted > 4 ? wanted - 4 : wanted));
    }

    public void UpdatePlayerinfoChange(Push_Stage_PlayerInfo_Change change)
    {
        if (change.PlayerInfo is not { } news)
            return;
        if (homeInfo?.JoinPlayerMap.GetValueOrDefault(news.Uid) is { } player)
        {
            (player.AvtarUrl, player.Nickname, player.Sex) = (news.AvtarUrl, news.Nickname, news.Sex);
            (player.AvatarBoder, player.ClAvatar) = (news.AvatarBoder, news.ClAvatar);
            KeepOwnFrame(news);
        }
        if (GetPartnerInfo(news.Uid) is { } partner)
        {
            (partner.AvtarUrl, partner.Nickname, partner.Sex) = (news.AvtarUrl, news.Nickname, news.Sex);
            partner.AvatarBoder = news.AvatarBoder;
            KeepOwnFrame(news);
        }
    }

    static void KeepOwnFrame(Bean_Stage_PlayerInfo news)
    {
        if (news.Uid == GameContext.Uid && PlayerInfoMgr.Instance.loginData is { } login)
            login.userInfo.avatarBoder = news.AvatarBoder;
    }

    public void UpdatePlayerGPS(Push_Stage_PlayerPosition push)
    {
        if (GetPlayerInfoByUid(push.Uid) is { } player)
            player.Position = push.Position;
    }
}
