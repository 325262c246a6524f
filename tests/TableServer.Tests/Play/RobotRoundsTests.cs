using Lumora.Rounds;
using Lumora.TableServer.Rules;
using Protocol;

namespace Lumora.TableServer.Tests.Play;

/// <summary>A few rounds of everything; tools/Rounds plays thousands.</summary>
public sealed class RobotRoundsTests
{
    public static TheoryData<GameType> Coin => [.. GameRules.Playable];
    public static TheoryData<GameType> Friend => [.. GameRules.Playable.Where(type => RoomOption.Find("playerNum", (int)type) is not null)];

    [Theory, MemberData(nameof(Coin))]
    public void Robots_break_no_rule_for_coins(GameType type) => Assert.Equal(12, Trial.Play((int)type, 12).Rounds);

    [Theory, MemberData(nameof(Friend))]
    public void Robots_break_no_rule_in_friend_rooms(GameType type) => Assert.Equal(12, Trial.PlayOptions((int)type, 12).Rounds);
}
