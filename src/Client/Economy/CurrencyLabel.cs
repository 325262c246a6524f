namespace Lumora.Client.Economy;

public enum CurrencyType
{
    Coin = 10001,
    Zuanshi = 10002,
    Ticket = 10003,
    GoldenBean = 10012,
}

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
        // Several lobby elements depend on the balances.
        App.MessageCenter.Dispatch(EventConst.GetReliefData);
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
        PlayerInfoMgr.Instance.loginData is var login
            ? currencyType switch
            {
                CurrencyType.Coin => login.userInfo.coin,
                CurrencyType.Zuanshi => login.userInfo.GetTotalDiamonds(),
                CurrencyType.Ticket => login.userBag?.ticket,
                CurrencyType.GoldenBean => login.bean,
                _ => null,
            }
            : null;
}
