namespace Lumora.Client.TableUi;

/// <summary>The button that spends an exact-count card, in its usable or its used look.</summary>
public sealed class ChaTingCardUseBtn : Component
{
    public Image useImage = null!;
    public Text useText = null!;
    public Button useBtn = null!;

    public void SetButtonState(bool open)
    {
        useImage.Sprite = open ? "standard_btn_09_bg" : "standard_btn_08_bg";
        useBtn.Interactable = open;
        useText.Value = open ? "使用x1" : "已使用";
    }
}
