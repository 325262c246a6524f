using System.Collections;

namespace Lumora.Client.Economy;

// The area, and the places suggested while the address is typed.
public sealed partial class CarnivalAddressWindow
{
    /// <summary>Places are suggested only while the address is short; a longer one is being written out.</summary>
    const int LongestKeyword = 6;

    public ScrollerList scroller = null!;
    public SceneObject suggestPanel = null!,
        clearAreaBtn = null!;

    /// <summary>The places that the map service has sent, by <see cref="SuggestKey"/>.</summary>
    readonly Dictionary<string, IReadOnlyList<JsonNode>> cacheSuggestData = [];
    JsonNode? curAreaJson;

    /// <summary>The window itself changes the address; nothing is to be suggested for it.</summary>
    bool ignoreAddressChange;

    string Region => curAreaJson.Text("name");
    string SuggestKey => $"{Region}_{address.Value}";

    void OnSelectArea() => AddressMgr.Instance.OpenAddressWindow();

    void OnClearArea()
    {
        curAreaJson = null;
        areaTxt.Value = "";
        AllowStreet(false);
    }

    void OnAreaChange(string area) => clearAreaBtn.SetActive(area != "");

    void OnShowAddressHint() => GameUtils.ToastTips("请先选择地区");

    void OnHideScroller() => suggestPanel.SetActive(false);

    /// <summary>The street can be typed once an area has been chosen.</summary>
    void AllowStreet(bool allowed)
    {
        addressHintArea.SetActive(!allowed);
        address.ReadOnly = !allowed;
    }

    void SelectCityEnd(object? body)
    {
        var choice = body as JsonNode;
        curAreaJson = choice.Get("areaJson");
        areaTxt.Value = choice.Text("areaTxt");
        AllowStreet(true);
        CarnivalMgr.Instance.LogClaimAction(Statistic.ClaimStep.City);
    }

    void OnTextChange()
    {
        if (ignoreAddressChange)
            return;
        if (address.Value.Length is 0 or > LongestKeyword || Region == "")
        {
            OnHideScroller(); // it would cover the next fields
            return;
        }
        if (cacheSuggestData.TryGetValue(SuggestKey, out var places))
            ShowSuggestions(places);
        else
            AddressMgr.Instance.GetSuggest(Region, address.Value);
    }

    void OnUpdateSuggest(object? body)
    {
        var request = body as JsonNode;
        var answer = Json.Parse(request.Text("data"));
        var key = $"{request.Text("region")}_{request.Text("keyword")}";
        if (AddressMgr.IsSuccess(answer) && answer.Has("data") && cacheSuggestData.TryAdd(key, answer.Items("data")) && key == SuggestKey)
            ShowSuggestions(cacheSuggestData[key]);
    }

    void ShowSuggestions(IReadOnlyList<JsonNode> places)
    {
        suggestPanel.SetActive(places.Count > 0);
        scroller.scrollRect?.ScrollToTop();
        scroller.SetData(places);
    }

    void OnSelectSuggestAddress(object? body)
    {
        ignoreAddressChange = true;
        var (area, street) = SuggestedPlace.Split(body as JsonNode);
        address.Value = street;
        if (area != "")
            areaTxt.Value = area;
        ignoreAddressChange = false;
        OnHideScroller();
        address.Focus();
        StartRoutine(MoveCaretToEnd());
    }

    IEnumerator MoveCaretToEnd()
    {
        yield return null;
        address.CaretToEnd();
    }
}
