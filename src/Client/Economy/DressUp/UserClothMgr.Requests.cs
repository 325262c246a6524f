namespace Lumora.Client.Economy;

/// <summary>The four requests (fetch, wear, buy, reset) and their answers. Of each kind only the last caller is called back.</summary>
public sealed partial class UserClothMgr
{
    internal static readonly Claim<JsonNode> Purchase = new(UrlData.BUY_CLOTH, HttpMsg.BUY_CLOTH) { Failure = "购买失败，请稍后再试" };

    Action? refreshAction,
        useAction,
        setDefaultAction;
    Action<bool>? buyAction;

    /// <summary>The purchase that waits for its answer: the item and the chosen price.</summary>
    UserClothItemData? buyData;
    NewSkinBuyWindow.PriceData? priceData;

    ClothType useClothType = ClothType.Frame;

    /// <summary>The last answer about the player's items; null when it has to be asked for again.</summary>
    JsonNode? clothInfo;

    /// <summary>A purchase waits for its answer; no other one is sent meanwhile.</summary>
    public bool IsBuying => buyData != null;

    /// <summary>Calls back once the player's items are known, also when the server refuses.</summary>
    public void OnRefresh(Action? done, bool forceRefresh)
    {
        if (forceRefresh)
            ClearData();
        refreshAction = done;
        if (clothInfo != null)
        {
            Take(ref refreshAction)?.Invoke();
            return;
        }
        App.MessageCenter.AddOnce(HttpMsg.GetClothInfo, OnInfo);
        MahjongHttpCmd.GetClothInfo();
    }

    public void UseId(int id, ClothType type, Action? done)
    {
        useAction = done;
        useClothType = type;
        App.MessageCenter.AddOnce(HttpMsg.SET_CLOTH, OnSet);
        MahjongHttpCmd.SetCloth(id);
    }

    /// <param name="done">Told whether the item was bought.</param>
    /// <param name="pid">Which of the item's prices is paid; 0 is the base price.</param>
    public void BuyId(UserClothItemData item, Action<bool>? done, int pid, NewSkinBuyWindow.PriceData? price)
    {
        if (IsBuying)
            return;
        buyData = item;
        buyAction = done;
        priceData = price;
        App.MessageCenter.AddListener(HttpMsg.BUY_CLOTH, OnBuy);
        App.MessageCenter.AddListener(HttpMsg.HttpError, OnHttpError);
        MahjongHttpCmd.BuyCloth(item.id, pid);
    }

    public void SetDefaultSkin(Action? done)
    {
        setDefaultAction = done;
        App.MessageCenter.AddOnce(HttpMsg.SetDefaultSkin, OnSetDefault);
        MahjongHttpCmd.SetDefaultSkin();
    }

    void OnInfo(object? text)
    {
        UpdateClothInfo(text);
        Take(ref refreshAction)?.Invoke();
    }

    void OnSet(object? text)
    {
        if (DressOf(Json.Parse(text)) is { } chosen)
        {
            UpdateUse(chosen);
            var kind = useClothType == ClothType.Suit ? "套装" : NewSkinMgr.Instance.GetNameByClothType(useClothType);
            GameUtils.ToastTips(kind + "已经设置成功", 1.5f);
        }
        else
            GameUtils.ToastTips("设置失败，请稍后再试", 1.5f);
        useAction?.Invoke();
    }

    void OnBuy(object? text)
    {
        var item = EndPurchase();
        var bought = UpdateClothInfo(text);
        if (item != null)
        {
            ClearPopState(item);
            if (bought)
                ShowReward(item, priceData?.day ?? item.time);
        }
        Take(ref buyAction)?.Invoke(bought);
    }

    void OnHttpError(object? command)
    {
        if (command is not HttpMsg.BUY_CLOTH || EndPurchase() == null)
            return;
        GameUtils.ToastTips("网络异常，请稍后查看是否购买成功", 2);
        Take(ref buyAction)?.Invoke(false);
        // The purchase may have succeeded anyway; refresh before the player pays twice.
        clothInfo = null;
        OnRefresh(refreshAction, false);
    }

    /// <summary>Stops waiting for the answer, and returns what was to be bought.</summary>
    UserClothItemData? EndPurchase()
    {
        App.MessageCenter.RemoveListener(HttpMsg.BUY_CLOTH, OnBuy);
        App.MessageCenter.RemoveListener(HttpMsg.HttpError, OnHttpError);
        return Take(ref buyData);
    }

    void OnSetDefault(object? text)
    {
        UpdateClothInfo(text);
        Take(ref setDefaultAction)?.Invoke();
    }

    /// <summary>False when the answer is a refusal, which changes nothing.</summary>
    bool UpdateClothInfo(object? text)
    {
        var answer = Json.Parse(text);
        if (DressOf(answer) is not { } owned)
            return false;
        var data = answer.Get("data");
        clothInfo = data.Get("dressInfo");
        dress = owned;
        var now = Now;
        var member = VipMgr.Instance.GetIsVip();
        foreach (var item in AllItems)
            Refresh(item, now, member);
        UpdateUse(owned);
        PlayerInfoMgr.Instance.UpdateAllData(data);
        PlayerInfoMgr.Instance.UpdateData(data, UserInfoType.UserInfo, "dressInfo");
        App.MessageCenter.Dispatch(EventConst.CLOTH_UPDATE);
        return true;
    }

    void ShowReward(UserClothItemData item, long days)
    {
        if (item.type == ClothType.Suit)
            App.WindowManager.Open(WindowConst.ClaimReward, GetItemsInSuit(item).ConvertAll(Reward), "RewardList");
        else
            App.WindowManager.Open(WindowConst.ClaimReward, Reward(item));

        // The reward counts the time in hours. A desk's picture is wider than the others.
        RewardInfo Reward(UserClothItemData part) =>
            new(
                RewardType.ItemCloth,
                itemNumber: days * 24,
                desc: part.fullName,
                url: part.icon,
                scale: part.type == ClothType.Desk ? 0.8f : 1,
                itemID: part.id
            );
    }

    static JsonNode? DressOf(JsonNode? answer) =>
        answer.Int("code", -1) == 0 && answer.Get("data").Get("dressInfo").Text("dress") is { Length: > 0 } text
            ? Json.Parse(App.StringUtils.ReplaceJsonStr(text))
            : null;

    /// <summary>Empties a field and returns what it held, so that a callback is called once, and may itself ask again.</summary>
    static T? Take<T>(ref T? pending)
        where T : class
    {
        var taken = pending;
        pending = null;
        return taken;
    }
}
