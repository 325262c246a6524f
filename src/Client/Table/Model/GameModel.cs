using Google.Protobuf.Collections;

namespace Lumora.Client.Table;

/// <summary>
/// The state of the current table. It lives as long as the game; a new room, round or reload overwrites it. It holds the server's
/// records as sent; each is null until received.
/// </summary>
public sealed partial class GameModel : BaseModel
{
    /// <summary>A match that the player left while it continues.</summary>
    public LeftMatch LeftMatch { get; } = new();

    public bool isExitStatus => LeftMatch.IsRunning;
    public int exitRoomId => LeftMatch.RoomId;

    // ---- table state from the server ----

    public Bean_Desk_RoundInfo? roundInfo;
    public Bean_Desk_DeskInfo? deskInfo;
    public Bean_Desk_Wallnfo? wallInfo;
    public Bean_Desk_RiverInfo? riverInfo;
    public Push_Desk_DiceInfo? diceInfo;

    /// <summary>Red dragons or flowers that each player has laid aside.</summary>
    public MapField<long, int>? redDragonCountMap;

    /// <summary>Wins that each player let pass.</summary>
    public MapField<long, int>? guoHuCountMap;

    /// <summary>Each player's hand; those of others are empty until the round ends.</summary>
    public MapField<long, Bean_Card_HandCardLineInfo>? handCardMap;

    /// <summary>How many tiles each player holds; those of others are known by their number only.</summary>
    public MapField<long, int>? handCardNumInfo;

    public Bean_Home_OfflineDisbandInfo? offlineDisbandInfo;

    /// <summary>The players vote on ending the match; meanwhile the turn's clock stands still.</summary>
    public bool IsVoting;

    // ---- the local player's options and hints ----

    public ERoundStatus roundStatus;

    /// <summary>What each discard would wait for.</summary>
    public Bean_Desk_HandCardTingInfo? handCardTingInfo;

    /// <summary>The multiplier of the offered win; the win button reads and clears it.</summary>
    public int huScore;

    /// <summary>Who has confirmed the next round.</summary>
    public List<long> readyList = [];

    /// <summary>The seats show who has confirmed it.</summary>
    public bool isShowUnready;

    /// <summary>Seats that play with an open hand, and after a reload what they hold.</summary>
    public List<Direction> MingPaiDirList = [];
    public Dictionary<Direction, MapField<int, Bean_Card_HandCardInfo>>? MingPaiHandCardMaps;

    // ---- reload-only data, used to rebuild the table ----

    public IReadOnlyList<Bean_Desk_JournalAccountInfo>? journalAccountInfoList;
    public Bean_Desk_CurrentLicenceInfo? licenceInfo;

    /// <summary>The server's last full state of the table.</summary>
    public PbMessage? reload;
    public Bean_Card_RiverCardInfo? lastRiverCardInfo;
    public Bean_Desk_HandCardTingInfo? lastTingInfo;
    public Push_Desk_RoundEndInfo? roundEndInfo;

    // ---- the score flow ----

    public IReadOnlyList<Bean_Desk_RoundItemPointInfo>? duijuInfo;
    public long liushuiTotalMoney;
    public List<LiuShuiData> liushuiInfo = [],
        liushuiInfoGold = [];
    public List<string> liushuiInfoGoldLabels = [];

    // ---- state of the chat and of purchases, which must outlive every scene ----

    /// <summary>The tab that the chat window opens with: the last one.</summary>
    public int chatType = 1;
    public string AndroidOrderId = "";
    public int CheckPayResultNum;
    public JsonNode? ProductInfo,
        IosProductInfo;

    /// <summary>The order that was last handed to the host. Only code patches read it.</summary>
    public JsonNode? productJson;

    // ---- flags ----

    /// <summary>The player asked for another table: the next confirmation goes there.</summary>
    public bool IsClickChangeDesk;

    /// <summary>A tile is on its way out of the local hand.</summary>
    public bool IsPutDown;

    /// <summary>The sweep of light that greets a ready hand has shown in this round.</summary>
    public bool ShowTingEffected = true;

    /// <summary>The last round in which the player was warned, near the wall's end, that he is not ready. It outlasts a reload.</summary>
    public (int? Battle, int? Round)? NotReadyWarning;

    /// <summary>Wild tiles in the local hand when the round ended.</summary>
    public int StatisticGhostNum;

    // ---- a round ----

    public void ClearScoreFlow()
    {
        liushuiInfo.Clear();
        liushuiInfoGold.Clear();
        liushuiInfoGoldLabels.Clear();
        liushuiTotalMoney = 0;
    }

    /// <summary>Stores the records of a new deal.</summary>
    public void ResetGameInfo(Res_Home_HomePlay info)
    {
        (wallInfo, deskInfo, riverInfo) = (info.WallInfo, info.DeskInfo, info.RiverInfo);
        ResetPartnerListInfo(info.PartnerListInfo);
        roundInfo = info.RoundInfo;
        // Otherwise the score flow of a new match would show the totals of the last one.
        if (roundInfo is { RoundNum: <= 1 })
            duijuInfo = null;
        fuuroInfo.Clear();
        redDragonCountMap = info.RedDragonCountMap;
        handCardMap = info.HandCardInfo;
        CountHands();
    }

    /// <summary>Stores the match's points per round; a round end that lists none leaves them as they are.</summary>
    public void TakeRoundPoints(Push_Desk_RoundEndInfo end)
    {
        if (end.RoundItemPointInfoList.Count > 0)
            duijuInfo = end.RoundItemPointInfoList;
    }

    public void ResetDiceInfo(Push_Desk_DiceInfo info) => diceInfo = info;

    public void SetStatisticGhostNum()
    {
        var hand = handCardMap?.GetValueOrDefault(GameContext.Uid)?.HandCardMap;
        StatisticGhostNum = hand == null || wallInfo == null ? 0 : hand.Values.Count(tile => wallInfo.GhostList.Contains(tile.Cid));
    }

    /// <summary>The local player's rounds won and lost in this match.</summary>
    public FriendGameSimpleInfo GetFriendGameSimpleInfo()
    {
        var points = (duijuInfo ?? []).Select(round => round.UserPointMap.GetValueOrDefault(GameContext.Uid)).ToList();
        return new(points.Count(p => p > 0), points.Count(p => p < 0), roundInfo?.BattleId ?? 0);
    }
}
