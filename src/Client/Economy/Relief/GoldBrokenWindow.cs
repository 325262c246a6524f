/*
 * Shows the cards that apply to the room of the pending quick start and resumes that quick start
 * once the player has exchanged tickets or chosen a lower room. The cards send the exchange
 * request themselves; its answer arrives here through the listener set in Open. Closing by the
 * button or the background clears the amount and entry type noted in QuickStartNewMgr, while a
 * successful exchange closes the window without clearing them.
 */
namespace Lumora.Client.Economy;

/// <summary>What "GoldBrokenWindow" offers.</summary>
public sealed class GoldBrokeCardParam
{
    public int gameType,
        shopId,
        appShopId,
        serverId;
    public bool IsBuy;
    public string cancel = "";
}

/// <summary>The ways on for a player who has too little for a room: today's relief, just enough, or some more.</summary>
public sealed partial class GoldBrokenWindow : BaseWindow
{
    const float CardWidth = 250,
        Edge = 82;

    public Transform window = null!;
    public Image TitleImg = null!;
    public GoldBrokenCard[] CardList = null!;

    /// <summary>To a room that the player can afford.</summary>
    public SceneObject lowerBtn = null!;
    public Text lowerText = null!;

    static QuickStartNewMgr Quick => QuickStartNewMgr.Instance;

    public override void Open(object?[] datas)
    {
        base.Open(datas);
        Listen(HttpMsg.TicketFreeExchange, OnTicketExchangeAvoid);
        if (!Args(datas).Require(0, out GoldBrokeCardParam? param))
            return;
        var beans = GameUtils.IsBeanType(param.gameType);
        TitleImg.Sprite = beans ? "title_jdbz" : "title_jbbz";
        TitleImg.SetNativeSize();
        // The room comes from the quick start, not from the argument, which supplies only the
        // title's currency and the lower button's label.
        var room = PlayerInfoMgr.Instance.GetServerConfig(Quick.serverId);
        foreach (var card in CardList)
            card.UpdateCard(room);
        // Counts after the cards have been updated, since that sets their visibility; one card
        // still gets the width of two, 82 + 500 = 582.
        window.Width = Edge + CardWidth * Math.Max(2, CardList.Count(card => card.Object.ActiveSelf));
        lowerText.Value = param.cancel;
        lowerBtn.SetActive(param.cancel != "" && PlayerInfoMgr.Instance.GetCanPlayServerConfig() != null);
    }

    void OnTicketExchangeAvoid(object? body)
    {
        var answer = Json.Parse(body);
        // A missing code reads as -1 and so counts as a failure, as does an answer without data.
        if (answer.Int("code", -1) != 0 || answer.Get("data") is not JsonObject data)
        {
            GameUtils.ToastTips("兑换失败");
            return;
        }
        GameUtils.ShowTipsTips("兑换成功");
        Wallet.Current.SetFromExchange(data);
        GameUtils.UpdateCoin();
        App.WindowManager.CloseWindow(this);
        Quick.QuickStart();
    }

    void OnLower()
    {
        // Closing comes first because it clears the noted entry, which would otherwise wipe what
        // the new quick start sets.
        OnCloseBtn();
        Quick.QuickStart();
    }

    public override void OnCloseBkg()
    {
        if (!isAnimating)
            Forget();
        base.OnCloseBkg();
    }

    void OnCloseBtn()
    {
        Forget();
        OnClickClose();
    }

    /// <summary>The player no longer wants to enter.</summary>
    static void Forget() => (Quick.GetGoldNum, Quick.enterType) = (0, GoldEnterType.None);
}
