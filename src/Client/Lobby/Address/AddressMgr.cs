namespace Lumora.Client.Lobby;

/// <summary>The client of the map web service: the list of areas, the streets of a district, and place suggestions.</summary>
public sealed class AddressMgr : MonoSingleton<AddressMgr>
{
    /// <summary>Seconds until a request counts as failed.</summary>
    public const float TimeOut = 10;

    /// <summary>Municipalities and special regions, which have districts but no cities.</summary>
    static readonly string[] specialIds = ["110000", "310000", "500000", "120000", "810000", "820000"];

    string addressKey = "";
    bool hasInit,
        isOpenAddressWindow;
    int listRequests;
    JsonNode? listData;

    string KeyParameter => "key=" + Uri.EscapeDataString(addressKey);

    public void InitWithKey(string key)
    {
        if (!hasInit)
            (addressKey, hasInit) = (key, true);
    }

    public static bool IsSuccess(JsonNode? answer) => answer.Int("status", -1) == 0;

    public static bool CheckIsSpCity(JsonNode? area) => specialIds.Contains(area.Text("id"));

    /// <summary>Opens the area selection window, once the list of areas is here.</summary>
    public void OpenAddressWindow()
    {
        if (listData != null)
            App.WindowManager.Open(WindowConst.AddressSelectWindow, listData.Get("result"));
        else
        {
            isOpenAddressWindow = true;
            GetList();
        }
    }

    /// <summary>Hands over the three levels of areas, fetched once per run; null when the service fails.</summary>
    public void GetList(Action<JsonNode?>? done = null)
    {
        if (listData != null)
        {
            done?.Invoke(listData.Get("result"));
            return;
        }
        listRequests++;
        Fetch(
            $"{AddressUrl.GetList}?{KeyParameter}",
            text =>
            {
                listRequests--;
                OnGetList(Json.Parse(text));
                done?.Invoke(listData.Get("result"));
            }
        );
    }

    void OnGetList(JsonNode? answer)
    {
        if (IsSuccess(answer) && answer.FirstItem("result").Items().Count > 0)
            listData = answer;
        if (!isOpenAddressWindow || listData == null && listRequests > 0)
            return;
        isOpenAddressWindow = false;
        if (listData != null)
            OpenAddressWindow();
        else
            GameUtils.ToastTips("地区列表获取失败，请稍后重试");
    }

    /// <summary>The answer's text comes as the event "UpdateAddressSubData".</summary>
    public void GetSubArea(string areaId) =>
        Fetch(
            $"{AddressUrl.GetSubArea}?id={Uri.EscapeDataString(areaId)}&{KeyParameter}",
            text => App.MessageCenter.Dispatch(EventConst.UpdateAddressSubData, text)
        );

    /// <summary>The answer comes as the event "UpdateAddressSuggest", with "region", "keyword" and its text as "data".</summary>
    public void GetSuggest(string region, string keyWord)
    {
        // The keyword is the beginning of a delivery address, so it stays out of the log.
        Log.Debug($"OnGetSuggest region{region}");
        // With policy 1 the service puts places first to which things are delivered.
        Fetch(
            $"{AddressUrl.GetSuggest}?region={Uri.EscapeDataString(region)}&keyword={Uri.EscapeDataString(keyWord)}&{KeyParameter}&policy=1",
            text =>
                App.MessageCenter.Dispatch(
                    EventConst.UpdateAddressSuggest,
                    new JsonObject
                    {
                        ["region"] = region,
                        ["keyword"] = keyWord,
                        ["data"] = text,
                    }
                )
        );
    }

    WebRequest GetRequst(string url)
    {
        // The query holds the key and what the player has typed.
        Log.Debug("request.url " + url.Split('?')[0]);
        return WebRequest.Get(url).WithTimeOut(TimeOut);
    }

    void Fetch(string url, Action<string> answered) => GetRequst(url).Send().Then(request => answered(request.Text));
}
