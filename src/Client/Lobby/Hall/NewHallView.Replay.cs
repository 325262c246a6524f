/*
 * Takes the pending replay return, if there is one, and after a short delay reopens the place it
 * names. isReturning is true from the moment the return is taken until that delayed step has run.
 */
namespace Lumora.Client.Lobby;

/// <summary>The return to where a replay was started.</summary>
public sealed partial class NewHallView
{
    bool isReturning;

    void CheckRecordWindow()
    {
        Log.Debug("CheckRecordWindow :: 1");
        if (App.HistoryRecordManager.TakeReplayReturn() is not { } back)
            return;
        Log.Debug("CheckRecordWindow :: 2");
        isReturning = true;
        InvokeLater(
            () =>
            {
                ReturnFromReplay(back);
                isReturning = false;
            },
            0.5f
        );
    }

    void ReturnFromReplay(ReplayReturn back)
    {
        Log.Debug($"CheckRecordWindow :: 3 {back.From}");
        switch (back.From)
        {
            // The role info gets the return itself, so the record window at the end is skipped; a
            // friend room opens its panel first and the record window after it.
            case RecordBackType.RoleInfo:
                App.RoleInfoManager.OpenRoleInfo(GameContext.Uid, RoleInfoScene.None, back);
                return;
            case RecordBackType.FriendRoom:
                OnCreateRoom();
                break;
            case RecordBackType.HistoryRecord:
                break;
            // Any other origin leads to the record window only when the return asks for details.
            default:
                if (!back.ToDetails)
                    return;
                break;
        }
        App.WindowManager.Open(WindowConst.HistoryRecord, back);
    }
}
