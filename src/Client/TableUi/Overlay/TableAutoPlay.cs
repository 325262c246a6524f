using System.Numerics;
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>Auto-play of the local player: the switch among the side buttons, and the panel that shows while the server plays.</summary>
public sealed class TableAutoPlay : OverlayElement
{
    /// <summary>The panel, with its cancel button.</summary>
    public SceneObject autoPlayNode = null!;

    /// <summary>The switch's place in the column, the switch, and its tick.</summary>
    public SceneObject AutoPlayBtn = null!,
        AutoCheckBg = null!,
        AutoCheckGou = null!;

    /// <summary>The local player has won or is broke, so there is no auto-play to switch on.</summary>
    public static bool HasFinished =>
        OwnHand?.GetScmjAb() is { hasHuPai: true } || Model?.GetPartnerInfo(GameContext.Uid) is { BrokenStatus: (int)BrokenStatus.BROKEN };

    public bool IsOn => autoPlayNode.Active;

    /// <summary>The middle of the panel's upper edge, in the world.</summary>
    public Vector3 PanelTop => autoPlayNode.Transform.ToWorld(new(0, autoPlayNode.Transform.Height / 2, 0));

    public override void Open() => AutoPlayBtn.SetActive(!IsReplay);

    public override void Reset()
    {
        autoPlayNode.SetActive(false);
        AutoCheckBg.SetActive(true);
        AutoCheckGou.SetActive(false);
    }

    public override void RoomGone()
    {
        AutoPlayBtn.SetActive(false);
        autoPlayNode.SetActive(false);
    }

    /// <summary>Shows whether the server plays, and locks the hand meanwhile.</summary>
    public void Show(bool on)
    {
        AutoCheckGou.SetActive(on);
        autoPlayNode.SetActive(on && !IsReplay); // its button would answer for the live game
        Overlay.startTips.Refresh();
        if (View is not { } table)
            return;
        table.SetCanPlayHandCard(!on);
        if (HasFinished)
            AutoCheckGou.SetActive(false);
        if (on)
            table.ActionPanel?.SuspendOffer();
        else
            table.ActionPanel?.ResumeOffer();
    }

    /// <summary>Offers the switch to whoever still plays.</summary>
    public void UpdateSwitch()
    {
        if (HasFinished)
            HideSwitch();
        else
            AutoCheckBg.SetActive(true);
    }

    public void HideSwitch()
    {
        AutoCheckBg.SetActive(false);
        AutoCheckGou.SetActive(false);
    }

    public void OnAutoCheck()
    {
        if (Model?.homeInfo is not { HomeId: not 0 } room)
            return;
        var wanted = !AutoCheckGou.ActiveSelf;
        if (wanted && Model.roundInfo is not { RoundStatus: (int)RoundStatus.Playing })
        {
            GameUtils.ToastTips("开始出牌后才能托管");
            return;
        }
        AutoCheckGou.SetActive(wanted);
        Statistic.AutoPlay(wanted);
        MahjongSocketCmd.SetAutoPlay(room.HomeId, wanted);
    }

    void OnCancelAutoPlay() => App.ControllerManager.ApplyFunc(ControllerConst.Game, GameConst.AutoPlay, false);
}
