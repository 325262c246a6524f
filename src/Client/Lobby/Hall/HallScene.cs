using System.Collections;

namespace Lumora.Client.Lobby;

/// <summary>Builds the lobby's background and view when the scene starts.</summary>
public sealed class HallRootView : Component
{
    public Transform parent = null!;

    /// <summary>True for the new lobby, which the server enables per player; false for the older one.</summary>
    public bool isNew = true;

    protected override void OnStart()
    {
        if (isNew && PlayerInfoMgr.Instance.loginData.UseNewHall)
        {
            Templates.Instantiate("NewHallBg", parent);
            Templates.Instantiate("NewHallView", parent);
        }
        else
            Templates.Instantiate("HallView", parent);
    }
}

/// <summary>The lobby's scene. On entry it reports a failed room join, reopens the records window, or follows a copied invitation.</summary>
public sealed class HallScene : BaseScene
{
    Routine? openRecordCor;

    public override SceneConst GetSceneKey() => SceneConst.Hall;

    public override void OnEnter(object?[] data)
    {
        base.OnEnter(data);
        GameUtils.SetTempData(GameUtils.LastRoom, null);
        GameUtils.SetTempData(GameUtils.LastSeats, null);
        MahjongHttpCmd.ServerInfo(App.GlobalData.VerClient);
        openRecordCor?.Stop();
        if (!AnswerLastJoin() && (data is [_, true] || GameUtils.GetTempData(GameUtils.ShowHistory) is true))
            openRecordCor = StartRoutine(OnOpenRecord());
        HallController.Current?.FollowOnlineNums();
        GameUtils.JoinRoomByClipboard();
    }

    /// <summary>Reports the last refused join; false if there was none.</summary>
    static bool AnswerLastJoin()
    {
        var session = PlayerInfoMgr.Instance;
        switch ((SocketErrno)session.errorCode)
        {
            case SocketErrno.E_HOME_NOT_EXIST:
                OfferNewRoom("该房间不存在，快去重新创建对局吧！");
                return true;
            case SocketErrno.E_HOME_STATUS_DISBAND:
                OfferNewRoom("该房间已解散！\n是否重新创建房间？");
                return true;
            case SocketErrno.E_HOME_OUT_NUMBER:
                OfferNewRoom("该房间人数已满！\n是否重新创建房间？");
                return true;
            case SocketErrno.E_HOME_IN_GAME:
                OfferNewRoom("该房间的对局已经开始！\n是否重新创建房间？");
                return true;
            case SocketErrno.E_GROUP_NO_MEMBER_NO_JOIN:
                session.errorCode = -1;
                GameUtils.ToastTips("非亲友圈成员不可加入仅限亲友圈的房间", 2);
                return true;
            case SocketErrno.E_HOME_NO_DINGWEI:
                GameUtils.JoinRoomWithLocation();
                return true;
            default:
                return false;
        }
    }

    /// <summary>A tap on the background keeps the error code, so the dialog returns at the next entry.</summary>
    static void OfferNewRoom(string text) =>
        GameUtils.ShowSmallPop(
            PopUpType.NORMAL,
            text,
            sureCallBack: () =>
            {
                GameUtils.OFRoom(GameType.TypeNone, false);
                PlayerInfoMgr.Instance.errorCode = -1;
            },
            cancelCallBack: () => PlayerInfoMgr.Instance.errorCode = -1
        );

    IEnumerator OnOpenRecord()
    {
        yield return null;
        openRecordCor = null;
        Statistic.HistoryRecordBtnClick();
        App.WindowManager.Open(WindowConst.HistoryRecord, true);
        GameUtils.SetTempData(GameUtils.ShowHistory, false);
    }
}
