using Lumora.Rounds;
using Lumora.TableServer.Rules;

namespace Lumora.TableServer.Tests.Play;

/// <summary>A few rounds of everything; tools/Rounds plays thousands.</summary>
public sealed class RobotRoundsTests
{
    public static TheoryData<int> Coin => [.. GameRules.Playable];
    public static TheoryData<int> Friend => [.. GameRules.Playable.Where(type => RoomOption.Find("playerNum", type) is not null)];

    [Theory, MemberData(nameof(Coin))]
    public void Robots_break_no_rule_for_coins(int category) => Assert.Equal(12, Trial.Play(category, 12).Rounds);

    [Theory, MemberData(nameof(Friend))]
    public void Robots_break_no_rule_in_friend_rooms(int category) => Assert.Equal(12, Trial.PlayOptions(category, 12).Rounds);
}
