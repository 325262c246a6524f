namespace Lumora.Client.Economy;

/// <summary>The catalogue of goods that vouchers buy, the counts of past exchanges, and the answer to an exchange.</summary>
public sealed class ExchangeMgr : Singleton<ExchangeMgr>
{
    const string Error = "兑换错误，请稍后重试";
    const int Unlimited = -1;

    /// <summary>The player's counts ("userExchangeInfo") and everybody's ("exchangeInfo").</summary>
    JsonNode? exchangeInfo;
    JsonNode? exchangeConfig;

    public void Init()
    {
        App.MessageCenter.AddListener(HttpMsg.HTTP_EXCHANGE_CONFIG, OnGetConfig);
        App.MessageCenter.AddListener(HttpMsg.HTTP_EXCHANGE_INFO, OnGetInfo);
        App.MessageCenter.AddListener(HttpMsg.HTTP_VOUCHER_EXCHANGE, OnExchange);
    }

    /// <summary>Drops the counts; the catalogue stays.</summary>
    public void Reset() => exchangeInfo = null;

    public bool CheckNeedPull() => exchangeConfig == null || exchangeInfo == null;

    /// <summary>Tells the views when catalogue and counts are both held.</summary>
    /// <param name="pull">Asks the server for what is missing.</param>
    public void CheckShowExchange(bool pull)
    {
        if (pull && exchangeInfo == null)
            MahjongHttpCmd.ExchangeInfo();
        if (pull && exchangeConfig == null)
            MahjongHttpCmd.ExchangeConfig();
        if (!CheckNeedPull())
            App.MessageCenter.Dispatch(EventConst.UPDATE_EXCHANGE_INFO);
    }

    /// <summary>The catalogue, or null while none is held.</summary>
    /// <param name="byAll">Keeps the entries that the player cannot have.</param>
    /// <param name="openSource">Keeps only the entries offered at this place.</param>
    [CalledByPatches]
    public List<JsonNode>? GetExchangeConfig(bool byAll, int? openSource = null)
    {
        if (exchangeConfig == null)
            return null;
        UpdateExchangeConfig();
        return [.. exchangeConfig.Items().Where(entry => byAll || IsOffered(entry, openSource))];
    }

    /// <summary>Copies the counts into the catalogue's entries.</summary>
    public void UpdateExchangeConfig()
    {
        foreach (var entry in exchangeConfig.Items().OfType<JsonObject>())
        {
            var id = entry.Int("productId");
            if (exchangeInfo.Items("userExchangeInfo").FirstOrDefault(count => count.Int("productId") == id) is { } own)
                entry["userExchangeCount"] = own.Int("exchangeCount");
            // Everybody's counts come as pairs of product and count.
            foreach (var pair in exchangeInfo.Items("exchangeInfo"))
                if (pair.Items() is [var product, var total, ..] && product.AsInt() == id)
                    entry["exchangeCount"] = total.AsInt();
        }
    }

    static bool IsOffered(JsonNode entry, int? openSource)
    {
        int? open = entry.Has("open") ? entry.Int("open") : null;
        if (open == 0 || openSource != null && open != openSource)
            return false;
        var limit = entry.Int("user_exchange_limit");
        if (limit != Unlimited && entry.Has("userExchangeCount") && entry.Int("userExchangeCount") >= limit)
            return false;
        var name = entry.Text("product_name");
        // Gift cards and phone credit are not for everybody.
        return !name.Contains("京东卡") && !name.Contains("话费") || PlayerInfoMgr.Instance.GetCanExchange();
    }

    static JsonNode? DataOf(JsonNode? answer) => answer.Int("code", -1) == 0 ? answer.Get("data") : null;

    static bool HasCounts(JsonNode? data) => data.Has("userExchangeInfo") && data.Has("exchangeInfo");

    void OnGetInfo(object? msg)
    {
        if (DataOf(Json.Parse(msg)) is var data && HasCounts(data))
            exchangeInfo = data;
        CheckShowExchange(false);
    }

    void OnGetConfig(object? msg)
    {
        exchangeConfig = DataOf(Json.Parse(msg)).Get("exchangeInfo") ?? exchangeConfig;
        CheckShowExchange(false);
    }

    void OnExchange(object? msg)
    {
        var answer = Json.Parse(msg);
        var data = DataOf(answer);
        if (!data.Bool("flag") || !data.Has("productId") || exchangeConfig == null || !HasCounts(data))
        {
            exchangeInfo = null;
            exchangeConfig = null;
            App.WindowManager.Close(WindowConst.ShopWindow);
            GameUtils.ToastTips(answer.Has("code") ? RefusalText(answer) : Error);
            return;
        }
        exchangeInfo = data;
        var login = PlayerInfoMgr.Instance.loginData;
        login.userInfo.SetUserInfoFromServerData(data.Get("userInfo"));
        login.voucherInfo.SetVoucherInfoFromServerData(data.Get("voucherInfo"));
        App.MessageCenter.Dispatch(EventConst.UPDATE_EXCHANGE_INFO);
    }

    static string RefusalText(JsonNode? answer) =>
        answer.Int("code") switch
        {
            1421 => "兑换失败，请稍后重试",
            1422 => "礼券不足,请稍后重试",
            1423 => "超出兑换限制",
            1424 => "兑换太火爆，商品无库存啦，正在补货中",
            1425 => "今日兑换次数已用完",
            101 => "手机号码不存在",
            13008 or 14006 => $"兑换存在风险，{GameUtils.WhereToTurn}",
            _ => $"{Error}(错误码为:{answer.Text("code")})",
        };
}
