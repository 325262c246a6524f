namespace Lumora.Client.Lobby;

/// <summary>A list row with one suggested place. Its template is "address/suggestion-row".</summary>
public sealed class SuggestAddressRender : BaseScrollerListRender
{
    /// <summary>In half-width signs; a Chinese one counts twice.</summary>
    const int LongestAddress = 56;

    public Text titleTxt = null!,
        adrressTxt = null!;

    public override void DataChanged()
    {
        var place = data as JsonNode;
        titleTxt.Value = place.Text("title");
        adrressTxt.Value = App.StringUtils.NameReplace(place.Text("address"), LongestAddress);
    }

    void OnClick() => App.MessageCenter.Dispatch(EventConst.OnSelectSuggestAddress, data);
}
