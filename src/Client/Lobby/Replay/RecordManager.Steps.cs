using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.Lobby;

/// <summary>
/// Applies one data index to the table. With <c>isData</c> only the model and the lasting marks change, for a seek; without it the
/// step is shown as it happened.
/// </summary>
public sealed partial class RecordManager
{
    /// <summary>What a ready-hand event is about, when it shows or hides the button that tells the awaited tiles.</summary>
    const int TingButton = 10;

    /// <summary>The answer of the player who starts a vote.</summary>
    const int NewVote = 2;

    /// <summary>The vote on ending the match, as far as the replay has shown it.</summary>
    public Bean_Home_DisbandApplyInfo? disbandInfo { get; private set; }

    static RecordWindow? Player => App.WindowManager.GetWindow<RecordWindow>(WindowConst.Record);

    /// <param name="idx">The data index.</param>
    /// <param name="callback">Called instead when the index lies past the end.</param>
    /// <param name="isData">Without animation.</param>
    public void Handler(int idx, Action? callback, bool isData)
    {
        cur = idx;
        if (idx >= totalWithEnd)
        {
            callback?.Invoke();
            return;
        }
        App.MessageCenter.Dispatch(EventConst.ReplayFrameChange);
        if (idx < total)
        {
            ParserHandler(origin[idx], isData);
            return;
        }
        Close(WindowConst.DisbandVote);
        Player?.HideAllActionPanel();
        Player?.HideCardSelectPanel();
        if (idx == total && re is { BeanDeskRoundItemInfo: not null } end)
            EndRound(end, isData);
        else if (fi != null)
            AskResults(ResultConst.OpenFinalResult, fi, true);
    }

    /// <summary>After a seek past the round's end: the hands lie open, and the tile that was won on has left its place.</summary>
    public void ShowFinalTable()
    {
        if (re is not { BeanDeskRoundItemInfo: { } round } || View is not { } table)
            return;
        var end = new PbMessage { PushDeskRoundEndInfo = re };
        App.ControllerManager.GetController<GameController>(ControllerConst.Game)?.HideKaKongCard(end);
        if (
            round.EndType == (int)EndType.Ron
            && round.ResultList.FirstOrDefault(result => result.WinCardInfo != null) is { RobKongWin: false }
        )
            table.addPaoEffectToRiver(false);
        table.GetCompt()?.ShowAllHandCardForReconnet(end);
    }

    void EndRound(Push_Desk_RoundEndInfo end, bool isData)
    {
        // In live play a separate push updates the points; a recording has them in the score sheet.
        if (end.RoundItemPointInfoList.LastOrDefault(line => line.RoundNum == msg!.Rb.Rn) is { } sheet)
            foreach (var player in msg!.Rb.Pl)
                if (Model?.GetPartnerInfo(player.Uid) is { } seat)
                    seat.PointNum = player.Pt + sheet.UserPointMap.GetValueOrDefault(player.Uid);
        if (isData)
            AskResults(ResultConst.OpenRoundResult, end, true);
        else
            App.MessageCenter.Dispatch(SocketMsg.SocketDeskRoundEndInfo, new PbMessage { PushDeskRoundEndInfo = end });
    }

    public void ParserHandler(SimHnd shnd, bool isData)
    {
        if (Model is not { } model || !dwMap.TryGetValue(shnd.Up, out var uid))
            return;
        var step = new Step(model, uid, model.GetPlayerRelativeDirection(uid), isData);
        if (shnd is { Ht: TableEvent, Os: { } happened })
            ApplyEvent(step, happened);
        else if (shnd is { Ht: HandStep, Hi: { } move })
            ApplyMove(step, move);
    }

    void ApplyEvent(Step step, OShow happened)
    {
        var (main, second) = (happened.Sl.ElementAtOrDefault(0), happened.Sl.ElementAtOrDefault(1));
        var (model, uid, seat, isData) = step;
        switch ((ActionType)happened.Lt)
        {
            case ActionType.GenZhuang:
                Log.Debug("跟庄");
                if (!isData && seat != Direction.Unknown)
                    View?.PlayGameTip(seat, GameTipType.GenZhuang);
                break;
            case ActionType.ActionMap:
                var offer = new Push_Desk_ActionPickupInfo();
                foreach (var action in happened.Sl)
                    offer.ActionMap[action] = true;
                Player?.ShowActionPanel(seat, offer);
                break;
            case ActionType.Ting when seat == Direction.Front:
                Log.Debug("听牌");
                if (main == TingButton)
                    Overlay?.readyHandButton.Ting?.SetActive(second == 1);
                break;
            case ActionType.Trust:
                Log.Debug("托管");
                model.GetPartnerInfo(uid)?.IsTrust = main != 0;
                ShowAutoPlay(step, main != 0);
                break;
            case ActionType.AutoPut:
                Log.Debug("自动摸打");
                model.GetPartnerInfo(uid)?.IsAuto = main != 0;
                ShowAutoPlay(step, main != 0);
                break;
            case ActionType.Offline:
                Log.Debug("离线");
                ShowConnection(uid, online: main == 1);
                break;
            case ActionType.Reload:
                Log.Debug("重连");
                ShowConnection(uid, online: true);
                break;
            case ActionType.Diband:
                Log.Debug("解散");
                Vote(step, main);
                break;
            case ActionType.Kansel:
                Log.Debug("多杠选择");
                Player?.HideActionPanel(seat, (int)ActionType.MinKong);
                Player?.ShowKongChoice(seat, happened.Sl, atOnce: isData);
                break;
            case ActionType.UpdatePoint:
                Log.Debug("对局飘分");
                if (!isData)
                    View?.PlayTipScore(seat, second, state: -1);
                model.GetPartnerInfo(uid)?.PointNum += second;
                Overlay?.seats.ShowPartners();
                break;
            case ActionType.RedDragon:
                Log.Debug("红中");
                break;
            case ActionType.ShortCard:
                Log.Debug("定缺");
                break;
            case ActionType.RepBaoTing:
                Log.Debug("报听");
                break;
        }
    }

    static void ShowAutoPlay(Step step, bool on)
    {
        if (step.Seat == Direction.Front)
            Overlay?.autoPlay.Show(on);
        Overlay?.seatBadges.ShowAutoPlay(step.Uid);
    }

    static void ShowConnection(long uid, bool online) =>
        Overlay?.seatBadges.ShowStatus(
            new() { Uid = uid, Status = (int)(online ? PlayerStatus.PlayerStatusPlaying : PlayerStatus.PlayerStatusOffLine) },
            true
        );

    void Vote(Step step, int answer)
    {
        if (answer == NewVote)
            disbandInfo = new() { Sender = step.Uid };
        if (disbandInfo == null)
            return;
        disbandInfo.Feedback[step.Uid] = answer != 0;
        if (!step.IsData)
            App.WindowManager.Open(WindowConst.DisbandVote, disbandInfo);
    }

    /// <summary>Whose step it is, where that player sits, and whether it is applied without animation.</summary>
    readonly record struct Step(GameModel Model, long Uid, Direction Seat, bool IsData);
}
