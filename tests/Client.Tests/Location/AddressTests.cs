/*
 * Tests the two ways to enter an address: the picker, which goes down from province to district,
 * and the form with its four dependent lists and its suggestions. Both get their areas through
 * AddressMgr from the map service of the local server. Web.Answer replaces the service's replies
 * where a test needs bad ones, and null brings the real replies back. The picker's result arrives
 * as a message, which the constructor's listener stores in chosen.
 */
namespace Lumora.Client.Tests.Location;

/// <summary>The area picker and the address form, against the local server's map service.</summary>
public sealed class AddressTests : IDisposable
{
    const string ListPath = "ws/district/v1/list";

    readonly OnlineGame game = new();
    JsonNode? chosen;

    public AddressTests()
    {
        GameStart.BeginEmpty();
        AddressMgr.Instance.InitWithKey("KEY");
        App.MessageCenter.AddListener(EventConst.OnSelectCityEnd, result => chosen = (JsonNode?)result);
    }

    public void Dispose() => game.Dispose();

    void OpenPicker()
    {
        AddressMgr.Instance.OpenAddressWindow();
        game.Play("wait AddressSelectWindow 1\nadvance 0.3");
    }

    /// <summary>Scrolls until the row is in the middle of its list, or the list ends, and clicks it.</summary>
    void Pick(string name)
    {
        // The limit of 30 drags ends the loop when the row never appears; the click that follows
        // then has to deal with it.
        for (var drags = 0; drags < 30 && !IsInView(name); drags++)
            game.Play("press 640,600\nmove 0,-150\nadvance 0.3\nrelease\nadvance 0.3");
        game.Click(name);
        game.Advance(0.3f);
    }

    /// <summary>
    /// Only the lower edge is checked, because Pick scrolls in one direction, towards the later
    /// rows. A row that does not exist counts as not in view.
    /// </summary>
    bool IsInView(string name) => game.Find(name) is { } row && row.Transform.Position.Y > -285;

    /// <summary>
    /// The paths differ in depth: a municipality goes straight to its districts, and 仙桃市 has none
    /// below it. The id is that of the city, not of the district: 嵊泗县 gives 330900, the number of
    /// 舟山市.
    /// </summary>
    [Theory]
    [InlineData("浙江省 舟山市 嵊泗县", "330900")]
    [InlineData("重庆市 酉阳土家族苗族自治县", "500000")]
    [InlineData("湖北省 仙桃市", "429004")]
    public void The_picker_reaches_a_district(string path, string cityId)
    {
        OpenPicker();
        foreach (var name in path.Split(' '))
            Pick(name);
        Assert.Equal((path.Replace(" ", ""), cityId), (chosen.Text("areaTxt"), chosen.Get("areaJson").Text("id")));
        Assert.False(App.WindowManager.IsShow(WindowConst.AddressSelectWindow));
    }

    [Fact]
    public void A_quick_city_lists_its_districts_and_the_path_leads_back()
    {
        OpenPicker();
        game.Play(
            "click 深圳市\nwait 宝安区 0\nclick areaBtns[1]\nexpect areaNames[1] 请选择城市\nclick 潮州市\nadvance 0.3\nclick 潮安区"
        );
        Assert.Equal("广东省潮州市潮安区", chosen.Text("areaTxt"));
    }

    /// <summary>
    /// The three answers are an error status, a level that is a number instead of a list, and an
    /// array where an object is expected. Opening the picker afterwards shows that the failed list
    /// was not kept.
    /// </summary>
    [Theory]
    [InlineData("""{"status":311}""")]
    [InlineData("""{"status":0,"result":[7]}""")]
    [InlineData("[]")]
    public void A_list_that_is_none_opens_nothing_and_is_asked_for_again(string answer)
    {
        game.Stage.Single<Web>().Answer = _ => WebAnswer.Of(answer);
        AddressMgr.Instance.OpenAddressWindow();
        game.Play("wait 地区列表获取失败，请稍后重试 1\ngone AddressSelectWindow 0");
        game.Stage.Single<Web>().Answer = null;
        OpenPicker();
    }

    FillAddressWindow OpenForm()
    {
        AddressMgr.Instance.GetList(levels => App.WindowManager.Open(WindowConst.FillAddressWindow, levels));
        game.Play("wait FillAddressWindow 1\nadvance 0.3");
        return App.WindowManager.GetWindow<FillAddressWindow>(WindowConst.FillAddressWindow)!;
    }

    void Choose(DropDown list, string option)
    {
        // Without this check a missing option would give the index -1 and the test would go on
        // with no choice made.
        Assert.Contains(option, list.Options);
        list.Selected = list.Options.ToList().IndexOf(option);
        game.Advance(0.2f);
    }

    [Fact]
    public void The_form_fills_from_the_top_and_asks_once_for_each_suggestion()
    {
        var form = OpenForm();
        foreach (var (list, option) in form.dropdowns.Zip(["广东省", "广州市", "荔湾区", "沙面街道"]))
            Choose(list, option);
        // A new province resets what lies below it. Beijing has a single entry at city level,
        // which is taken by itself, so a district can be chosen next.
        Choose(form.dropdowns[0], "北京市");
        Assert.Equal(["北京市"], form.dropdowns[1].Options);
        Assert.Equal(["请选择街道/镇"], form.dropdowns[3].Options);
        Choose(form.dropdowns[2], "东城区");

        // Five texts lead to only two requests, one of them for a&b, so the repeated 景山 is not
        // asked for again. The & must be escaped, or it would end the keyword parameter.
        foreach (var text in (string[])["景", "景山", "a&b", "景山", "景山街道办"])
        {
            form.inputField.Value = text;
            game.Advance(0.2f);
        }
        Assert.Equal(2, game.Road.Asked.Count(asked => asked.What.Contains("suggestion")));
        Assert.Contains(game.Road.Asked, asked => asked.What.Contains("keyword=a%26b&"));
        Choose(form.suggustDropdown, "景山街道");
        Assert.Equal("景山街道", form.inputField.Value);
    }

    [Fact]
    public void Streets_that_come_late_are_not_offered_in_another_district()
    {
        var form = OpenForm();
        foreach (var (list, option) in form.dropdowns.Zip(["广东省", "广州市"]))
            Choose(list, option);
        var districts = form.dropdowns[2];
        // Set directly and not through Choose, so that no time passes and the request for the
        // streets is still on its way when the province changes. The answer that then comes in
        // belongs to a district no longer chosen.
        districts.Selected = districts.Options.ToList().IndexOf("荔湾区");
        Choose(form.dropdowns[0], "北京市");
        Assert.Equal(["请选择街道/镇"], form.dropdowns[3].Options);
    }

    [Fact]
    public void The_form_stays_usable_when_the_service_talks_nonsense()
    {
        game.Stage.Single<Web>().Answer = request =>
            WebAnswer.Of(
                request.Url.Contains(ListPath)
                    ? """{"status":0,"result":[[{"id":"110000","name":"京","fullname":"京","cidx":[5,900]}],[]]}"""
                    : "<html>"
            );
        var form = OpenForm();
        Choose(form.dropdowns[0], "京");
        game.Play("type inputField 景山\nadvance 1");
        Assert.Equal(["建议地址"], form.suggustDropdown.Options);
        Assert.Equal("景山", form.inputField.Value);
    }
}
