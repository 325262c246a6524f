using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>The menu button, and beside it the plate with the game's name and the stake or the room's number.</summary>
public sealed class TableHeader : OverlayElement
{
    public SceneObject exitBtn = null!;

    /// <summary>The plate.</summary>
    public Grid placeBg = null!;

    /// <summary>The plate's second line: the stake and the connection, of which a level shows neither.</summary>
    public SceneObject stakeLine = null!;
    public Text placeTxt = null!,
        scoreTxt = null!;

    public override void FitScreen() => placeBg.Columns = IsNarrow ? 2 : 1; // in one line it ends above the far melds

    public override void Refresh()
    {
        placeTxt.Value = GameUtils.GetCategroyDes(
            Model?.homeInfo is { } room ? (GameType)room.Category : PlayerInfoMgr.Instance.GetGameType()
        );
        View?.UpdateBaseScore();
        scoreTxt.Value = View?.StakeText ?? "";
        scoreTxt.Object.SetActive(scoreTxt.Value.Length > 0);
        stakeLine.SetActive(!IsLevel);
    }

    /// <summary>The side menu lies over it, and hides it meanwhile.</summary>
    public void SetVisible(bool flag)
    {
        exitBtn.SetActive(flag);
        placeBg.Object.SetActive(flag);
    }

    void OnMenu()
    {
        Statistic.MenuOpened();
        App.ViewManager.Close(ViewConst.CardTing);
        Overlay.matchTask.ShowClose();
        App.WindowManager.Open(WindowConst.GameMenuWindow);
        Log.Debug("关闭听牌界面6");
    }
}
