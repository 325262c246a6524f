namespace Lumora.Client.Samples;

/// <summary>The room form, to fill in and to read.</summary>
static class CreateRoomSamples
{
    [WindowSample("CreateFriendRoomWindow")]
    static void Form()
    {
        LoadOptions();
        App.LocalStorage.SetBool(LocalStorageKey.GuideHorseDifen, true);
        GameUtils.ShowCreateRoom();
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
        LoadOptions();
        App.LocalStorage.SetBool(LocalStorageKey.GuideHorseDifen, true);
        App.LocalStorage.SetInt(LocalStorageKey.CreateRoomIndex, 2);
        GameUtils.ShowCreateRoom();
        CreateFriendRoomWindow.Shown!.scrollContent.AnchoredPosition = new(0, 690);
    }

    [WindowSample("FriendRuleWindow")]
    static void Rules()
    {
        LoadOptions();
        App.WindowManager.Open(WindowConst.FriendRule, """{"roundNum":16,"playerNum":3,"horseNum":6}""", "[]", (int)GameType.Type100);
    }

    /// <summary>What the local server would send.</summary>
    static void LoadOptions()
    {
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
