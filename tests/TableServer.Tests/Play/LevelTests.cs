/*
 * Tests single rounds played as levels, with the test class itself as the level mode that the
 * tables consult. Each test sets LevelMode before its first request. The tables then ask Enter and
 * Plan about a level and report a win through Won, which fills scores, the field that the tests
 * watch.
 */
using Lumora.TableServer.Play;
using Protocol;

namespace Lumora.TableServer.Tests.Play;

public sealed class LevelTests : ILevelMode
{
    readonly House house = new(3);
    readonly Dictionary<int, int> scores = [];
    /// <summary>
    /// Plan reads this at each call, so a test has to change it before it starts a level.
    /// </summary>
    double help = 0.5;

    /// <summary>
    /// Only level 3 is open, so a request for level 4 is refused with 2921.
    /// </summary>
    public bool Enter(long uid, int level) => level == 3;

    void ILevelMode.Ended(long uid) { }

    public LevelPlan Plan(int level) => new(new() { Level = level, Hu = 1 }, help);

    public Bean_Desk_LevelInfo Progress(long uid) => new() { CurLevel = 3, LevelScore = { scores } };

    void ILevelMode.Won(long uid, int level, int score) => scores[level] = score;

    [Fact]
    public void An_attempt_ends_with_its_goals_and_a_score()
    {
        house.Tables.LevelMode = this;
        var guest = house.Welcome();
        guest.Ask("stage.home.start_level", request => request.ReqStartLevel = new() { Level = 4 });
        Assert.Equal(2921, guest.Heard[^1].ResCode);

        // Repeats the level until a win has filled scores; without one the test fails when the
        // fortieth attempt is due. As scores is empty before each attempt, an entry afterwards
        // belongs to this attempt, so points, score and the reached goal must agree.
        for (var attempt = 1; scores.Count == 0; attempt++)
        {
            Assert.True(attempt < 40, "forty attempts without a win");
            guest.Ask("stage.home.start_level", request => request.ReqStartLevel = new() { Level = 3 });
            house.Until(() => guest.Count(message => message.PushDeskRoundEndInfo) == attempt);
            var result = guest.Last(message => message.PushDeskRoundEndInfo).BeanDeskLevelResultInfo;
            Assert.Equal(result.TotalPoint > 0, scores.Count > 0);
            Assert.Equal(0, result.TotalPoint % 30);
            Assert.Equal(result.LevelResult.Hu == 1, result.TotalPoint > 0);
        }
    }

    /// <summary>The game has just heard of his seat, and asks for the table, when he wins.</summary>
    [Fact]
    public void Who_returns_while_the_level_ends_is_told_its_result()
    {
        house.Tables.LevelMode = this;
        var guest = house.Welcome();
        guest.Plays = false;
        const string other = "147m 258p 369s 1234z";
        // The guest starts with 14 tiles that already win: three runs, a triplet and a pair. The
        // others get 13 unconnected tiles each. Together the hands use all four copies of 1m, 4m
        // and 7m, so none of these can be added.
        house.Tables.PresetWalls[guest.Uid] = new(["123456789m 11s 777p", other, other, other], "");
        guest.Ask("stage.home.start_level", request => request.ReqStartLevel = new() { Level = 3 });
        house.Until(() => guest.Count(message => message.PushDeskActionPickupInfo) > 0);

        // Has to come before the win. The result is then held back until the reload and told once;
        // a second reload finds no table and gets 1106.
        house.Tables.ExpectReload(guest.Uid);
        guest.Ask("home.desk.licence_pickup_action_do", request => request.ReqDeskLicencePickupActionDo = new() { LicenceType = 8 });
        house.Until(() => scores.Count > 0);
        Assert.Equal(0, guest.Count(message => message.PushDeskRoundEndInfo));
        guest.Ask("stage.home.reload");
        Assert.Equal(1, guest.Count(message => message.PushDeskRoundEndInfo));
        guest.Ask("stage.home.reload");
        Assert.Equal(1106, guest.Heard[^1].ResCode);
    }

    [Fact]
    public void Robots_claim_tiles_also_where_they_play_carelessly()
    {
        const int attempts = 10;
        help = 1;
        house.Tables.LevelMode = this;
        var guest = house.Welcome();
        for (var attempt = 1; attempt <= attempts; attempt++)
        {
            guest.Ask("stage.home.start_level", request => request.ReqStartLevel = new() { Level = 3 });
            house.Until(() => guest.Count(message => message.PushDeskRoundEndInfo) == attempt);
        }
        // Counts only melds of the robots. Ten rounds need at least ten, one per round on average,
        // so a single round may go without.
        var claims = guest.Heard.Count(message => message.PushDeskFuuroCardInfo is { } meld && meld.Uid != guest.Uid);
        Assert.True(claims >= attempts, $"{claims} melds in {attempts} rounds");
    }
}
