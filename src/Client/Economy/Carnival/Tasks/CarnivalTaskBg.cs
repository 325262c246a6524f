namespace Lumora.Client.Economy;

/// <summary>The frame that both task windows share, with their title and button.</summary>
public sealed class CarnivalTaskBg : Component
{
    public Image imgTitle = null!;
    public SceneObject btn = null!;

    /// <param name="title">The title's picture, in Texture/Carnival.</param>
    public void InitWithInfo(string title, bool showBtn)
    {
        imgTitle.Sprite = "Texture/Carnival/" + title;
        imgTitle.SetNativeSize();
        btn.SetActive(showBtn);
    }
}
