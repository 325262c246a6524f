namespace Lumora.Client.Lobby;

/// <summary>A row of the area selection window: the initial and the name of an area.</summary>
public sealed class AreaBtnRender : BaseScrollerListRender
{
    public Text alphtbetText = null!,
        areaText = null!;

    AreaBtnRenderData Row => (AreaBtnRenderData)data!;

    public override void DataChanged()
    {
        alphtbetText.Object.SetActive(Row.alphabet.Length > 0);
        (alphtbetText.Value, areaText.Value) = (Row.alphabet, Row.showName);
    }

    void OnClick()
    {
        Log.Debug($"OnClick {Row.id} {Row.showName}");
        App.MessageCenter.Dispatch(EventConst.OnSelectAddressArea, Row.curJson);
    }
}
