namespace Lumora.Client.Lobby;

/// <summary>A city with its province; a municipality has none.</summary>
public sealed record CityItemData(JsonNode? provinceJson, JsonNode cityJson);

/// <summary>A button of the area selection window that picks a common city in one tap.</summary>
public sealed class CityItem : Component
{
    public Text cityLabel = null!;

    CityItemData? cityData;

    public void SetData(CityItemData data) => (cityData, cityLabel.Value) = (data, data.cityJson.Text("fullname"));

    void OnClick()
    {
        Log.Debug($"cityJson OnClick {cityData?.cityJson.ToJsonString()}");
        App.MessageCenter.Dispatch(EventConst.OnQuickSelectAddressArea, cityData);
    }
}
