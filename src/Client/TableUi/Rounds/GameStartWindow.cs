using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>Plays the match-begins animation over the table and its players, then refreshes the overlay.</summary>
public sealed class GameStartWindow : BaseWindow
{
    public Figure gameStart = null!;

    public override void InitUI()
    {
        base.InitUI();
        gameStart.OnComplete.AddListener(ShowTable);
    }

    public override void Open(object?[] data)
    {
        base.Open(data);
        if (IsFriendRoom)
            Transform.SiblingIndex = 0; // below a question or a vote on ending the match
        Overlay?.SetVisible(true);
        gameStart.Play("duijukaishi");
        App.SocketMessageHandler.LockByTime(gameStart.Length); // the dice wait for it
        App.AudioManager.PlaySound(AudioPath.GameStart);
    }

    static void ShowTable()
    {
        App.WindowManager.Close(WindowConst.GameStartWindow);
        Overlay?.SetVisible(true);
        Overlay?.UpdateUI();
    }
}
