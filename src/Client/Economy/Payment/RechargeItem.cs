namespace Lumora.Client.Economy;

/// <summary>A recharge of premium currency, of which a part is exchanged at once for coins or beans.</summary>
public sealed class RechargeItem
{
    /// <summary>The values of <see cref="Type"/>.</summary>
    public const int BankruptcyCard = 1,
        RevivePack = 2;

    /// <summary>Its <see cref="PayKind"/>, for the order and for the verification of a store purchase.</summary>
    public int payType = PayKind.RechargeAndExchange,
        ptype = PayKind.RechargeAndExchange;
    public RechargeScene scene;

    /// <summary>The part of <see cref="Ticket"/> that is exchanged.</summary>
    public int exVal;

    /// <summary>The coins or beans that the exchange gives.</summary>
    public long Num;
    public int ProductId,
        Cost;
    public string Name = "";

    /// <summary>The premium currency bought.</summary>
    public int Ticket;

    /// <summary>The golden-bell shields that come with a revive pack.</summary>
    public int JinZhongZhao;

    /// <summary>Which window offers it; 0 for others than these two.</summary>
    public int Type;
    public int ServerID;

    /// <summary>What the exchange gives: odd scenes are about beans.</summary>
    public RewardType Currency => (int)scene % 2 == 1 ? RewardType.Bean : RewardType.Coin;

    /// <summary>The player was on the way into a coin match.</summary>
    public bool EntersGame =>
        scene is RechargeScene.PAY_FREE_TICKET_SCENE_ENTER_GAME_COIN or RechargeScene.PAY_FREE_TICKET_SCENE_ENTER_GAME_BEAN;

    /// <summary>Reads an entry of the recharge configuration; a missing key leaves its field unchanged.</summary>
    public void InitData(JsonNode? json)
    {
        ProductId = json.Int("productId", ProductId);
        Cost = json.Int("cost", Cost);
        Name = json.Text("name", Name) is { Length: > 0 } name ? name : "通用商品";
        Ticket = json.Int("ticket", Ticket);
        JinZhongZhao = json.Int("jinZhongZhao", JinZhongZhao);
        Type = json.Int("Type", Type);
        ServerID = json.Int("ServerID", ServerID);
    }
}
