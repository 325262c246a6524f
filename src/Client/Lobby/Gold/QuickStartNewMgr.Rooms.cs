namespace Lumora.Client.Lobby;

/// <summary>Entry into a chosen room: a level picked by the player, or the next match after a round.</summary>
public sealed partial class QuickStartNewMgr
{
    /// <summary>Forgets any entry that was pending and enters the room that the player has chosen.</summary>
    /// <param name="origin">From where.</param>
    /// <param name="room">The room.</param>
    /// <param name="orAnother">If the room is gone, another one of its game is entered.</param>
    public void StartFrom(GoldEnterType origin, BeanHomeDetail room, bool orAnother)
    {
        reset(false);
        enterType = origin;
        EnterChosen(new CategoryInfo(room), room.serverId, orAnother);
    }

    /// <summary>Enters that room, or another of its game when it is gone.</summary>
    [CalledByPatches]
    public void NewGameQuickStartHandler(CategoryInfo info, int serverId) => EnterChosen(info, serverId, true);

    /// <summary>Enters that room, or nothing when it is gone.</summary>
    [CalledByPatches]
    public void GameQuickStartHandler(CategoryInfo info, int serverId) => EnterChosen(info, serverId, false);

    void EnterChosen(CategoryInfo info, int serverId, bool orAnother)
    {
        var type = info.subType;
        if (type == 0 || serverId == 0)
            return;
        WithRooms(info, Choose, Choose);

        void Choose()
        {
            if (Session.GetServerConfig(serverId) is { } room)
                EnterIfItFits(room, type);
            else if (orAnother)
                QuickStartWithType(CategoryInfo.CreateWithSubType(type), false);
        }
    }

    void EnterIfItFits(BeanHomeDetail room, int type)
    {
        (gameType, serverId) = (type, room.serverId);
        var money = GameUtils.GetCurrencyNumByGameType((GameType)room.category);
        if (room.maxEnterCoin != 0 && money > room.maxEnterCoin)
            OfferHigherRoom(room);
        else if (money < room.minEnterCoin)
            App.AlmsMgr.OpenBrokenWindow(-1, false, (GameType)room.category);
        else
            GoOn(room);
    }

    /// <summary>After a round the table controller continues; from the lobby the room is entered.</summary>
    void GoOn(BeanHomeDetail room)
    {
        if (GoOnAtTable())
            return;
        Session.curServerConfigInfo = room;
        Session.EnterGame(room);
    }

    bool GoOnAtTable()
    {
        if (enterType is not (GoldEnterType.NextRound or GoldEnterType.ChangeDesk))
            return false;
        App.ControllerManager.ApplyFunc(
            ControllerConst.Game,
            enterType == GoldEnterType.NextRound ? GameConst.NextRound : GameConst.ChangeDesk
        );
        return true;
    }

    /// <summary>Takes the game's highest room that the player can afford in place of the wanted one.</summary>
    public void EnterAffordable()
    {
        if (Session.GetCanPlayServerConfig() is not { } room)
            return;
        Session.curServerConfigInfo = room;
        SetNowUpgradeServer(room);
        GoOn(room);
    }

    void OfferHigherRoom(BeanHomeDetail room)
    {
        Statistic.TooRichShown();
        GameUtils.ShowSmallPop(
            PopUpType.NORMAL,
            $"您的{(GameUtils.IsBeanType(room.category) ? "金豆" : "金币")}太多，快去挑战更高级的场次吧！",
            sureCallBack: Rise,
            cancelCallBack: Stay,
            closeCallBack: Stay
        );

        void Rise()
        {
            Statistic.TooRichAnswered(goesHigher: true);
            EnterAffordable();
        }

        void Stay()
        {
            (enterType, serverId) = (GoldEnterType.None, 0);
            Statistic.TooRichAnswered(goesHigher: false);
        }
    }

    // ---- after receiving coins ----

    /// <summary>Shows coins that were bought or granted. <paramref name="num"/> is 0 when they are already noted.</summary>
    public void OnGetGoldCb(long num, RewardType rewardType, JsonNode? msg)
    {
        if (num > 0)
            GetGoldNum = num;
        if (GetGoldNum < 1)
            return;
        GameUtils.HandleNobleRewards(new(rewardType, GetGoldNum, "quick_start"), msg);
        GetGoldNum = 0;
    }

    public void OnGetGoldFailsCb() => Log.Debug($"No coins came for room {serverId} of game {gameType}.");

    /// <summary>Resumes the pending entry after a purchase.</summary>
    public void BuyGoldCallBack()
    {
        if (gameType == 0 || serverId == 0)
            return;
        switch (enterType)
        {
            case GoldEnterType.HallMainCard when Session.GetServerConfig(serverId) is { } room:
                Session.EnterGame(room);
                break;
            case GoldEnterType.NextRound or GoldEnterType.ChangeDesk:
                GoOnAtTable();
                break;
            case GoldEnterType.Hall or GoldEnterType.HallMain:
                HallQuickStartHandler(CategoryInfo.CreateWithSubType(gameType), serverId, false);
                break;
        }
        reset(false);
    }
}
