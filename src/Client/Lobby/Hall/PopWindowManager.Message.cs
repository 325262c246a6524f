namespace Lumora.Client.Lobby;

/// <summary>The server's messages to the player, which wait until a scene can show them.</summary>
public sealed partial class PopWindowManager
{
    /// <summary>The last text that was not shown yet.</summary>
    public Push_Show_Message? pushMsg;

    /// <summary>Shows the pending server message in the lobby or at the table; both call it when they open.</summary>
    public void HandlePushMessage()
    {
        if (App.SceneController.GetCurSceneName() is not (SceneName.NewHallScene or SceneName.GameScene3D))
            return;
        if (PlayerReturn.Current.IsAsking || App.SceneController.IsChanging)
            return;
        if (pushMsg is not { ShowType: 0 } push)
            return;
        // It must neither take the place of another question nor lie below a result, where nobody would read it.
        var isAtTable = App.SceneController.GetCurSceneKey() == SceneConst.Game;
        if (
            App.WindowManager.IsShow(WindowConst.SmallPopWindow)
            || isAtTable && (UnreadResult.Instance.IsComing || PlayerReturn.LooksAtResult)
        )
        {
            InvokeLater(HandlePushMessage, BusyStep);
            return;
        }
        pushMsg = null;
        if (push.Str.Count == 0 || push.Str[0].Length == 0)
            return;
        SmallPopWindow.ShowNotice(push.Str[0], "确 定", () => UnreadResult.Report(push.Num));
    }
}
