namespace Lumora.Client.Lobby;

/// <summary>Decides which games the older lobby's cards show, and where they lie.</summary>
static class GameCardStrip
{
    const float FirstCard = 170,
        CardStep = 340,
        BehindLast = 250;

    static readonly GameType[] cards =
    [
        GameType.TypeCreateRoom,
        GameType.Type100,
        GameType.TypeTuiDaoHu,
        GameType.TypeTwo,
        GameType.TypeHongZhong,
        GameType.TypeXueLiuChengHe,
        GameType.TypeXueZhanDaoDi,
    ];

    static bool OffersRooms =>
        Android.GetChannel() switch
        {
            AndroidChannel.OPPO => false,
            AndroidChannel.YINGYONGBAO => GameUtils.isFriendRoomOpen(),
            _ => true,
        };

    /// <summary>Friend rooms first, then the games played last, then the rest in list order.</summary>
    public static void Lay(HallSelectBtn[] buttons, SceneObject content)
    {
        var order = Enumerable.Range(0, cards.Length).OrderByDescending(TimeOf).Select(place => cards[place]).ToArray();
        var hidden = OffersRooms ? 0 : 1;
        for (var k = 0; k < order.Length; k++)
        {
            buttons[k].SetGameType(order[k]);
            App.DisplayUtils.SetLocalPosX(buttons[k].Transform, FirstCard + CardStep * (k - hidden));
            if (k < hidden)
                buttons[k].Object.SetActive(false);
        }
        App.DisplayUtils.SetRectWidth(content, FirstCard + CardStep * (order.Length - 1 - hidden) + BehindLast);
    }

    /// <summary>When a game was played last. Those never played have times near 0, by which they keep their order.</summary>
    static long TimeOf(int place) =>
        place == 0 ? long.MaxValue
        : PlayerInfoMgr.Instance.loginData.goldSort.GetValueOrDefault((int)cards[place]) is > 0 and var last ? last
        : 100 - place;
}
