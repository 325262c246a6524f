using System.Collections;

namespace Lumora.Client.Lobby;

/// <summary>Builds the lobby as its scene starts: the scenery first, and what one presses before it.</summary>
public sealed class HallRootView : Component
{
    public Transform parent = null!;

    /// <summary>The present lobby, for players whom the server has moved to it; else the older one.</summary>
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

/// <summary>The lobby's scene. Entering it answers a room that could not be joined, and leads back to the records where the player came from.</summary>
public sealed class HallScene : BaseScene
{
    Routine? openRecordCor;

    public override SceneConst GetSceneKey() => SceneConst.Hall;

    public override void OnEnter(object?[] data)
    {
        base.OnEnter(data);
        GameUtils.SetTempData("homeInfo", null);
        GameUtils.SetTempData("partentList", null);
        GameUtils.GetServerInfo();
        openRecordCor?.Stop();
        if (!AnswerLastJoin() && (data is [_, true] || GameUtils.GetTempData("showHistory") is true))
            openRecordCor = StartRoutine(OnOpenRecord());
        App.ConnManager.SendSyncPlayerCnt();
    }

    /// <summary>Whether the server had refused a room.</summary>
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
            case SocketErrno.E_GROUP_NO_MEMBER_NO_JOIN:
                session.errorCode = -1;
                GameUtils.ToastTips("非亲友圈成员不可加入仅限亲友圈的房间", 2);
                return true;
            case SocketErrno.E_HOME_NO_DINGWEI:
                // Asked once: kept, it would join the same room at every later visit.
                session.errorCode = -1;
                GameUtils.JoinRoomWithLocation();
                return true;
            default:
                return false;
        }
    }

    /// <summary>A tap beside the question leaves it open: it comes again with the next visit.</summary>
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
        GameUtils.SetTempData("showHistory", false);
    }
}
