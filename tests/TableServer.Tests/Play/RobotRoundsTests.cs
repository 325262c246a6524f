/*
 * Lets robots play twelve rounds of each playable game type, once for coins and once in friend
 * rooms, and expects all twelve to be completed.
 */
using Lumora.Rounds;
using Lumora.TableServer.Rules;
using Protocol;

namespace Lumora.TableServer.Tests.Play;

/// <summary>A few rounds of everything; tools/Rounds plays thousands.</summary>
public sealed class RobotRoundsTests
{
    /// <summary>
    /// The cases are filtered from the playable types, so a type joins this list as soon as it has
    /// a coin room.
    /// </summary>
    public static TheoryData<GameType> Coin => [.. GameRules.Playable.Where(type => CoinStay.RoomsOf((int)type).Count > 0)];
    public static TheoryData<GameType> Friend => [.. GameRules.Playable.Where(type => Trial.HasFriendRoom((int)type))];

    [Theory, MemberData(nameof(Coin))]
    public void Robots_break_no_rule_for_coins(GameType type) => Assert.Equal(12, Trial.Play((int)type, 12).Rounds);

    [Theory, MemberData(nameof(Friend))]
    public void Robots_break_no_rule_in_friend_rooms(GameType type) => Assert.Equal(12, Trial.PlayWithFriends((int)type, 12).Rounds);
}
