namespace Lumora.TableServer.Play;

/// <summary>The protocol's numbers for why balances have changed.</summary>
sealed record BalanceChange(int InCoinRoom, int InFriendRoom)
{
    public static readonly BalanceChange Kong = new(1, 6),
        DealerFollowed = new(2, 7),
        Fee = new(3, 3),
        RoundEnd = new(4, 8),
        WinOnDiscard = new(13, 11),
        SelfDrawnWin = new(14, 12);
}
