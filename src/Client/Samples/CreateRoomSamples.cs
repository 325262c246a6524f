/*
 * Shows the form for a friend room under several games, and the window that reads the rules back.
 * The samples load the rule files through LoadOptions first, since the windows work from
 * PlayerInfoMgr's configuration. The per-game samples go through Form(GameType), which marks the
 * guides as seen, opens the form and then selects the game; Guide skips those marks.
 */
namespace Lumora.Client.Samples;

/// <summary>The room form, to fill in and to read.</summary>
static class CreateRoomSamples
{
    [WindowSample("CreateFriendRoomWindow")]
    static void Form() => Form(GameType.TypeTuiDaoHu);

    [WindowSample("CreateFriendRoomWindow", "做牌推倒胡")]
    static void BuiltHands() => Form(GameType.TypeZhuoPaiTuiDaoHu);

    [WindowSample("CreateFriendRoomWindow", "潮汕麻将")]
    static void ChaoShan() => Form(GameType.TypeChaoShan);

    [WindowSample("CreateFriendRoomWindow", "100张")]
    static void HundredTiles() => Form(GameType.Type100);

    [WindowSample("CreateFriendRoomWindow", "红中王")]
    static void RedDragons() => Form(GameType.TypeHongZhong);

    [WindowSample("CreateFriendRoomWindow", "惠州庄-补花")]
    static void Flowers() => Form(GameType.TypeHuiZhouZhuangBuHua);

    [WindowSample("CreateFriendRoomWindow", "惠州庄-鬼牌")]
    static void WildTiles() => Form(GameType.TypeHuiZhouZhuangGuiPai);

    [WindowSample("CreateFriendRoomWindow", "百搭鸡胡")]
    static void ManyWildTiles() => Form(GameType.TypeBaiDaJiHu);

    /// <summary>The form of one game, for a player who has seen all guides.</summary>
    static void Form(GameType game)
    {
        LoadOptions();
        // The marks go into local storage before the form opens, so that no guide covers it.
        App.LocalStorage.SetBool(LocalStorageKey.GuideHorseDifen, true);
        foreach (var guide in (string[])[CreateFriendRoomWindow.FengDingSeen, CreateFriendRoomWindow.FanCombSeen])
            App.LocalStorage.SetString(guide, "1");
        GameUtils.ShowCreateRoom();
        // The game can be selected only after ShowCreateRoom, because Shown is taken as present
        // here.
        CreateFriendRoomWindow.Shown!.leftGroup.SelectType(game);
    }

    [WindowSample("CreateFriendRoomWindow", "first visit")]
    static void Guide()
    {
        LoadOptions();
        GameUtils.ShowCreateRoom();
    }

    [WindowSample("CreateFriendRoomWindow", "long texts")]
    static void LongTexts()
    {
        Form(GameType.TypeChaoShan);
        // Moves the content by 690 once the game is selected, to bring lower rows of the long form
        // into view.
        CreateFriendRoomWindow.Shown!.scrollContent.AnchoredPosition = new(0, 690);
    }

    [WindowSample("FriendRuleWindow")]
    static void Rules()
    {
        LoadOptions();
        // The rules travel as JSON text, here 16 rounds, 3 players and 6 horses, and the game as
        // its number.
        App.WindowManager.Open(WindowConst.FriendRule, """{"roundNum":16,"playerNum":3,"horseNum":6}""", "[]", (int)GameType.Type100);
    }

    /// <summary>What the local server would send, which the game keeps too.</summary>
    static void LoadOptions()
    {
        // The configuration outlives a sample, so the files are read once and later calls leave at
        // this point.
        if (PlayerInfoMgr.Instance.ruleConfig != null)
            return;
        // The name must match a JSON file in the server folder of the assets; a missing file
        // throws.
        static JsonNode? Read(string name) =>
            Json.Parse(File.ReadAllText(Path.Combine(Stage.Current.Host.AssetsFolder, "server", name + ".json")));
        PlayerInfoMgr.Instance.ruleConfig = new JsonObject
        {
            ["ruleConfig"] = Read(ConfigConst.FriendRoomConfig),
            ["fanConfig"] = Read(ConfigConst.FanConfig),
        };
        PlayerInfoMgr.Instance.gameRuleConfig = Read("game_rule_config");
    }
}
