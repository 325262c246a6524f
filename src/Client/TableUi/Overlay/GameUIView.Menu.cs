using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>The menu button, the clean-up between rounds, and the open-hand frames.</summary>
public partial class GameUIView
{
    public SceneObject? exitBtn;

    void OnMenu()
    {
        Statistic.GameMenuClick("0");
        App.ViewManager.Close(ViewConst.CardTing);
        matchTask.ShowClose();
        App.WindowManager.Open(WindowConst.GameMenuWindow);
        Log.Debug("关闭听牌界面6");
    }

    /// <summary>The side menu lies over the menu button and the room's plate.</summary>
    public void SetExitBtnVisible(bool flag)
    {
        exitBtn?.SetActive(flag);
        placeBg.Object.SetActive(flag);
    }

    // ---- between two rounds ----

    /// <summary>The local player is ready for the next one.</summary>
    public void OkToclear()
    {
        roundEnd.HideStartBtn();
        roundEnd.HideLeaveBtn();
        autoPlay.autoPlayNode.SetActive(false);
        dealer.Reset();
        seats.HideWins();
        wildTiles.Reset();
        laidAside.Reset();
        passedWins.Forget();
        RemoveLight();
    }

    // ---- open hands ----

    /// <summary>The local player's hand lies open.</summary>
    public SceneObject MingPaiIcon = null!;

    public void UpdateAvatarFrame(IReadOnlyList<Direction> dicList)
    {
        foreach (var direction in GetDirectionArray())
            if (dicList.Contains(direction))
                GetIconByDirection(direction)?.openHand.ShowFrame();
            else
                GetIconByDirection(direction)?.openHand.HideFrame();
    }

    public void HideAllAvatarFrame() => UpdateAvatarFrame([]);

    public void UpdateAvatarFrameEffect() { }

    public void ShowAvatarBrokeEff(Direction direction) => GetIconByDirection(direction)?.openHand.ShowAvatarBrokeEff();
}
