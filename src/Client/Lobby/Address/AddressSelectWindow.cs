/*
 * Walks the player down the area tree one level at a time: curSelectIndex is the level on offer,
 * curJsons the picks so far. A tap on a row or quick city arrives as an event, stores its area and
 * moves the level, and UpdateContent redraws the window from those two fields. When nothing is
 * left to choose, CommitCity closes the window and dispatches the result. Open comes first, since
 * it supplies the area list and resets both fields.
 */
namespace Lumora.Client.Lobby;

/// <summary>Lets the player choose province, city and district. The choice is dispatched as "OnSelectCityEnd".</summary>
public sealed class AddressSelectWindow : BaseWindow
{
    const int Province = 0,
        City = 1,
        District = 2;

    /// <summary>The buttons of the quick cities stand in rows of six, around the middle of their group.</summary>
    const int QuickColumns = 6;
    const float QuickColumnStep = 160,
        QuickRowStep = 62,
        QuickFirstRow = 16;
    const string QuickProvince = "广东省";

    static readonly string[] quickCities = "广州市 深圳市 东莞市 汕头市 惠州市 佛山市 湛江市 揭阳市 梅州市 江门市 茂名市 中山市".Split(' ');

    /// <summary>The list of provinces, and the list of cities or districts.</summary>
    public ScrollerList[] selectAreaList = null!;
    public SceneObject provinceGroup = null!,
        areaGroup = null!,
        cityGroup = null!;
    public Template cityItemPrefab = null!;

    /// <summary>For each level: the button that leads back to it, its name and its mark; then the lines between the marks.</summary>
    public SceneObject[] areaBtns = null!;
    public Text[] areaNames = null!;
    public Image[] areaDots = null!;
    public SceneObject[] areaLines = null!;
    public Text areaText = null!;

    /// <summary>
    /// Indexed by level. Going back leaves the deeper entries in place, so while the player
    /// chooses, only those below curSelectIndex count.
    /// </summary>
    readonly JsonNode?[] curJsons = new JsonNode?[3];
    readonly List<CityItem> cityItems = [];
    AreaList datas = new(null);
    int curSelectIndex;

    /// <param name="data">The "result" of the map service's area list.</param>
    public override void Open(object?[] data)
    {
        base.Open(data);
        Args(data).Require(0, out JsonNode? levels);
        (datas, curSelectIndex) = (new(levels), Province);
        Array.Clear(curJsons);
        UpdateContent();
        Listen(EventConst.OnSelectAddressArea, OnSelectArea);
        Listen(EventConst.OnQuickSelectAddressArea, OnQuickSelectAddressArea);
    }

    void UpdateContent()
    {
        var level = curSelectIndex;
        var areas = level == Province ? datas.Level(0) : datas.Children(curJsons[level - 1], level);
        if (level > Province && areas.Count <= 1)
        {
            // Nothing is left to choose.
            curSelectIndex--;
            // The level has stepped back so that the text ends with the last real pick: a city
            // whose "cidx" names one district or none gives province and city only.
            CommitCity();
            return;
        }
        UpdateCityGroups();
        provinceGroup.SetActive(level == Province);
        areaGroup.SetActive(level > Province);
        if (level > Province)
            DrawPath(level == District || AddressMgr.CheckIsSpCity(curJsons[level - 1]) ? "请选择区/县" : "请选择城市");
        // Cities and districts share the second list, so the scroll offset of the former level
        // would carry over without the reset below.
        var list = selectAreaList[Math.Min(level, 1)];
        list.scrollRect!.StopMovement();
        list.Transform.AnchoredPosition = list.Transform.AnchoredPosition with { Y = 0 };
        list.SetData(AreaBtnRenderData.Rows(areas));
        LogList(level == Province ? null : curJsons[level - 1], areas);
    }

    static void LogList(JsonNode? parent, IReadOnlyList<JsonNode> areas)
    {
        // Both ends of "cidx" are inclusive positions in the next level; without a pair, logging
        // counts from 0.
        var (start, end) = parent.Items("cidx") is [var first, var last] ? (first.AsInt(0), last.AsInt(-1)) : (0, -1);
        Log.Debug($"GetList start {start} {end}");
        foreach (var (i, area) in areas.Index())
        {
            Log.Debug($"GetList i is {start + i}");
            Log.Debug($"GetList{area.Text("fullname")}");
        }
    }

