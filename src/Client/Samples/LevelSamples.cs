/*
 * Shows the goals, stamina, results and map of the level mode. Each sample first calls Progress,
 * directly or through Open or Result, to reset the shared level and stamina data. After that it
 * registers goals or changes the current level where needed and opens its window, hall or board.
 * The order matters, because Progress sets the current level back to 13.
 */
namespace Lumora.Client.Samples;

/// <summary>The level mode.</summary>
static class LevelSamples
{
    /// <summary>
    /// Builds a new object on each read, so a sample that changes it can't affect another. Its
    /// level is 12, the one for which Progress stores a best score.
    /// </summary>
    static Bean_Desk_LevelCondition ManyGoals =>
        new()
        {
            Level = 12,
            Chi = 1,
            Peng = 3,
            Fan = 5,
            HuPoint = 16,
        };

    [WindowSample("LevelTargetWindow")]
    static void Goals() =>
        Open(
            new()
            {
                Level = 13,
                Peng = 3,
                HuPoint = 8,
            }
        );

    [WindowSample("LevelTargetWindow", "four goals and a best score")]
    static void FourGoals() => Open(ManyGoals);

    [WindowSample("GetLifeWindow")]
    static void Stamina()
    {
        Progress(power: 0);
        App.WindowManager.Open(WindowConst.GetLifeWindow);
    }

    [WindowSample("GetLifeWindow", "no video left")]
    static void NoVideoLeft()
    {
        Progress(power: 0, noVideoLeft: true);
        App.WindowManager.Open(WindowConst.GetLifeWindow);
    }

    [WindowSample("GetLifeWindow", "full")]
    static void FullStamina()
    {
        Progress(power: 5);
        App.WindowManager.Open(WindowConst.GetLifeWindow);
    }

    [WindowSample("LevelResultWindow")]
    static void Won() =>
        Result(
            new()
            {
                DoingLevel = 3,
                TotalPoint = 180,
                YakuList = { [(int)YakuType.PingHu] = 2, [(int)YakuType.HunYiShe] = 4 },
            }
        );

    [WindowSample("LevelResultWindow", "the last level, many rows")]
    static void WonAll() =>
        Result(
            new()
            {
                DoingLevel = 100,
                TotalPoint = 128_000,
                YakuList =
                {
                    [(int)YakuType.PingHu] = 2,
                    [(int)YakuType.HunYiShe] = 4,
                    [(int)YakuType.HaoHuaQiXiaoDui] = 16,
                    [(int)YakuType.QingPeng] = 32,
                    [(int)YakuType.ShiBaLuoHan] = 64,
                },
                KongResult =
                {
                    new Bean_Desk_KongWinInfo { KongType = (int)FuuroType.AnKong, Multi = 2 },
                },
            }
        );

    /// <summary>
    /// The goals ask for one chi and three peng, and the result has one and two: the first goal is
    /// met, the second falls one short. Fan and points stay at zero.
    /// </summary>
    [WindowSample("LevelResultWindow", "lost")]
    static void Lost() =>
        Result(
            new()
            {
                DoingLevel = 12,
                ConfigCondition = ManyGoals,
                LevelResult = new() { Chi = 1, Peng = 2 },
            }
        );

    [WindowSample("HallView", "level map")]
    static void Map()
    {
        Progress(power: 2);
        // Replaces the level 13 that Progress has just set. The map is then created with this
        // level and with the new hall switched off.
        App.LevelManager.SetCurLevel(11);
        PlayerInfoMgr.Instance.loginData.UseNewHall = false;
        var hall = Templates.Instantiate("HallView", SampleCanvas.Ground);
        hall.GetComponent<HallView>()!.SetShowState(HallShowState.Level);
    }

    [WindowSample("GameTargetBoard")]
    static void GoalBoard()
    {
        Progress(power: 2);
        // The goals are registered under their level before that level becomes the current one.
        App.LevelManager.levelInfo.AddCondition(ManyGoals);
        App.LevelManager.SetCurLevel(ManyGoals.Level);
        // A level has no left seat; the board stands in its place.
        SampleTable.Overlay(GameType.TypeTuiDaoHu, HomeType.GoldGame).seats.normalAvatarGroup.SetActive(false);
        // Available only after the overlay was built above.
        var goals = TableNow.View!.gameTargetBoard!;
        goals.board.SetActive(true);
        goals.UpdateCondition(new() { Chi = 1, Peng = 2 });
    }

    /// <summary>
    /// The window gets just the level number, so the goals must be in the level data before it
    /// opens.
    /// </summary>
    static void Open(Bean_Desk_LevelCondition goals)
    {
        Progress(power: 2);
        App.LevelManager.levelInfo.AddCondition(goals);
        App.WindowManager.Open(WindowConst.LevelTargetWindow, goals.Level);
    }

    /// <summary>
    /// Opens the result above a table whose avatars are hidden, as on the goal board.
    /// </summary>
    static void Result(Bean_Desk_LevelResultInfo result)
    {
        Progress(power: 2);
        SampleTable.Overlay(GameType.TypeTuiDaoHu, HomeType.GoldGame).seats.normalAvatarGroup.SetActive(false);
        App.WindowManager.Open(WindowConst.LevelResultWindow, result);
    }

    /// <summary>
    /// Resets the shared data to a known state. Power runs from 0 to 5, the maximum used here. The
    /// last update lies 50 in the past, so the cooldown of 600 is already under way. The video flag
    /// is written on each call, so a true from an earlier sample does not linger.
    /// </summary>
    static void Progress(int power, bool noVideoLeft = false)
    {
        var levels = App.LevelManager;
        levels.levelInfo.SetLevelInfo(new() { CurLevel = 13, LevelScore = { [12] = 128_000 } });
        levels.powerInfo.SetData(
            new()
            {
                Power = power,
                MaxPower = 5,
                Cd = 600,
                UpdateTime = GameUtils.GetTimestamp() / 1000 - 50,
            }
        );
        levels.powerInfo.NoVideoLeft = noVideoLeft;
    }
}
