namespace Lumora.Client.TableUi;

/// <summary>A line of what a result is made of: words on the left, as many lines as they need, and what they are worth.</summary>
public sealed class ResultFanItemRender : BaseBehaviour
{
    const float Gap = 7;

    public Text keyLabel = null!,
        valueLabel = null!;

    public void SetValue(string key, string value)
    {
        keyLabel.Value = key;
        valueLabel.Value = value;
        valueLabel.Colour = Colour.Parse(value.StartsWith('-') ? "jade-700" : "cinnabar-500");
        ResetSize();
    }

    public void FormatText(float size, string color)
    {
        keyLabel.FontSize = valueLabel.FontSize = size;
        keyLabel.Colour = valueLabel.Colour = Colour.Parse(color);
        ResetSize();
    }

    public void ResetSize()
    {
        var height = keyLabel.Measure(keyLabel.Transform.Width).Y;
        keyLabel.Transform.Height = height;
        Transform.Height = height + Gap;
    }
}

/// <summary>A horse tile in a result, framed by what it did.</summary>
public sealed class DisplayCard : BaseBehaviour
{
    const float Missed = 0.45f;

    public Image tile = null!,
        imageFrame = null!;

    public void SetCardInfo(int cid, DisplayCardEnum displayType)
    {
        tile.Sprite = ShowCardItem.FaceOf(cid);
        tile.Alpha = displayType == DisplayCardEnum.HorseMiss ? Missed : 1;
        imageFrame.Object.SetActive(displayType is DisplayCardEnum.HorseHit or DisplayCardEnum.HorseLose);
        imageFrame.Sprite = displayType == DisplayCardEnum.HorseHit ? "CardFrame_01" : "CardFrame_02";
    }
}
