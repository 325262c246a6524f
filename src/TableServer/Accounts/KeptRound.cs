namespace Lumora.TableServer.Accounts;

/// <summary>A stored match or one round of it, as the record windows list it.</summary>
public sealed record KeptRound(
    long BattleId,
    int RoundNumber,
    int HomeId,
    int HomeType,
    int Category,
    int ServerId,
    long OwnerUid,
    long Started,
    long Ended,
    string HomeConfig,
    string FanConfig,
    IReadOnlyDictionary<long, long> Changes
);
