using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>Plays the match-begins animation, then shows the overlay.</summary>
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
