using System.Globalization;

namespace Lumora.Client.Framework;

/// <summary>A segment of a segmented bar; a click reports its index.</summary>
public sealed class SScrollerBarRender : Component
{
    public Image Bg = null!;
    public Image? line;
    public Text Txt = null!;

    UiEvent<int>? changeEvent;

    /// <summary>"des" is the caption, "index" the number in decimal digits.</summary>
    public IReadOnlyDictionary<string, string> Data { get; private set; } = new Dictionary<string, string>();

    public void InitWithData(IReadOnlyDictionary<string, string> data, UiEvent<int> changeEvent)
    {
        (Data, this.changeEvent) = (data, changeEvent);
        Txt.Value = data["des"];
    }

    public void SetSelect(bool select)
    {
        Bg.Object.SetActive(select);
        line?.Object.SetActive(!select);
        Txt.Colour = OfTab(select);
    }

    public void OnClick()
    {
        if (!Bg.Object.ActiveSelf)
            changeEvent?.Invoke(int.Parse(Data["index"], CultureInfo.InvariantCulture));
    }
}
