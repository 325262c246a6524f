/*
 * Stages the HostQuestion window: the two invitations go through Offer, the three failed visits
 * through Begin with a Setback built from the shared visit.
 */
namespace Lumora.Client.Samples;

/// <summary>What a player reads on the way to a friend's game and home again.</summary>
static class VisitSamples
{
    /// <summary>
    /// Invited takes only its servers, LongNames only its host, and the setbacks all of it.
    /// </summary>
    static readonly Visit visit = new(new("http://192.168.100.105:9100/server1/"), 123456, "荔湾阿梅不打烊茶楼");

    [WindowSample("HostQuestion", "an invitation")]
    static void Invited() => Visits.Current.Offer(new(123456, "小茶壶", "推倒胡", visit.Servers));

    /// <summary>
    /// Replaces the server list with a single long address, to go with the long host and game
    /// names.
    /// </summary>
    [WindowSample("HostQuestion", "an invitation with long names")]
    static void LongNames() =>
        Visits.Current.Offer(
            new(123456, visit.Host, "红中血流成河换三张", [new("http://a-long-name.of-a-computer.example:9100/server1/")])
        );

    [WindowSample("HostQuestion", "a friend out of reach")]
    static void Unreachable() => Visits.Current.Begin(new() { Setback = Setback.Unreachable(visit) });

    [WindowSample("HostQuestion", "a friend with an older game")]
    static void Older() => Visits.Current.Begin(new() { Setback = Setback.Older(visit) });

    [WindowSample("HostQuestion", "a lost friend")]
    static void Lost() => Visits.Current.Begin(new() { Setback = Setback.Lost(visit) });
}
