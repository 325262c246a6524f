/*
 * Decides whether a parsed recording may be played; ReplayLoader refuses it as damaged on false,
 * before RecordManager receives it. The start data is tested first, because its seats and wall
 * size then bound the steps, and hand steps go on to the second overload. Both keep no state and
 * share the same tile tests.
 */
namespace Lumora.Client.Lobby;

/// <summary>Checks that a recording names only seats that are taken and tiles that exist.</summary>
static class ReplayCheck
{
    const int MostInWall = 200,
        MostInHand = 17;

    public static bool IsSound(SRI record)
    {
        // On needs no lower bound of its own: Rmn must be at least 0 and at most On.
        if (record.Rb is not { Pl.Count: >= 2 and <= 4, On: <= MostInWall, Rmn: >= 0 } start || start.Rmn > start.On)
            return false;
        // The set drops duplicates, so two players with the same seat make its count smaller than
        // the player count and fail. Hands must cover exactly these seats.
        var winds = start.Pl.Select(player => player.Dw).ToHashSet();
        return winds.Count == start.Pl.Count
            && winds.All(wind => wind is >= 1 and <= 4)
            && start.Pl.DistinctBy(player => player.Uid).Count() == start.Pl.Count
            && start.Pl.Any(player => player.Uid == start.Did)
            && start.Din.All(point => point is >= 1 and <= 6)
            && start.Gid.All(IsKind)
            && winds.SetEquals(start.Hif.Keys)
            && start
                .Hif.Concat(start.Fif)
                .All(seat => winds.Contains(seat.Key) && seat.Value.Sid.Count <= MostInHand && seat.Value.Sid.All(IsTile))
            && start.Rdn.All(seat => winds.Contains(seat.Key) && seat.Value is >= 0 and <= MostInHand)
            && record.Hi.All(step =>
                step.Ht switch
                {
                    RecordManager.HandStep => winds.Contains(step.Up) && step.Hi != null && IsSound(step.Hi, start.On),
                    RecordManager.TableEvent => winds.Contains(step.Up)
                        && step.Os != null
                        && (step.Os.Lt != (int)ActionType.Kansel || step.Os.Sl.All(IsKind)),
                    _ => true,
                }
            );
    }

    /// <summary>
    /// KaKong is tested by kind, the other melds by tile id. An action that MeldOf maps to null
    /// passes unchecked.
    /// </summary>
    static bool IsSound(HI move, int wall) =>
        (ActionType)move.Lt switch
        {
            ActionType.Order => IsTile(move.Vl) && move.Rc >= 0 && move.Rc <= wall,
            ActionType.Put => IsTile(move.Vl),
            ActionType.Chii => move.Pk is { } run && IsTile(run.Rsid) && IsTile(run.Scid) && IsTile(run.Morescid),
            ActionType.KaKong => move.Pk is { } added && IsKind(added.Scid),
            var action => RecordManager.MeldOf(action) == null || move.Pk is { } set && IsTile(set.Rsid),
        };

    /// <summary>
    /// Converts the id to its kind first: 37 passes, 20 fails as a multiple of ten, and 38 lies
    /// outside both ranges.
    /// </summary>
    static bool IsTile(int sid) => IsKind(App.CommonUtils.SidToCid(sid));

    /// <summary>The suits from 1, 11 and 21, the honours from 31 and the flowers from 41.</summary>
    static bool IsKind(int cid) => cid is >= 1 and <= 37 or >= 41 and <= 48 && cid % 10 != 0;
}
