/*
 * Displays a board passed as a PopUpStruct, whose type decides the title and what closing does.
 * The static Show is the way in for server notices: it stores the board through GameUtils, reads
 * it back from PlayerInfoMgr and opens the window only if that board is not yet marked as opened.
 */
namespace Lumora.Client.Login;

/// <summary>Shows a server notice, or a maintenance notice whose closing quits the game.</summary>
public sealed class SvrBoardWindow : BaseWindow
{
    public Text labelTitle = null!,
        labelContent = null!,
        labelStamp = null!;
    PopUpStruct? data;

    /// <summary>
    /// Counts as a plain notice until Open has stored a board.
    /// </summary>
    public int Type => data?.type ?? PopUpStruct.Notice;

    public override void Open(object?[] data)
    {
        base.Open(data);
        if (!Args(data).Require(0, out PopUpStruct? board))
            return;
        // Must be stored before the title is set, because Type reads this field.
        this.data = board;
        board.text = NoticeText.Lines(board.text);
        // After the "&" come signature and date.
        var parts = board.text.Split('&');
        labelTitle.Value = Type == PopUpStruct.Maintenance ? "停服维护" : "公告";
        labelContent.Value = parts[0];
        // "Hello&Team" shows "Hello" with the stamp "Team"; a text without "&" leaves the stamp
        // empty.
        labelStamp.Value = parts.Length > 1 ? parts[1] : "";
    }

    /// <summary>Shows a board whose text is new to this player; false when there is none.</summary>
    public static bool Show(JsonNode? board)
    {
        // Only a JSON true counts as open; a number or a text does not.
        if (board == null || !board.Get("open").Is(JsonValueKind.True))
            return false;
        Log.Debug($"接收到服务器需要显示的公告消息：{board.Text("content")}");
        GameUtils.SetServerBoard(board);
        Log.Trace($"serverBoard.opened = {PlayerInfoMgr.Instance.serverBoard?.opened}");
        if (PlayerInfoMgr.Instance.serverBoard is not { opened: false } shown)
            return false;
        // Marked before the window opens, so the same stored board is not shown twice.
        shown.opened = true;
        App.WindowManager.Open(
            WindowConst.SvrBoardWindow,
            new PopUpStruct { type = PopUpStruct.Notice, text = shown.data.Text("content") }
        );
        return true;
    }

    /// <summary>
    /// Deliberately empty, so that a tap on the background does not close the board.
    /// </summary>
    public override void OnCloseBkg() { }

    protected internal override bool PressClose() => Type != PopUpStruct.Maintenance && base.PressClose();

    void OnClose()
    {
        if (Type == PopUpStruct.Maintenance)
            Stage.Host.System.Quit();
        else
            App.WindowManager.CloseWindow(this);
    }
}
