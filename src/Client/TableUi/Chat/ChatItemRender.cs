namespace Lumora.Client.TableUi;

/// <summary>One quick phrase in the chat window.</summary>
public sealed class ChatItemRender : Component
{
    public Text lab = null!;

    public void SetText(string txt) => lab.Value = txt;
}
