/*
 * Plays scripted tables up to the moment when seat 1 holds a complete hand, and checks which tip
 * numbers Tips(1) then gives. Friend builds the rules, Table deals seat 1 the hand under test
 * beside three fixed hands, and chained moves lead to a discard, a kong or an own draw. The moves
 * have to fit the scripted draws, because the seats take their tiles from them in turn.
 */
using Lumora.TableServer.Play;
using Lumora.TableServer.Rules;
using Protocol;

namespace Lumora.TableServer.Tests.Play;

/// <summary>A player whose complete hand may not win is told why.</summary>
public sealed class TipTests
{
    const int DrawnWinsOnly = 1,
        ChickenDrawnOnly = 2,
        NoRobbing = 5,
        ValueTooLow = 12;

    /// <summary>
    /// Both hands hold four melds and wait on 5p for the pair; they differ only in the pong 888m
    /// against the chow 678m.
    /// </summary>
    const string Plain = "123m 456p 789s 888m 5p",
        Chows = "123m 456p 789s 678m 5p";

    static GameRules Friend(int type, Action<Bean_Stage_HomeCreate_Basic_Rule>? choose = null)
    {
        var form = new Bean_Stage_HomeCreate_Basic_Rule
        {
            HasHonors = true,
            RonWin = type is 6 or 18 or 19,
            ChickenCantRonwin = true,
        };
        choose?.Invoke(form);
        // The wild rule is replaced last, so a test that needs wild tiles must set it again on the
        // result, as the kong test does.
        return GameRules.ForFriend(type, form) with { Wild = WildRule.None };
    }

    static ScriptedTable Table(GameRules rules, string hand, string draws) =>
        new(rules, ["147m 258p 369s 12346z", hand, "147m 239p 147s 1234z", "258m 369p 147s 1234z"], draws);

    [Theory]
    [InlineData(18, Plain, ChickenDrawnOnly)]
    [InlineData(19, Plain, ChickenDrawnOnly)]
    [InlineData(14, Chows, DrawnWinsOnly)]
    [InlineData(6, Plain, ValueTooLow)]
    public void On_a_discard(int type, string hand, int tip)
    {
        var table = Table(Friend(type), hand, "7z 5p 7z");
        table.Discard(0, "6z").Discard(1, "7z");
        Assert.Empty(table.Tips(1));
        table.Discard(2, "5p");
        Assert.Equal([tip], table.Tips(1));
        Assert.Null(table.Outcome);
    }

    [Fact]
    public void On_a_kong_that_a_hand_waiting_on_everything_may_not_rob()
    {
        // Flowers are wild here, so seat 1 has four finished melds and a wild 1f, which pairs with
        // whatever tile comes.
        var rules = Friend(9, form => (form.CanWinByRobKong, form.TingAllCannotRobKong) = (true, true)) with { Wild = WildRule.Flowers };
        var table = new ScriptedTable(
            rules,
            ["55m 147p 369s 123456z", "123456789p 123s 1f", "5m 258p 147s 123467z", "238m 369p 147s 1234z"],
            "77z 66z 1z 5m",
            "5z"
        );
        table.Discard(0, "1z").Discard(1, "7z").Discard(2, "5m").Claim(0, Act.Pong).Discard(0, "6z");
        table.Discard(1, "6z").Discard(2, "6z").Discard(3, "1z").Own(0, Act.AddedKong);
        Assert.Contains(NoRobbing, table.Tips(1));
    }

    /// <summary>Only thirteen orphans may rob a concealed kong; an ordinary hand that waits on its tile misses nothing.</summary>
    [Fact]
    public void Not_on_a_concealed_kong()
    {
        var table = new ScriptedTable(
            Friend(18, form => form.AnKangRobKong = true) with
            {
                Wild = WildRule.None,
            },
            ["9999p 147m 258s 1234z", "123456m 11155s 78p", "147m 236p 369s 1234z", "258m 236p 369s 1234z"],
            "",
            "7z 6z"
        );
        table.Own(0, Act.ConcealedKong).Discard(0, "7z");
        Assert.Empty(table.Tips(1));
    }

    [Fact]
    public void On_the_own_draw()
    {
        // The draws go round: 7z to seats 1, 2 and 3, 5z to seat 0, then 5p to seat 1, which
        // completes its hand.
        var table = Table(Friend(18), Plain, "777z 5z 5p 5z");
        table.Discard(0, "6z").Discard(1, "7z").Discard(2, "7z").Discard(3, "7z").Discard(0, "5z");
        Assert.Equal([ChickenDrawnOnly], table.Tips(1));
        table.Discard(1, "5p");
    }
}