    /// <summary>Shows what was chosen so far, and the prompt in the place of the current level.</summary>
    void DrawPath(string prompt)
    {
        areaText.Value = prompt;
        for (var level = 0; level < areaBtns.Length; level++)
        {
            // At District, levels 0 and 1 show their names and level 2 the prompt. There may be
            // fewer lines than marks, hence the tolerant lookup below.
            var chosen = level < curSelectIndex;
            areaBtns[level].SetActive(level <= curSelectIndex);
            areaNames[level].Value = chosen ? curJsons[level].Text("fullname") : prompt;
            areaNames[level].Colour = chosen ? Palette.Get("ink-900") : Meaning.Highlight.OnIvory();
            areaDots[level].Sprite = level == curSelectIndex ? "pic_quan" : "pic_dian";
            areaLines.ElementAtOrDefault(level)?.SetActive(chosen);
        }
    }

    void UpdateCityGroups()
    {
        cityGroup.SetActive(curSelectIndex == Province);
        if (curSelectIndex > Province)
            return;
        var source = cityItems.Count > 0 ? "Get" : "Create";
        if (cityItems.Count == 0)
            CreateCityItems();
        Log.Debug($"AddressSelectWindow cityJsons.Count {cityItems.Count}");
        for (var i = 0; i < cityItems.Count; i++)
            Log.Debug($"AddressSelectWindow {source} item {i}");
    }

    void CreateCityItems()
    {
        var province = datas.Find(0, QuickProvince);
        // A name is sought among the provinces first, then among the cities; one that the list
        // lacks gets no button and leaves no gap.
        foreach (var city in quickCities.Select(name => datas.Find(0, name) ?? datas.Find(1, name)).OfType<JsonNode>())
        {
            var item = cityItemPrefab.Instantiate<CityItem>(cityGroup.Transform);
            item.SetData(new(province, city));
            // The count before adding is the new button's index, and its division by six is a
            // whole-number one: index 7 is column 1, row 1, so X is (1 - 2.5) * 160 = -240 and Y
            // is 16 - 62 = -46.
            item.Transform.AnchoredPosition = new(
                (cityItems.Count % QuickColumns - (QuickColumns - 1) / 2f) * QuickColumnStep,
                QuickFirstRow - cityItems.Count / QuickColumns * QuickRowStep
            );
            cityItems.Add(item);
        }
    }

    void OnSelectArea(object? body)
    {
        if (body is not JsonNode area)
            return;
        Log.Debug($"CurCity is {area.ToJsonString()}");
        // Stored before the test, because CommitCity reads the pick from here.
        curJsons[curSelectIndex] = area;
        if (curSelectIndex == District || curSelectIndex == City && AddressMgr.CheckIsSpCity(area) || !area.Has("cidx"))
        {
            CommitCity();
            return;
        }
        curSelectIndex++;
        UpdateContent();
    }

    /// <summary>
    /// Skips the levels already answered by the pick; UpdateContent commits at once if the city has
    /// no districts to offer.
    /// </summary>
    void OnQuickSelectAddressArea(object? body)
    {
        if (body is not CityItemData pick)
            return;
        if (pick.provinceJson != null)
            (curJsons[0], curJsons[1], curSelectIndex) = (pick.provinceJson, pick.cityJson, District);
        else
            (curJsons[0], curJsons[1], curSelectIndex) = (pick.cityJson, null, City); // it is on the first level itself
        UpdateContent();
    }

    void OnClickBackArea(int index)
    {
        // The picks stay, as the next tap overwrites the one at this level.
        curSelectIndex = index;
        UpdateContent();
    }

    /// <summary>The result's area is the city, also when a district was chosen: suggestions are searched by city.</summary>
    void CommitCity()
    {
        var area = AddressMgr.CheckIsSpCity(curJsons[0]) || curSelectIndex == Province ? curJsons[0] : curJsons[1];
        // The cut at the current level keeps out picks left over from before the player went back.
        var text = string.Concat(curJsons.Take(curSelectIndex + 1).Select(chosen => chosen.Text("fullname")));
        App.WindowManager.CloseWindow(this);
        // A JsonNode can have only one parent, and this one still belongs to the area list, so the
        // result takes a clone.
        App.MessageCenter.Dispatch(EventConst.OnSelectCityEnd, new JsonObject { ["areaJson"] = area?.DeepClone(), ["areaTxt"] = text });
    }
}
