namespace Protocol;

/// <summary>What a line of a Sichuan result was paid for: its win type.</summary>
public enum SettlementLine
{
    None,
    WinOnDiscard = 1,
    SelfDrawnWin = 2,
    ExposedKong = 3,
    ConcealedKong = 4,
    NotReady = 5,
    ThreeSuits = 6,
    Refund = 7,
    AddedKong = 8,
    KongTransfer = 9,
}
