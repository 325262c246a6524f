namespace Lumora.Client.Lobby;

/// <summary>
/// An address form: drop-downs for province, city, district and street, and a text field with suggested places. Only patches open it, and
/// read its fields.
/// </summary>
public sealed class FillAddressWindow : BaseWindow
{
    const int Province = 0,
        City = 1,
        District = 2,
        Street = 3;
    const string SuggestPrompt = "建议地址";

    public AddressDropDown[] dropdowns = null!;
    public AddressDropDown suggustDropdown = null!;
    public TextInput inputField = null!;

    readonly Dictionary<string, IReadOnlyList<JsonNode>> cacheSuggestData = [];
    AreaList datas = new(null);

    /// <param name="data">The "result" of the map service's area list.</param>
    public override void Open(object?[] data)
    {
        base.Open(data);
        Args(data).Require(0, out JsonNode? levels);
        datas = new(levels);
        FillLevel(Province, datas.Level(0));
        SetDefaultValue(City);
        suggustDropdown.Fill(SuggestPrompt, []);
        Listen(EventConst.UpdateAddressSubData, OnUpdateSubArea);
        Listen(EventConst.UpdateAddressSuggest, OnUpdateSuggest);
    }

    // ---- the four levels ----

    static string GetDefaultText(int level) =>
        level switch
        {
            City => "请选择市",
            District => "请选择县/区",
            Street => "请选择街道/镇",
            _ => "请选择省/直辖市",
        };

    JsonNode? GetCurOption(int level) => dropdowns[level].Current?.curJson;

    void FillLevel(int level, IReadOnlyList<JsonNode> areas)
    {
        dropdowns[level].Fill(GetDefaultText(level), areas);
        foreach (var area in areas)
            Log.Debug($"GetList{area.Text("fullname")}");
    }

    void SetDefaultValue(int startLevel)
    {
        for (var level = startLevel; level <= Street; level++)
            DisableLevel(level);
    }

    void DisableLevel(int level) => FillLevel(level, []);

    void OnSelectDrop(int index)
    {
        Log.Debug($"OnSelectDrop index {index}");
        SetDefaultValue(index + 1);
        if (index == Street || GetCurOption(index) is not { } area)
            return;
        if (index == District)
            AddressMgr.Instance.GetSubArea(area.Text("id"));
        else if (index == Province && AddressMgr.CheckIsSpCity(area))
        {
            Log.Debug("是直辖市");
            // A municipality is its own city, and its districts are listed one level higher than others.
            dropdowns[City].Fill(area.Text("fullname"), []);
            FillLevel(District, datas.Children(area, 1));
        }
        else
        {
            Log.Debug("不是直辖市");
            FillLevel(index + 1, datas.Children(area, index + 1));
        }
    }

    void OnUpdateSubArea(object? text)
    {
        var answer = Json.Parse(text);
        var streets = answer.FirstItem("result").Items();
        if (AddressMgr.IsSuccess(answer) && AreInChosenDistrict(streets))
            FillLevel(Street, streets);
    }

    /// <summary>The player may have chosen another district before the answer came. A street's id begins with its district's.</summary>
    bool AreInChosenDistrict(IReadOnlyList<JsonNode> streets) =>
        GetCurOption(District).Text("id") is { Length: > 0 } district
        && streets.All(street => street.Text("id").StartsWith(district, StringComparison.Ordinal));

    // ---- suggestions ----

    string GetCurRegion() => GetCurOption(AddressMgr.CheckIsSpCity(GetCurOption(Province)) ? Province : City).Text("name");

    string GetCurSuggestKey() => GetCurRegion() is { Length: > 0 } region ? $"{region}_{inputField.Value}" : "";

    void OnTextChange()
    {
        // Each request costs the service something, and the first signs are enough to find a place.
        if (inputField.Value.Length is >= 2 and <= 4)
            ShowTextSuggest();
    }

    void ShowTextSuggest()
    {
        var key = GetCurSuggestKey();
        if (key.Length == 0)
            return;
        // The typed part of the key is the player's address, so it stays out of the log.
        Log.Debug($"ShowTextSuggest {GetCurRegion()}_");
        if (cacheSuggestData.ContainsKey(key))
            UpdateSuggestWithKey(key);
        else
            AddressMgr.Instance.GetSuggest(GetCurRegion(), inputField.Value);
    }

    /// <summary>Every answer is cached, but shown only while its region and text are still the current ones.</summary>
    void OnUpdateSuggest(object? body)
    {
        var request = body as JsonNode;
        var answer = Json.Parse(request.Text("data"));
        var key = $"{request.Text("region")}_{request.Text("keyword")}";
        if (
            AddressMgr.IsSuccess(answer)
            && answer.Has("data")
            && cacheSuggestData.TryAdd(key, answer.Items("data"))
            && key == GetCurSuggestKey()
        )
            UpdateSuggestWithKey(key);
    }

    void UpdateSuggestWithKey(string key) => suggustDropdown.Fill(SuggestPrompt, cacheSuggestData[key], "title");

    void OnSelectSuggest()
    {
        if (suggustDropdown.Current is { } place)
            inputField.Value = place.text;
    }
}
