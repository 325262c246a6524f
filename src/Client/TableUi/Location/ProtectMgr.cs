namespace Lumora.Client.TableUi;

/// <summary>Keeps the number of round cards, each of which unlocks the full location check for one friend match.</summary>
public sealed class ProtectMgr : Singleton<ProtectMgr>
{
    /// <summary>The round card's item id on the server; the bag keeps a copy under an id of its own.</summary>
    const int ServerItemId = 100021;

    const int NotLoaded = -1;

    int roundCardNum = NotLoaded;
    Action<int>? getRoundCardNumCb;

    /// <summary>Cards owned; -1 until loaded. Only the server changes it.</summary>
    public int RoundCardNum
    {
        get => roundCardNum;
        set
        {
            roundCardNum = value;
            TableNow.Overlay?.location.UpdateRoundCardNum();
            App.BagManager.SetItemNum(BagManager.RoundCardId, value);
        }
    }

    /// <summary>The offers of the purchase window; null until first needed.</summary>
    public JsonNode? ProductCfg { get; private set; }

    /// <summary>Seconds until the timed protection card ends; 0 without one.</summary>
    public static long TimedCardSeconds =>
        Math.Max(0, (PlayerInfoMgr.Instance.loginData?.cardInfo.endTime ?? 0) - PlayerInfoMgr.ServerSeconds);

    /// <summary>A card was spent on the running match, perhaps the last one.</summary>
    public static bool IsCardInUse => TableNow.Model?.homeInfo?.CardUids.Contains(GameContext.Uid) == true;

    public void Init()
    {
        App.MessageCenter.AddListener(HttpMsg.GETCARDINFO, OnGetCardInfo);
        App.MessageCenter.AddListener(SocketMsg.SocketPushStageUserItemsInfo, OnUpdateRoundCard);
    }

    public void Clear()
    {
        App.MessageCenter.RemoveListener(HttpMsg.GET_USER_ITEMS, OnGetUserItems);
        roundCardNum = NotLoaded; // the bag is emptied by itself
        getRoundCardNumCb = null;
        ProductCfg = null;
    }

    /// <summary>The check is sold by the match, for every player.</summary>
    [CalledByPatches]
    public bool IsRoundCard() => true;

    /// <summary>Calls back with the count once it is known. Of several waiting callers only the last is called.</summary>
    public void GetRoundCardNum(Action<int>? callback)
    {
        if (roundCardNum >= 0)
        {
            callback?.Invoke(roundCardNum);
            return;
        }
        getRoundCardNumCb = callback;
        App.MessageCenter.AddOnce(HttpMsg.GET_USER_ITEMS, OnGetUserItems);
        MahjongHttpCmd.GetUserItems();
    }

    /// <summary>The number of round cards in an answer's list of items; null if they are not listed.</summary>
    public static int? CountIn(IEnumerable<JsonNode> items) =>
        items.FirstOrDefault(item => item.Int("itemId") == ServerItemId)?.Int("itemNum");

    /// <summary>The buttons of the map that open the window which sells the cards.</summary>
    public const int FromUpgrade = 0,
        FromAdd = 1;

    /// <summary>Opens the window that sells the cards.</summary>
    /// <param name="type"><see cref="FromUpgrade"/> or <see cref="FromAdd"/>. The window is the same for both.</param>
    public void ShowProtectBuyView(int type)
    {
        void OpenWindow() => App.WindowManager.Open(WindowConst.GPSBuyWindow, type);
        if (ProductCfg != null)
        {
            OpenWindow();
            return;
        }
        ConfigCenter.Instance.GetConfigByName(
            ConfigConst.ShopAntiCheatConfig,
            text =>
            {
                ProductCfg = Json.Parse(text).Get("data");
                if (ProductCfg != null)
                    GetRoundCardNum(_ => OpenWindow());
            }
        );
    }

    /// <summary>Announces a purchase.</summary>
    public void Claim(bool closeBuy)
    {
        if (closeBuy)
            App.WindowManager.Close(WindowConst.GPSBuyWindow);
        App.MessageCenter.Dispatch(EventConst.UPDATE_PROTECT_INFO);
    }

    void OnGetUserItems(object? body)
    {
        var answer = Json.Parse(body);
        if (GameUtils.CheckHttpResData(answer))
            RoundCardNum = CountIn(answer.Get("data").Items("res")) ?? Math.Max(0, roundCardNum);
        var waiting = getRoundCardNumCb;
        getRoundCardNumCb = null;
        waiting?.Invoke(Math.Max(0, roundCardNum)); // who is refused asks again the next time
    }

    void OnUpdateRoundCard(object? body)
    {
        if ((body as PbMessage)?.PushStageUserItemsInfo?.Items.FirstOrDefault(item => item.Id == ServerItemId) is not { } cards)
            return;
        RoundCardNum = (int)cards.Num;
        App.MessageCenter.Dispatch(EventConst.UPDATE_GPS_ROUNDCARD);
    }

    void OnGetCardInfo(object? body)
    {
        var answer = Json.Parse(body);
        if (!GameUtils.CheckHttpResData(answer) || answer.Get("data").Object("cardInfo") is not { } card)
            return;
        PlayerInfoMgr.Instance.loginData.cardInfo.SetCardInfoFromServerData(card);
        App.MessageCenter.Dispatch(EventConst.UPDATE_PROTECT_INFO);
    }
}
