using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.Table;

/// <summary>Applies the server's full table state after a reconnect: fills the model, then opens or rebuilds the table.</summary>
public static class TableReload
{
    public static void Take(PbMessage message)
    {
        if (message.ResHomeReload is not { } answer || Model is not { } model)
            return;
        using var sampler = PerformanceUtils.StartSampler("OnHomeReload");
        Log.Debug($"断线重连消息：{LogText.Of(message)}");
        CaiShenJiangLinMgr.Instance.IsChangingScene = false;
        if (App.ControllerManager.GetControllerModel<HallModel>(ControllerConst.Hall) is { } hall)
            hall.home_reload = answer;
        App.LevelManager.HomeReload(answer);
        App.AlmsMgr.PrepareReliefInfo();
        GameUtils.showFrontHandGhost = true;
        if (message.ResMoreItems is { } bag)
            App.BagManager.SetBagItems(bag.Items);
        App.MessageCenter.Dispatch(EventConst.UpdateOpenJiPaiQi, answer.OpenJiPaiQi);

        if (answer.HomeInfo != null)
            model.homeInfo = answer.HomeInfo;
        if (model.homeInfo is not { } room)
        {
            Log.Warn("A table's state came without its room.");
            App.SceneController.EnterHall();
            return;
        }
        if (answer.HomeInfo == null && answer.IsQuickMode)
            room.Status = (int)HomeStatus.Doing;
        var missed = MissedRounds(model, answer);
        if (answer.RoundEndInfo == null && UnreadResult.Instance.IsComing)
            UnreadResult.Instance.Skip();
        model.Fill(answer);
        model.reload = message;
        GameContext.homeid = room.HomeId;
        Log.Debug($"guohu:  guoHuCountMap = {answer.GuoHuCountMap}");
        TakeRules(room);
        if (room.Status == (int)HomeStatus.Doing) // a search that is given up is no game
            model.RememberGame((GameType)room.Category);
        Show(room, answer);
        ShowMingPai(model, answer);
        GameController.PlayOwnBlessing(answer.TmpEmotionInfo);
        if (missed.Length > 0)
            GameUtils.ToastTips(missed, 5);
    }

    /// <summary>What to tell of rounds whose results have come and gone: a friend match goes on while the player's connection is dead.</summary>
    static string MissedRounds(GameModel model, Res_Home_Reload answer)
    {
        if (answer.RoundInfo is not { } now || now.BattleId != model.roundInfo?.BattleId)
            return "";
        var isShown = answer.RoundEndInfo != null; // the last one's
        var missed = answer.RoundItemPointInfoList.SkipLast(isShown ? 1 : 0).Skip(model.duijuInfo?.Count ?? 0).ToList();
        return missed.Count == 0 ? "" : "离线时" + TellEnd(missed);
    }

    /// <summary>What to tell of rounds in place of their results.</summary>
    internal static string TellEnd(IReadOnlyList<Bean_Desk_RoundItemPointInfo> rounds)
    {
        var points = rounds.Sum(round => round.UserPointMap.GetValueOrDefault(GameContext.Uid));
        return $"第{string.Join("、", rounds.Select(round => round.RoundNum))}局已结束，您的得分：{points:+0;-0;0}";
    }

    /// <summary>Stores the room's rules; the coin rules of some games are added to that record when they arrive.</summary>
    static void TakeRules(Bean_Home_HomeInfo room)
    {
        if (FriendRoomController.CreateServerConfig(room) is not { } rules)
            return;
        Log.Debug($"reload before  homeconfig.serverId {rules.serverId} {rules.serverIdApp}");
        if (GameUtils.IsCrazyMjType(rules.category) || rules.category == (int)GameType.TYPE_GUOHU100)
            ConfigCenter.Instance.GetGoldRuleConfigByCategory(
                ConfigConst.gold_rule_config,
                rules.category,
                all => rules.goldRule = all.goldRuleList?.FindLast(rule => rule.serverId == rules.serverId) ?? rules.goldRule
            );
        Log.Debug($"reload after  homeconfig.serverId {rules.serverId} {rules.serverIdApp}");
    }

    /// <summary>Loads the table scene, rebuilds it in place, or joins a friend room that is still waiting.</summary>
    static void Show(Bean_Home_HomeInfo room, Res_Home_Reload answer)
    {
        var session = PlayerInfoMgr.Instance;
        var scenes = App.SceneController;
        var waiting = room.HomeType == (int)HomeType.FriendGame && room.Status == (int)HomeStatus.Uninit;
        if (App.ControllerManager.GetController<GameController>(ControllerConst.Game) is { leaveByChangeSkin: true })
        {
            if (waiting)
                Join(room);
            session.isReloadStatus = true;
            session.EnterGameReally();
        }
        else if (scenes.GetCurScene() is GameScene table && scenes.GetCurSceneName() == SceneController.GetSceneName(SceneConst.Game))
        {
            session.isReloadStatus = true;
            session.SetGameType((GameType)room.Category, false);
            table.ReLoad();
            if (answer.IsQuickMode)
                App.MessageCenter.Dispatch(EventConst.QuickModeStart);
        }
        else
        {
            // The current table is about to be replaced; its result must not offer a bonus meanwhile.
            if (scenes.GetCurSceneKey() == SceneConst.Game)
                CaiShenJiangLinMgr.Instance.IsChangingScene = true;
            if (waiting)
                Join(room);
            else
            {
                session.isReloadStatus = true;
                session.EnterGameReally();
            }
        }
        if (waiting)
            Overlay?.wallCount.Hide();
    }

    static void Join(Bean_Home_HomeInfo room) =>
        App.ControllerManager.GetController<FriendRoomController>(ControllerConst.FriendRoom)?.JoinFriendRoomWithHomeInfo(room);

    /// <summary>Restores the open hands.</summary>
    static void ShowMingPai(GameModel model, Res_Home_Reload answer)
    {
        var hands = model.MingPaiHandCardMaps = [];
        if (answer.MingPaiCountMap.Count == 0)
            return;
        // The number multiplies what the player wins: 1 for a hand that is closed.
        foreach (var uid in answer.MingPaiCountMap.Where(player => player.Value > 1).Select(player => player.Key))
        {
            if (!answer.HandCardInfo.TryGetValue(uid, out var hand))
                continue;
            var seat = model.GetPlayerRelativeDirection(uid);
            if (seat == Direction.Front)
                TellOwnHand(isOpen: true);
            if (!model.MingPaiDirList.Contains(seat))
                model.MingPaiDirList.Add(seat);
            hands[seat] = hand.HandCardMap;
            if (View is not { } table)
                continue;
            Log.Debug($"明牌方位：{seat}");
            if (seat == Direction.Front)
                continue;
            Log.Debug($"断线重连-明牌时手牌信息：{hand.HandCardMap}");
            table.handCardViewMap.GetValueOrDefault(seat)?.ShowMingPai(hand.HandCardMap);
        }
        Overlay?.openHands.Show(model.MingPaiDirList);
    }
}
