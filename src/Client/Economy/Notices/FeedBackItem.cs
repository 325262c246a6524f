/*
 * Keeps the ticked state only in the active flag of SelectImg, so SetIsSelect has to switch both
 * pictures and the text colour together.
 */
namespace Lumora.Client.Economy;

/// <summary>A ready-made remark of the feedback window, which a click ticks or unticks.</summary>
public sealed class FeedBackItem : BaseBehaviour
{
    public SceneObject UnSelectImg = null!,
        SelectImg = null!;
    public Text ContentLabel = null!;

    string key = "";

    public void SetData(int key, string text)
    {
        this.key = $"{key}";
        ContentLabel.Value = text;
        // Clears the tick, so that an item filled again does not keep its earlier choice.
        SetIsSelect(false);
    }

    public string GetKey() => key;

    public bool GetIsSelect() => SelectImg.ActiveSelf;

    public void SetIsSelect(bool selected)
    {
        SelectImg.SetActive(selected);
        UnSelectImg.SetActive(!selected);
        ContentLabel.Colour = OfOption(selected);
    }

    void OnClick() => SetIsSelect(!GetIsSelect());
}
