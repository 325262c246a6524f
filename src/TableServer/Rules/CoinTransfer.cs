namespace Lumora.TableServer.Rules;

/// <summary>Coins that one seat owes or has paid another.</summary>
public readonly record struct CoinTransfer(int From, int To, long Amount)
{
    /// <summary>The receiver gets back what he has paid before, so it is no gain.</summary>
    public bool IsRefund { get; init; }

    public CoinTransfer Refund => new(To, From, Amount) { IsRefund = true };
}
