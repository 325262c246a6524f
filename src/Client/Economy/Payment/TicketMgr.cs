namespace Lumora.Client.Economy;

/// <summary>Knows which premium-currency products the player has bought before; the first purchase of each gives a larger bonus.</summary>
public sealed class TicketMgr : MonoSingleton<TicketMgr>
{
    readonly HashSet<int> ticketFirstBuyList = [];
    Action<JsonNode?>? func;

    /// <summary>The list is up to date. Clearing this makes the next <see cref="GetLastFirstConfig"/> ask the server.</summary>
    public bool initTicketFirstBuy { get; set; }

    /// <summary>The premium-currency balance.</summary>
    public long Count => Wallet.Current.Tickets;

    public void ChekcTicketFirstBuy(float time)
    {
        if (!initTicketFirstBuy)
            InvokeLater(() => GetLastFirstConfig(null), time);
    }

    /// <summary>Calls back when the list is known: at once with null, or with the server's answer. A later call replaces a waiting callback.</summary>
    public void GetLastFirstConfig(Action<JsonNode?>? func)
    {
        if (initTicketFirstBuy)
        {
            func?.Invoke(null);
            return;
        }
        // The old list stays until the answer: a purchase made meanwhile must not expect the first bonus again.
        this.func = func ?? this.func;
        App.MessageCenter.AddListener(HttpMsg.TICKET_FRIST_BUY, OnFirstConfig);
        MahjongHttpCmd.GetLumoraCoinFirstConfig();
    }

    public bool IsTicketFirstBuy(int productId) => !ticketFirstBuyList.Contains(productId);

    /// <param name="productId">As decimal text; anything else is ignored.</param>
    public void MarkBought(string productId)
    {
        if (int.TryParse(productId, out var id))
            ticketFirstBuyList.Add(id);
    }

    /// <summary>Forgets the player's purchases at logout.</summary>
    public void Clear()
    {
        initTicketFirstBuy = false;
        func = null;
        ticketFirstBuyList.Clear();
        App.MessageCenter.RemoveListener(HttpMsg.TICKET_FRIST_BUY, OnFirstConfig);
    }

    void OnFirstConfig(object? msg)
    {
        var waiting = func;
        Clear();
        initTicketFirstBuy = true;
        var answer = Json.Parse(msg);
        foreach (var (productId, _) in answer.Get("data").Object("count") ?? [])
            MarkBought(productId);
        waiting?.Invoke(answer);
    }
}
