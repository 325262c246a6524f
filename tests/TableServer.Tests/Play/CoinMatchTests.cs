namespace Lumora.TableServer.Tests.Play;

public sealed class CoinMatchTests
{
    [Theory]
    [InlineData(2)]
    [InlineData(16)]
    public void A_person_plays_three_rounds_with_robots(int category)
    {
        var house = new House();
        var guest = house.Welcome();
        guest.Match(category);
        house.Until(() => guest.Count(message => message.PushDeskRoundEndInfo) == 3);
        // A claim that somebody beat comes too late; nothing else he does is refused.
        Assert.DoesNotContain(guest.Heard, message => message.ResCode is not (0 or 2002));
    }
}
