namespace Lumora.Client.TableUi;

/// <summary>Text chat and emotions on the overlay. Not built yet.</summary>
public partial class GameUIView
{
    public void ShowChat(long uid, int type, int id, long targetUid, int num, int bubbleId) => NotThereYet.Tell("GameUIView.ShowChat");

    public void ShowInput(long uid, string text, int bubbleId) => NotThereYet.Tell("GameUIView.ShowInput");
}
