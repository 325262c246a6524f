namespace Lumora.Client.Economy;

/// <summary>The frame of both task windows, with their title and button.</summary>
public sealed class CarnivalTaskBg : Component
{
    public Image imgTitle = null!;
    public SceneObject btn = null!;

    public void InitWithInfo(string title, bool showBtn)
    {
        CarnivalUtils.ShowSprite(imgTitle, "Texture/Carnival/" + title);
        btn.SetActive(showBtn);
    }
}
