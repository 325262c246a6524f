namespace Lumora.Client.Economy;

/// <summary>Keeps a text showing the balance of one currency; a change is counted up or down.</summary>
public sealed class CurrencyLabel : Component
{
    public Text? targetText;
    public CurrencyType currencyType;

    protected override void OnStart()
    {
        UpdateText(null);
        App.MessageCenter.AddListener(EventConst.UpdateCurrency, UpdateText);
    }

    protected override void OnDestroy() => App.MessageCenter.RemoveListener(EventConst.UpdateCurrency, UpdateText);

    public void UpdateText(object? obj)
    {
        // A player who has become poor may claim relief, which the welfare centre's red point shows.
        App.MessageCenter.Dispatch(EventConst.UpdateWelfare);
        if (targetText == null || Balance is not { } balance)
            return;
        var number = targetText.Object.GetComponent<RollingNumber>() ?? targetText.Object.AddComponent<RollingNumber>();
        var seen = Stage.Single<Seen>().Balances;
        number.Show(
            balance,
            static value => App.StringUtils.ConvertToChineseUnit(value),
            seen.TryGetValue(currencyType, out var before) ? before : null
        );
        seen[currencyType] = balance;
    }

    /// <summary>The balances shown last, so that a label counts from them when the player returns from a match.</summary>
    sealed class Seen
    {
        public readonly Dictionary<CurrencyType, long> Balances = [];
    }

    long? Balance =>
        currencyType switch
        {
            CurrencyType.Coin => Wallet.Current.Coins,
            CurrencyType.Zuanshi => PlayerInfoMgr.Instance.loginData.userInfo.GetTotalDiamonds(),
            CurrencyType.Ticket => Wallet.Current.Tickets,
            CurrencyType.GoldenBean => Wallet.Current.Beans,
            _ => null,
        };
}
