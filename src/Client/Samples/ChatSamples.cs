/*
 * Shows chat at the table and the players' cards and profiles. The chat samples start from Table,
 * which lays the overlay whose chat and voice parts they drive. The profile samples start from
 * Figures, which seats and names the own player and returns a made-up server answer. That answer
 * reaches a window in two ways: stored before it opens, or dispatched afterwards.
 */
using static Lumora.Client.Samples.SampleTable;

namespace Lumora.Client.Samples;

/// <summary>Chat at the table and the players' cards.</summary>
static class ChatSamples
{
    static GameUIView Table() => Overlay(GameType.TypeTuiDaoHu, HomeType.GoldGame);

    [WindowSample("ChatWindow", "phrases")]
    static void Phrases() => OpenChat(ChatWindow.PhraseTab);

    [WindowSample("ChatWindow", "emotions")]
    static void Emotions() => OpenChat(ChatWindow.EmotionTab);

    static void OpenChat(int tab)
    {
        Table();
        // The table must exist by now, since its model is taken as present. The tab is stored
        // there before the window opens, and the window itself opens from the callback, once the
        // chat configuration is at hand.
        TableNow.Model!.chatType = tab;
        ChatMgr.Instance.OnGetConfig(_ => App.WindowManager.Open(WindowConst.ChatWindow));
    }

    [WindowSample("GameUIView", "everybody talks", At = 1)]
    static void Talk()
    {
        // Fills all four places at once: text for the own player, a voice message on the right,
        // and emotions for the players Own + 2 and Own + 3.
        var overlay = Table();
        overlay.chat.ShowInput(Own, "<color=#FF0000>这把</color>我要自摸清一色，你们都别想跑，一个都别想跑", 0);
        overlay.voice.ShowVoiceChat(Direction.Right, "3s 正在说话", 3, 0);
        overlay.chat.ShowChat(Own + 2, (int)ChatType.ChatTypeEmotion, 224, -1, -1, 0);
        overlay.chat.ShowChat(Own + 3, (int)ChatType.ChatTypeEmotion, 203, -1, -1, 0);
    }

    [WindowSample("GameUIView", "bubble skins")]
    static void Skins()
    {
        var overlay = Table();
        // Zip pairs seats and skin ids by position and stops at the shorter list, so a new id
        // shows up only if there is a seat for it.
        foreach (var (seat, id) in GameUtils.GetDirectionArray().Zip([400001, 400002, 400003, 400000]))
        {
            // The empty bubble comes first because the next line takes the seat's entry in
            // chatBubble as present.
            overlay.chat.ShowChatBubble(seat, "", 0, 0, false);
            overlay.chat.chatBubble[(int)seat]!.ShowTxt(seat, new(new JsonObject { ["id"] = id }), "大家好，很高兴见到各位", 0, false);
        }
        overlay.chat.FitScreen();
    }

    [WindowSample("ChatInterEmoWindow", "another player of the own room")]
    static void Card()
    {
        FillRoom(Own, 4);
        App.WindowManager.Open(WindowConst.ChatInterEmoWindow, Own + 1, Direction.Right);
    }

    [WindowSample("NewRoleInfoWindow", "the own profile")]
    static void OwnProfile() => OpenProfile(Own);

    [WindowSample("NewRoleInfoWindow", "a long name")]
    static void OtherProfile() => OpenProfile(Own + 1);

    [WindowSample("RoleInfoWindow", "the own card")]
    static void OlderCard()
    {
        // Figures also logs in, so it runs before the window opens; its answer is dispatched
        // afterwards, when the window can receive it.
        var score = Figures(Own);
        App.WindowManager.Open(WindowConst.OlderRoleInfoWindow, Own, 1, true);
        App.MessageCenter.Dispatch(HttpMsg.SCOREINFO, score);
    }

    static void OpenProfile(long uid)
    {
        // Here the answer is parsed and stored before the window opens, together with the uid it
        // belongs to, so nothing has to be dispatched.
        PlayerInfoMgr.Instance.ScoreData = HttpManager.ConvertResData<ScoreInfoResult>(Figures(uid))!.data;
        App.RoleInfoManager.CurScoreUid = uid;
        App.WindowManager.Open(WindowConst.RoleInfoWindow, uid);
    }

    /// <summary>Logs in, and returns the server's answer about a seasoned player.</summary>
    static string Figures(long uid)
    {
        SitDown(GameType.TypeTuiDaoHu, HomeType.None);
        var me = PlayerInfoMgr.Instance.loginData.userInfo;
        (me.nickname, me.avatarUrl) = ("荔湾阿梅", SamplePictures.Face());
        // In cardList the backslashes are kept by the raw string, so the JSON holds a second JSON
        // as text. The spaces between the last braces are needed: with two dollar signs, a pair of
        // closing braces would not compile as plain text. 4890 wins in 12860 rounds make about 38
        // percent.
        return $$"""
            {"code":0,"data":{"userInfo":{"uid":{{uid}},"nickname":"荔湾阿梅不打烊的茶楼","avtarUrl":"{{me.avatarUrl}}","sex":2},"bigWinInfo":"65536,0,清一色碰碰胡",
             "scoreInfo":[{"uid":{{uid}},"deskType":1,"category":{{me.GetGoldTypes()[0]}},"roundCount":12860,"winCount":4890,
              "maxFan":256,"fanId":9,"winCard":15,"ghost":"[19]",
              "cardList":"{\"handCardList\":[12,13,14,15,16,17,18,18,19,11,11],\"fuuroList\":[1,21]}"}] } }
            """;
    }

    [WindowSample("SelectAvatarWindow", "allowed")]
    static void Portraits() => App.WindowManager.Open(WindowConst.SelectAvatarWindow, 1);

    [WindowSample("ResetNickNameWindow", "used up")]
    static void Rename() => App.WindowManager.Open(WindowConst.ResetNickNameWindow, 0);

    [WindowSample("MyInfoWindow")]
    static void TestCard() => App.WindowManager.Open(nameof(MyInfoWindow));

    [WindowSample("BigAvatarWindow", "no picture")]
    static void BigPortrait() => App.WindowManager.Open(WindowConst.BigAvatarWindow);
}
