namespace Lumora.Client.Login;

/// <summary>A visit that failed, as the player reads it. He may try it again.</summary>
public sealed record Setback(Visit Visit, string Title, string Advice, string Again)
{
    /// <summary>The player has to allow the use of his location first.</summary>
    public bool AsksForLocation { get; private init; }

    /// <summary>The friend's game keeps the guest's seat for so many seconds; 0 when he has none there.</summary>
    public int SeatTime { get; private init; }

    public static Setback Unreachable(Visit visit) =>
        new(
            visit,
            "联系不上好友的电脑",
            $"{visit.Server.Host} 没有回应，请检查：\n1. 两台电脑连着同一个网络\n2. 好友的游戏开着，并且让好友进来\n3. 好友电脑的防火墙允许这个游戏",
            "再试一次"
        );

    /// <summary>Older games let nobody in who speaks encrypted. The other way round they can come.</summary>
    public static Setback Older(Visit visit) =>
        new(
            visit,
            "好友的游戏版本太旧",
            "您的游戏比较新，进不了好友的房间。您来开房间，再邀请好友，他就能进来；也可以请好友先更新游戏",
            "再试一次"
        );

    public static Setback NeedsLocation(Visit visit) =>
        new(visit, "这个房间要开启位置权限", "房主开了防作弊，只有允许游戏使用位置的人才能进来", "允许并进入") { AsksForLocation = true };

    public static Setback Lost(Visit visit) =>
        new(
            visit,
            "和好友的游戏断开了",
            "您已经回到自己的游戏。如果好友的游戏还开着，" + (TableNow.IsWaitingRoom ? "现在就能回去" : "五分钟内回去，座位还为您保留"),
            "回到牌局"
        )
        {
            SeatTime = TableNow.IsWaitingRoom ? 0 : GuestSeat.LongestAbsence,
        };
}
