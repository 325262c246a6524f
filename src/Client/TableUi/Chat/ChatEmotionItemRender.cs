namespace Lumora.Client.TableUi;

/// <summary>One emotion in the chat window.</summary>
public sealed class ChatEmotionItemRender : Component
{
    public Image img = null!;

    public void SetIcon(string icon)
    {
        img.Sprite = icon;
        img.SetNativeSize();
    }
}
