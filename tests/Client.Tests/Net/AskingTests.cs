/*
 * Checks what the player is told, and what is loaded again, when a request is refused, unreadable
 * or lost. The constructor signs a fresh game in and makes the test object a listener of one list
 * request and one claim, whose callbacks write to a shared log in order of arrival. Tests script
 * the server's answers first, then send, then advance the game's clock so that the answers can
 * arrive. Only after that do they compare the log or the toast.
 */
using Lumora.TableServer;

namespace Lumora.Client.Tests.Net;

public sealed class AskingTests : IDisposable
{
    const string List = "vmr/gift/list",
        Take = "vmr/gift/take";

    readonly OnlineGame game = new();
    readonly Request<Gifts> list = new(List);
    /// <summary>
    /// Assigned in the constructor because its Reload refers to the list field, which a field
    /// initializer may not do.
    /// </summary>
    readonly Claim<Gift> take;
    readonly List<string> heard = [];

    public AskingTests()
    {
        // Only code 7 has a text of its own here; null leaves the wording to the server's msg or,
        // without one, to a general text.
        take = new(Take) { Reload = () => list.Load(), Refusal = code => code == 7 ? "今天已经领过了" : null };
        game.SignIn();
        game.Advance(1);
        list.Listen(this, gifts => heard.Add($"{gifts.left} left"), failed: () => heard.Add("no list"));
        take.Listen(this, gift => heard.Add($"gift {gift.id}"), failed: () => heard.Add("no gift"));
    }

    /// <summary>Requests that the player presses, and after which nothing on the screen shows that they were refused.</summary>
    static readonly Dictionary<string, Action> presses = new()
    {
        ["vmr/user/cancel-destory-account"] = () => MahjongHttpCmd.CancelDestroyAccount("", ""),
        ["vmr/game/evaluate-commit"] = () => MahjongHttpCmd.CommitFeedback(new() { ["star"] = 3 }),
        ["vmr/video-record/watch-video"] = () => MahjongHttpCmd.UnlockTotalScore("0", 1, 0),
        ["vmr/shop/ticket-exchange-bean"] = () => MahjongHttpCmd.TicketToBean(14101),
        ["vmr/shop-ticket/purchase"] = () => MahjongHttpCmd.BuyRoundGps(17001, 1),
        ["vmr/score/set-see-my-record"] = () => MahjongHttpCmd.SeeMyRecord(1),
        ["vmr/user/modify-header"] = () => MahjongHttpCmd.SelectAvatar(0, "avatar1"),
        ["vmr/noble/get"] = () => NobleModel.Current.RequestNobleReward(1),
    };

    /// <summary>
    /// Only the paths go to the theory; the test looks the action up again by its path.
    /// </summary>
    public static TheoryData<string> Presses => [.. presses.Keys];

    public void Dispose() => game.Dispose();

    /// <summary>
    /// Null means that no toast is open, so a test can tell silence from a wrong text.
    /// </summary>
    string? Told => game.Find("ToastWindow") == null ? null : game.Text("ToastWindow/tipsText");

    /// <summary>
    /// The four cases are the claim's own text for code 7, the server's msg for code 8, the general
    /// text when code 9 brings no msg, and a success whose data is an array and cannot be read as a
    /// Gift, which counts as a failure too.
    /// </summary>
    [Theory]
    [InlineData("""{"code":7,"msg":"claimed"}""", "今天已经领过了")]
    [InlineData("""{"code":8,"msg":"礼物已被领完"}""", "礼物已被领完")]
    [InlineData("""{"code":9}""", "操作失败，请稍后再试")]
    [InlineData("""{"code":0,"data":[1]}""", "操作失败，请稍后再试")]
    public void A_refused_claim_is_told_and_its_list_loaded_again(string answer, string told)
    {
        game.TestControls.Answer(Take, Json.Parse(answer));
        game.TestControls.Answer(List, Json.Parse("""{"code":0,"data":{"left":2}}"""));
        take.Ask(("id", 3));
        game.Advance(1);
        Assert.Equal(told, Told);
        Assert.Equal(["no gift", "2 left"], heard);
    }

    [Theory]
    [MemberData(nameof(Presses))]
    public void A_refused_press_is_told_in_the_servers_words(string path)
    {
        // The key must be the very route that the action sends, otherwise this refusal never
        // reaches it.
        game.TestControls.Answer(path, Json.Parse("""{"code":8,"msg":"今天不行"}"""));
        presses[path]();
        game.Advance(1);
        Assert.Equal("今天不行", Told);
    }

    [Fact]
    public void A_claim_whose_answer_is_lost_is_followed_by_its_list()
    {
        game.TestControls.Answer(List, Json.Parse("""{"code":0,"data":{"left":2}}"""));
        game.TestControls.Fail(Take, PathFault.Silent);
        // The line stays away for some more seconds.
        game.TestControls.Fail("vmr/user/profile", PathFault.Broken);
        take.Ask(("id", 3));
        game.Advance(8);
        // The claim has been given up by now, but its list waits although an answer is ready,
        // because the line is still down.
        Assert.Equal(["no gift"], heard);
        game.TestControls.Fail("vmr/user/profile", PathFault.None);
        game.Advance(6);
        Assert.Equal(["no gift", "2 left"], heard);
    }

    [Fact]
    public void A_component_that_listens_again_hears_once_and_is_spared_what_fails_in_the_background()
    {
        // Listening again with the same owner replaces both callbacks of the constructor. The
        // first load therefore logs "1 gifts" without "1 left", and the later failure adds no "no
        // list".
        list.Listen(this, gifts => heard.Add($"{gifts.left} gifts"));
        game.TestControls.Answer(List, Json.Parse("""{"code":0,"data":{"left":1}}"""));
        list.Load();
        game.Advance(1);
        game.TestControls.Answer(List, Json.Parse("""{"code":5,"msg":"busy"}"""));
        list.Load();
        game.Advance(1);
        Assert.Null(Told);
        Assert.Equal(["1 gifts"], heard);
        // The busy answer still stands; Ask shows the refusal that Load kept quiet.
        list.Ask();
        game.Advance(1);
        Assert.Equal("busy", Told);
    }

    sealed class Gifts
    {
        public int left;
    }

    sealed class Gift
    {
        public int id;
    }
}
