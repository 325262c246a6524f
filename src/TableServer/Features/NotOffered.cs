using Lumora.TableServer.Web;

namespace Lumora.TableServer;

/// <summary>Refuses the requests for features that this server does not have, so that no caller waits or assumes success.</summary>
sealed class NotOffered : IFeature
{
    const int NoSuchFeature = 102,
        NoSuchClub = 2703,
        NoSuchAward = 5006;

    static readonly (string Path, int Code, string Reason)[] refusals =
    [
        ("vmr/group/get-group", NoSuchClub, "本服务器没有亲友圈"),
        ("vmr/notice/app-board-award", NoSuchAward, "本服务器的公告不发放奖励"),
        ("vmr/shop/ticket-exchange-avoid", NoSuchFeature, "本服务器不提供此兑换，请在商城兑换金币"),
        ("vmr/shop/ticket-exchange-avoid-bean", NoSuchFeature, "本服务器不提供此兑换，请在商城兑换金豆"),
        ("vmr/shop/coin-free-exchange-bean", NoSuchFeature, "本服务器不提供此兑换，请在商城兑换金豆"),
        ("vmr/card/ticket-buy", NoSuchFeature, "本服务器只出售按场计算的防作弊卡"),
        ("vmr/review/open-review", NoSuchFeature, "本服务器的回放无需解锁"),
    ];

    public void Register(Paths paths, Routes routes, Hooks hooks)
    {
        foreach (var (path, code, reason) in refusals)
            paths.On(path, _ => Paths.Refuse(code, reason));

        // The client ignores the answers to a seat change, so after a swap it would draw the players in the wrong seats.
        foreach (var route in (string[])["home.player.apply_change_seat", "home.player.manage_change_seat_apply"])
            routes.On(route, (player, _) => player.Send(new() { ResCode = NoSuchFeature }));
        // Every application is refused, so none is ever pending.
        routes.On("home.player.get_self_change_seat_info", (player, _) => player.Send(new() { ResHomeGetSelfChangeSeatInfo = new() }));
    }
}
