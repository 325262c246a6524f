namespace Lumora.TableServer.Rules;

/// <summary>A meld on the table: its tiles by kind (Cid), lowest first, and the seat that fed it (the own one for a concealed kong).</summary>
public sealed record Meld(MeldKind Kind, IReadOnlyList<int> Cids, int FromSeat)
{
    public bool IsKong => Kind is MeldKind.ExposedKong or MeldKind.ConcealedKong or MeldKind.AddedKong;
    public int Cid => Cids[0];

    public static Meld Of(MeldKind kind, int lowest, int fromSeat = -1) =>
        new(
            kind,
            kind switch
            {
                MeldKind.Chow => [lowest, lowest + 1, lowest + 2],
                MeldKind.Pong => [lowest, lowest, lowest],
                _ => [lowest, lowest, lowest, lowest],
            },
            fromSeat
        );
}
