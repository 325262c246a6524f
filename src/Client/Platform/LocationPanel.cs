/*
 * Asks the player for a position and passes the result to one callback. Show opens the dialog and
 * requests the area list, which OnAreas puts into the province list when it arrives. A picked
 * province or city only writes its centre into the two text fields, and OnAllow reads the position
 * from those, so typed and picked values take the same path. Agreeing and refusing both finish in
 * End.
 */
using System.Globalization;

namespace Lumora.Client.Platform;

/// <summary>The desktop host's location dialog: the player agrees and types a position or picks a city, or refuses.</summary>
public sealed class LocationPanel : BaseBehaviour
{
    public TextInput latitudeInput = null!,
        longitudeInput = null!;
    public AddressDropDown provinceList = null!,
        cityList = null!;
    public Text hint = null!;

    AreaList areas = new(null);
    Action<LocationFix?>? answered;

    /// <summary>Shows the dialog above everything else; it survives scene changes.</summary>
    /// <param name="known">Fills the fields; they are empty without it.</param>
    /// <param name="answered">Hears once of the position, or of null for a refusal.</param>
    public static void Show(LocationFix? known, Action<LocationFix?> answered)
    {
        var panel = Templates.Instantiate<LocationPanel>("host/LocationPanel");
        panel.Object.KeepOnLoad();
        panel.answered = answered;
        App.MainController.BackKeyHandler = panel.OnRefuse;
        if (known is { } fix)
            panel.SetPosition(fix.Latitude, fix.Longitude);
        // Emptied before the request, since an answer that came at once would otherwise be
        // overwritten.
        panel.provinceList.Fill("省份", []);
        panel.cityList.Fill("城市", []);
        AddressMgr.Instance.GetList(panel.OnAreas);
    }

    void OnAreas(JsonNode? levels)
    {
        // The player may have answered, and so destroyed the dialog, before the list arrives.
        if (!this.IsAlive())
            return;
        areas = new(levels);
        // Leaves out provinces from which no position could be reached.
        var provinces = areas.Level(0).Where(province => province.Has("location") || CitiesOf(province).Any());
        provinceList.Fill(levels == null ? "列表获取失败" : "省份", provinces);
    }

    IEnumerable<JsonNode> CitiesOf(JsonNode? province) =>
        AddressMgr.CheckIsSpCity(province) ? [] : areas.Children(province, 1).Where(city => city.Has("location"));

    void OnProvince()
    {
        var province = provinceList.Current;
        var cities = CitiesOf(province?.curJson).ToList();
        // A province without cities is a city itself.
        var ownCity = cities.Count == 0 ? province : null;
        cityList.Fill(ownCity == null ? "城市" : ownCity.text, cities);
        MoveTo(ownCity);
    }

    void OnCity() => MoveTo(cityList.Current);

    void MoveTo(AddressOptionData? area)
    {
        // Without a centre, the fields keep what they hold.
        if (area?.curJson.Object("location") is not { } place)
            return;
        SetPosition((float)place.Double("lat"), (float)place.Double("lng"));
        (hint.Value, hint.Colour) = ("已填入城市中心，选择同一城市的玩家会显示为距离过近", Palette.Get("ink-600"));
    }

    /// <summary>
    /// The invariant culture keeps the decimal point: with a decimal comma, 31.5 and 121.4 would be
    /// joined in OnAllow as "31,5,121,4".
    /// </summary>
    void SetPosition(float latitude, float longitude) =>
        (latitudeInput.Value, longitudeInput.Value) = (
            latitude.ToString(CultureInfo.InvariantCulture),
            longitude.ToString(CultureInfo.InvariantCulture)
        );

    void OnAllow()
    {
        if (LocationFix.Parse($"{latitudeInput.Value},{longitudeInput.Value}") is { } fix)
            End(fix);
        else
            (hint.Value, hint.Colour) = ("请选择城市，或填写纬度（-90 至 90）和经度（-180 至 180）", Palette.Get("cinnabar-700"));
    }

    void OnRefuse() => End(null);

    void End(LocationFix? fix)
    {
        var tell = answered;
        // Cleared before the call, so a second End tells nobody. The callback runs last and can
        // set its own back key handler without losing it here.
        answered = null;
        App.MainController.BackKeyHandler = null;
        Object.Destroy();
        tell?.Invoke(fix);
    }
}
