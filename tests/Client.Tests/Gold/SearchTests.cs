/*
 * Runs NewMatchWindow through its states and reads its texts at chosen moments. What Open is given
 * decides the state: nothing for a request still unanswered, a Res_Home_Match for a confirmed
 * search, two rooms for a rise. ShowMatchEffect ends the search and calls back when the game may
 * go on. Time passes only through Advance, so each moment is the sum of the advances before it.
 */
namespace Lumora.Client.Tests.Gold;

/// <summary>The search for opponents: its words, its tips, and how it ends.</summary>
public sealed class SearchTests : IDisposable
{
    readonly Game game = new();

    public void Dispose() => game.Dispose();

    /// <summary>
    /// The current room is set before the window opens. A second call while the window is open
    /// reaches the same window with new data, as when an answer arrives.
    /// </summary>
    NewMatchWindow Open(params object[] data)
    {
        PlayerInfoMgr.Instance.curServerConfigInfo = new()
        {
            category = 2,
            subType = 2,
            basePoint = 300,
        };
        App.WindowManager.Open(WindowConst.NewMatchWindow, data);
        return App.WindowManager.GetWindow<NewMatchWindow>(WindowConst.NewMatchWindow)!;
    }

    static readonly Res_Home_Match confirmed = new() { ServerId = 10202, Countdown = 12 };

    /// <summary>
    /// The third place, index 2, is the player himself; the others get uids from 500. Fewer than
    /// three players would leave him out.
    /// </summary>
    static Bean_Desk_PartnerInfo[] Players(int count, string picture = "") =>
        [
            .. Enumerable
                .Range(0, count)
                .Select(i => new Bean_Desk_PartnerInfo { Uid = i == 2 ? GameContext.Uid : 500 + i, AvtarUrl = picture }),
        ];

    /// <summary>
    /// Nothing is said at 1.5 seconds; at 2.5 the waiting text has one dot, at 3.5 two. By 16.5 it
    /// is replaced by the request to leave and try again, and the spinner is gone.
    /// </summary>
    [Fact]
    public void A_request_without_an_answer_is_called_off()
    {
        var window = Open();
        game.Advance(1.5f);
        Assert.Null(game.Find("reqTips"));
        game.Advance(1);
        Assert.Equal("等待匹配.", window.reqTips.Value);
        game.Advance(1);
        Assert.Equal("等待匹配..", window.reqTips.Value);
        game.Advance(13);
        Assert.Equal("请求匹配失败,请退出房间后再次重试", window.reqTips.Value);
        Assert.Null(game.Find("spinner"));
    }

    /// <summary>
    /// From 12, two whole seconds have been taken off after 2.5, which leaves 10. The next 15 run
    /// past the end, and the display stops at 0 instead of going below. Four seats show before
    /// anyone has joined.
    /// </summary>
    [Fact]
    public void A_confirmed_search_counts_down_and_shows_the_seats()
    {
        var window = Open();
        game.Advance(1);
        Open(confirmed);
        game.Advance(2.5f);
        Assert.Equal("10", window.timeTxt.text);
        Assert.Equal(4, window.Object.GetComponentsInChildren<NewMatchIcon>().Count(icon => icon.Object.ActiveSelf));
        game.Advance(15);
        Assert.Equal("0", window.timeTxt.text);
    }

    [Theory]
    [InlineData("")] // pictures that are there at once
    [InlineData("http://nobody.test/a.png")] // that never come
    public void When_the_table_is_full_the_game_goes_on_once(string picture)
    {
        game.Stage.Single<Web>().Server = new Slow();
        var window = Open(confirmed);
        // A count and not a flag, so that a second call would be noticed. With pictures that never
        // come the effect must still end, here within 6.9 seconds.
        var ended = 0;
        window.ShowMatchEffect(Players(4, picture), () => ended++);
        game.Advance(0.9f);
        Assert.Equal(0, ended);
        Assert.Equal(picture != "", window.downTips.ActiveSelf); // nobody is looked for any more
        game.Advance(6);
        Assert.Equal(1, ended);
        Assert.Null(game.Find("NewMatchWindow"));
    }

    [Fact]
    public void A_full_table_needs_no_confirmed_search()
    {
        var ended = false;
        Open().ShowMatchEffect(Players(4), () => ended = true);
        game.Advance(3);
        Assert.True(ended);
    }

    /// <summary>
    /// The old stake still stands at 0.9 seconds and the new one by 1.4, with 12,000 written as
    /// 1.2万.
    /// </summary>
    [Fact]
    public void Whoever_rises_sees_the_stakes_rise()
    {
        var window = Open(new BeanHomeDetail { basePoint = 300 }, new BeanHomeDetail { basePoint = 12_000 });
        game.Advance(0.9f);
        Assert.Equal("300", window.baseScoreTxt.Value);
        game.Advance(0.5f);
        Assert.Equal("1.2万", window.baseScoreTxt.Value);
    }

    /// <summary>
    /// The older flag swaps the tips of game 31: three of its own become eight that end like those
    /// of game 1. The parameter game hides the field of that name.
    /// </summary>
    [Theory]
    [InlineData(1, false, 8, "鬼牌不能打出，不能吃、碰、杠")]
    [InlineData(3, false, 9, "胡牌时，摸到的每个红中都有加分")]
    [InlineData(4, false, 4, "鬼牌不能打出，不能吃、碰、杠")]
    [InlineData(16, false, 2, "血流/血战到底开局需要换出三张相同花色的牌")]
    [InlineData(31, false, 3, "红中推倒胡中，可以碰、杠，不可以吃牌")]
    [InlineData(31, true, 8, "鬼牌不能打出，不能吃、碰、杠")]
    public void Each_game_has_its_own_tips(int game, bool older, int count, string last)
    {
        var tips = MatchTips.Of((GameType)game, older);
        Assert.Equal((count, last), (tips.Length, tips[^1]));
    }

    /// <summary>Answers nothing, ever.</summary>
    sealed class Slow : IWebServer
    {
        /// <summary>
        /// Returns true without ever calling answered, so a request neither succeeds nor fails and
        /// its picture stays pending.
        /// </summary>
        public bool Ask(WebRequest request, Action<WebAnswer> answered) => true;

        public IWebPeer? Connect(string address, Action<byte[]> received, Action<int, string> closed) => null;
    }
}
