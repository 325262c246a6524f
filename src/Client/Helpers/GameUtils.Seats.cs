using System.Numerics;

namespace Lumora.Client.Helpers;

/// <summary>Tile record conversions, seat directions and names, and the shield effect.</summary>
public static partial class GameUtils
{
    public static Bean_Card_HandCardInfo? ChangeToHandCardInfo(Bean_Card_RiverCardInfo? card) =>
        card == null
            ? null
            : new()
            {
                Cid = card.Cid,
                Sid = card.Sid,
                Uid = card.Uid,
                Wid = card.Wid,
                Type = card.Type,
            };

    public static Bean_Card_HandCardInfo? ChangeToHandCardInfo(Bean_Desk_HorseItemInfo? card) =>
        card == null ? null : new() { Cid = card.Cid };

    public static Bean_Card_HandCardInfo? ChangeToHandCardInfo(Bean_Card_CardInfo? card) =>
        card == null ? null : new() { Cid = card.Cid, Type = card.Type };

    public static Bean_Card_RiverCardInfo? ChangeToHandRiverInfo(Bean_Desk_SelectCardId? card) =>
        card == null ? null : new() { Cid = card.Cid, Sid = card.Sid };

    public static Bean_Card_CardInfo? ChangeToCardInfo(Bean_Card_HandCardInfo? card) =>
        card == null
            ? null
            : new()
            {
                Cid = card.Cid,
                Type = card.Type,
                Num = card.Num,
            };

    public static Direction[] GetDirectionArray() => [Direction.Front, Direction.Right, Direction.Top, Direction.Left];

    /// <summary>Rotates an offset from the local player's view to another seat, in the table's plane.</summary>
    public static Vector3 GetDirctionDelta(Direction direction, float x, float y) =>
        direction switch
        {
            Direction.Front => new(x, 0, -y),
            Direction.Right => new(y, 0, x),
            Direction.Top => new(-x, 0, y),
            Direction.Left => new(-y, 0, -x),
            _ => Vector3.Zero,
        };

    public static string GetDirectionChn(long uid, long myUid) =>
        Table is { } table ? SeatName(table.GetPlayerRelativeDirection(uid, myUid)) : "unkown";

    /// <summary>A seat as the local player calls it; empty for an unknown one.</summary>
    public static string SeatName(Direction seat) =>
        seat switch
        {
            Direction.Front => "本家",
            Direction.Right => "下家",
            Direction.Top => "对家",
            Direction.Left => "上家",
            _ => "",
        };

    /// <summary>A player's seat as the local player calls it, also in the lines of another player's result.</summary>
    public static string SeatName(long uid) => uid == GameContext.Uid ? "本家" : GetDirectionChn(uid, GameContext.Uid);

    public static bool GetIsHomeOwner() => Room is { } room && room.OwnerUid == GameContext.Uid;

    public static int GetRemainTheDealer() => GetIntFromJson(Json.Parse(Room?.HomeConfig), "remainTheDealer");

    /// <summary>Whether the local player may choose now to play with an open hand.</summary>
    public static bool IsShowMingPai()
    {
        if (
            Table is not { homeInfo: { } room } table
            || (GameType)room.Category
                is not (GameType.TYPE_CRAZYMJ_BUXIPAI or GameType.TYPE_HONGZHONGXUELIU or GameType.TYPE_HONGZHONGXUELIU_BXP)
            || table.MingPaiDirList.Contains(Direction.Front)
        )
            return false;
        var offered = ConfigCenter
            .Instance.GetConfig(ConfigConst.gold_rule_config)
            .Items("data")
            .Any(rule => rule.Int("serverId") == room.ServerId && rule.Int("mingPai") >= 2);
        return offered && View?.GetFrontHandViewAbility()?.GetScmjAb() is { hasHuPai: false };
    }

    // ---- the golden bell ----

    public static void ShowJinZhongZhaoByWind(Wind wind, float delay)
    {
        if (Table is not { } table || table.GetPartnerInfoByWind(wind) is not { } partner)
            return;
        var direction = table.GetPlayerRelativeDirection(partner.Uid, -1);
        Log.Debug($"播放金钟罩特效 Direction:{direction}");
        ShowJinZhongZhaoByDirection(direction, delay);
    }

    public static void ShowJinZhongZhaoByDirection(Direction direction, float delay) =>
        Stage
            .Current.Tweens.Sequence()
            .AppendInterval(delay)
            .AppendCallback(() =>
            {
                if (View?.gameAniView is not { } effects)
                    return;
                if (AssetBundleMgr.Instance.LoadAsset<Template>(AssetBundleName.JinZhongZhao3D, AssetBundlePath.JZZ3D) is not { } bell)
                    return;
                // On the effect layer, so that the flat table shows it too. The bell removes itself.
                bell.Instantiate(effects.ui).Transform.LocalPosition = direction switch
                {
                    Direction.Front => new(0, -20, 0),
                    Direction.Right => new(380, 50, 0),
                    Direction.Top => new(0, 220, 0),
                    Direction.Left => new(-380, 50, 0),
                    _ => Vector3.Zero,
                };
                effects.StartShowEffectCamera();
            });

    static GameView? View => App.ViewManager.GetView<GameView>(ViewConst.Game);
}
