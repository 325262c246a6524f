using System.Numerics;
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>Base of the windows that show the outcome of a round or a match. A tap on the background does not close them.</summary>
public abstract class BaseResultWindow : BaseWindow
{
    public override void OnCloseBkg() { }

    /// <summary>Whole seconds until a friend room starts its next round by itself, at least 0.</summary>
    protected static int SecondsToNextRound(Push_Desk_RoundEndInfo end) =>
        (int)Math.Max(0, (GameUtils.roundEndTime + end.BalanceCountdown - PlayerInfoMgr.Instance.GetServerTime()) / 1000);

    /// <summary>For a window that is closed before it has opened the round's result: the table offers the next step instead.</summary>
    protected static void ShowTableButton(Push_Desk_RoundEndInfo end)
    {
        if (IsReplay)
            return;
        if (end.IsFinal)
            Overlay?.roundEnd.ShowLeaveBtn();
        else
            Overlay?.roundEnd.ShowStartBtn(SecondsToNextRound(end));
    }

    /// <summary>The sheet rises over the table, which another window may have darkened already.</summary>
    protected void RiseIn()
    {
        const float seconds = 0.25f,
            rise = 40;
        if (Transform.Find("Group") is not { } sheet)
            return;
        var group = sheet.Object.GetComponent<CanvasGroup>() ?? sheet.Object.AddComponent<CanvasGroup>();
        var rest = sheet.LocalPosition;
        group.Alpha = 0;
        sheet.LocalPosition = rest - new Vector3(0, rise, 0);
        AddSequence(
            Stage.Tweens.Play(Tween.FadeGroup(group, 1, seconds)).Join(Tween.MoveLocalY(sheet, rest.Y, seconds).With(Eases.OutQuad))
        );
        if (maskBg is not { } veil || CheckHasOtherWindow())
            return;
        var dark = veil.Alpha;
        veil.Alpha = 0;
        AddSequence(Stage.Tweens.Play(Tween.Fade(veil, dark, seconds)));
    }

    /// <summary>Opens the result behind this window, which leaves in front of it.</summary>
    protected void HandOver(int function, Push_Desk_RoundEndInfo? end)
    {
        App.WindowManager.CloseWindow(this);
        AskResults(function, end);
        if (this.IsAlive())
            Transform.SetAsLast();
    }

    /// <summary>Moves another window, if it is open, in front of this one.</summary>
    protected static void KeepInFront(string window)
    {
        if (App.WindowManager.GetWindow<BaseWindow>(window) is { } open)
            open.Transform.SetAsLast();
    }

    protected static void OpenPlayerCard(Bean_Desk_PartnerInfo? player)
    {
        if (player is { Uid: > 0 })
            App.RoleInfoManager.OpenRoleInfo(player.Uid, RoleInfoScene.None);
    }
}
