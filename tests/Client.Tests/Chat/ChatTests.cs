/*
 * Lets other players speak at a dealt table and checks what the client shows, plays or sends. The
 * constructor deals a new table for each case; messages are then handed to it as if the server had
 * sent them, and Advance moves the time on. Overlay, Right and Bubble look up the current table
 * whenever they are used, so they need a dealt one. The results are read from the bubble, the
 * effect layers, the windows, the sounds and the messages on the road.
 */
using Lumora.Client.Tests.Table;

namespace Lumora.Client.Tests.Chat;

/// <summary>What other players say, as the table shows it.</summary>
public sealed class ChatTests : IDisposable
{
    readonly ScriptedTable table = new();

    public ChatTests() => table.Deal(GameType.TypeTuiDaoHu, HomeType.GoldGame, 21, 22, 45);

    public void Dispose() => table.Dispose();

    static GameUIView Overlay => TableNow.Overlay!;
    static long Right => TableNow.Model!.GetPartnerInfoByDirection(Direction.Right)!.Uid;
    static ChatBubbleNode Bubble => Overlay.chat.chatBubble[(int)Direction.Right]!;

    /// <summary>
    /// The player on the right speaks to the own seat. The target matters for thrown emotions, and
    /// the count tells how many are thrown at once.
    /// </summary>
    void Says(ChatType type, int id, int count = 1) =>
        table.Tell(
            new()
            {
                ResHomeShortcutText = new()
                {
                    Uid = Right,
                    Type = (int)type,
                    Id = id,
                    TargetUid = ScriptedTable.Own,
                    SendNum = count,
                },
            }
        );

    [Fact]
    public void A_new_text_gets_its_own_four_seconds_and_breaks_after_21_characters()
    {
        Says(ChatType.ChatTypeText, 1);
        Assert.Equal("大家好", Bubble.showTxt.Value);
        Assert.True(Bubble.moveNode.LocalPosition.X < 0);
        // The second text comes at 3 s. At 6.7 s it still shows, though the first one's time ended
        // at 4 s; at 7.2 s, 4.2 s after it came, it is gone. Its 25 characters break into 21 and
        // 4.
        table.Advance(3);
        Overlay.ShowInput(Right, new string('好', 25), 0);
        Assert.Equal([21, 4], Bubble.showTxt.Value.Split('\n').Select(line => line.Length));
        table.Advance(3.7f);
        Assert.True(Bubble.Object.ActiveSelf);
        table.Advance(0.5f);
        Assert.False(Bubble.Object.ActiveSelf);
    }

    [Fact]
    public void A_tap_on_a_bubble_puts_back_a_dragged_tile()
    {
        var putBack = 0;
        // Counts the event instead of checking a tile, so a tap that sent it twice would fail as
        // well.
        App.MessageCenter.AddListener(EventConst.HIDE_DRAG_CARD, _ => putBack++);
        Says(ChatType.ChatTypeText, 1);
        table.Game.Click("tapArea");
        Assert.Equal(1, putBack);
    }

    [Theory]
    [InlineData("PhraseTab", "Phrase1", true)]
    [InlineData("EmotionTab", "Emotion205", false)]
    [InlineData("StickerTab", "Emotion221", false)]
    public void Only_a_phrase_makes_the_button_sound(string tab, string choice, bool clicks)
    {
        // The window is opened from the callback, when the configuration with its phrases and
        // emotions is there.
        ChatMgr.Instance.OnGetConfig(_ => App.WindowManager.Open(WindowConst.ChatWindow));
        table.Advance(0.5f);
        table.Game.Click(tab);
        table.Advance(0.5f);
        var sounds = table.Game.Host.Audio.Sounds;
        // Opening the window and changing the tab may sound too. Skipping what was played so far
        // leaves the sounds of the choice itself; this needs the live list, not a copy.
        var before = sounds.Count;
        table.Game.Click(choice);
        Assert.False(App.WindowManager.IsShow(WindowConst.ChatWindow));
        Assert.Equal(clicks, sounds.Skip(before).Any(sound => sound.Contains("eff_win_open_new")));
    }

    /// <summary>
    /// The last number counts separate nodes, not throws: five of 303 make five nodes, five of 312
    /// share one, and ids with 0 show nothing and must not fail either.
    /// </summary>
    [Theory]
    [InlineData(ChatType.ChatTypeEmotion, 205, 1, 1)]
    [InlineData(ChatType.ChatTypeEmotion, 221, 1, 1)]
    [InlineData(ChatType.ChatTypeEmotion, 208, 1, 0)]
    [InlineData(ChatType.ChatTypeInteractionEmotion, 304, 1, 1)]
    [InlineData(ChatType.ChatTypeInteractionEmotion, 303, 5, 5)]
    [InlineData(ChatType.ChatTypeInteractionEmotion, 312, 5, 1)]
    [InlineData(ChatType.ChatTypeInteractionEmotion, 300, 1, 0)]
    [InlineData(ChatType.ChatTypeInteractionEmotion, 305, 1, 0)]
    [InlineData(ChatType.ChatTypeInteractionEmotion, 399, 1, 0)]
    public void An_emotion_is_shown_and_leaves_nothing_behind(ChatType type, int id, int count, int shown)
    {
        // A node lives for several steps, so a set counts it once. The 50 steps of 0.1 s cover
        // five seconds, after which both layers must be empty.
        var seen = new HashSet<Transform>();
        Says(type, id, count);
        for (var step = 0; step < 50; step++)
        {
            seen.UnionWith(Emotions());
            table.Advance(0.1f);
        }
        Assert.Equal(shown, seen.Count);
        Assert.Empty(Emotions());

        // Emotions appear in two layers, depending on their kind. The sequence is lazy, but
        // UnionWith runs through it at once, before the next step can remove a child.
        static IEnumerable<Transform> Emotions() =>
            new[] { Overlay.chat.effectGroup.Transform, Overlay.chat.gameEmotionView.ui }.SelectMany(layer =>
                Enumerable.Range(0, layer.ChildCount).Select(layer.Child)
            );
    }

    [Theory]
    [InlineData(205), InlineData(221)]
    public void An_emotion_sent_while_a_round_begins_shows_with_the_table(int id)
    {
        // The emotion arrives while the overlay is hidden. It must neither get lost nor stay: it
        // is there 0.1 s after the table shows again and gone four seconds later.
        Overlay.SetVisible(false);
        Says(ChatType.ChatTypeEmotion, id);
        table.Advance(0.5f);
        Overlay.SetVisible(true);
        table.Advance(0.1f);
        Assert.NotEmpty(Overlay.chat.effectGroup.Transform.Object.GetComponentsInChildren<Image>());
        table.Advance(4);
        Assert.Equal(0, Overlay.chat.effectGroup.Transform.ChildCount);
    }

    [Fact]
    public void A_burst_needs_diamonds_and_every_throw_cools_down()
    {
        PlayerInfoMgr.Instance.loginData.sw.emConsumeType = 0;
        OpenCard();
        // Without diamonds a burst at a price of 4 is refused, and the card stays open. The second
        // click on the button switches back to a single throw, which goes out.
        Wallet.Current.Set(RewardType.Diamond, 0);
        App.WindowManager.GetWindow<ChatInterEmoWindow>(WindowConst.ChatInterEmoWindow)!.ZuanshiNum = 4;
        table.Game.Click("fiveBtn");
        table.Game.Click("Throw303");
        Assert.StartsWith("钻石不足！今天", table.Toast);
        table.Game.Click("fiveBtn");
        table.Game.Click("Throw303");
        OpenCard();
        // OpenCard takes 0.8 s, so this throw comes too soon after 303 and is dropped. Three
        // seconds later 311 goes out, from the card that is still open.
        table.Game.Click("Throw304");
        table.Advance(3);
        table.Game.Click("Throw311");
        Assert.Equal([303, 311], table.Game.Road.SentOn("home.home.shortcut").Select(sent => sent.What.ReqHomeShortcutText.Id));

        // A throw that was sent closes the card, so it is opened anew. The player has to be
        // entered in the room first, with the name that the card shows.
        void OpenCard()
        {
            table.Advance(0.3f);
            TableNow.Model!.homeInfo!.JoinPlayerMap[Right] = new() { Uid = Right, Nickname = "阿梅" };
            App.WindowManager.Open(WindowConst.ChatInterEmoWindow, Right, Direction.Right);
            table.Advance(0.5f);
        }
    }

    [Fact]
    public void Only_the_owner_can_kick_and_only_another_player_after_confirming()
    {
        var room = TableNow.Model!.homeInfo!;
        long own = GameContext.Uid;
        foreach (var uid in (long[])[own, Right])
            room.JoinPlayerMap[uid] = new() { Uid = uid, Nickname = "阿梅" };

        // This first try is checked together with the next: neither may have opened the window
        // that asks for confirmation. The toast belongs to the second, where the owner picks
        // himself.
        Kick(owner: Right, target: Right);
        Kick(owner: own, target: own);
        Assert.EndsWith("是房主，无法将他踢出房间", table.Toast);
        Assert.False(App.WindowManager.IsShow(WindowConst.SmallPopWindow));

        Kick(owner: own, target: Right);
        // Confirming is what sends the request; up to then nothing may be on the road.
        Assert.Empty(table.Game.Road.SentOn("stage.home.kick"));
        table.Game.Click("SmallPopWindow/sureBtn");
        table.Advance(0.2f);
        Assert.Equal(Right, Assert.Single(table.Game.Road.SentOn("stage.home.kick")).What.ReqStageKickPlayer.Uid);

        void Kick(long owner, long target)
        {
            room.OwnerUid = owner;
            App.WindowManager.Open(WindowConst.ChatInterEmoWindow, target);
            table.Advance(0.5f);
            // Calls the handler itself, so the rules are checked even where the card would not
            // show the button.
            App.WindowManager.GetWindow<ChatInterEmoWindow>(WindowConst.ChatInterEmoWindow)!.OnKick();
            table.Advance(0.5f);
        }
    }

    [Fact]
    public void Each_voice_that_waited_speaks_from_its_own_bubble()
    {
        // The first clip lasts one second and the second waits for it. After 1.1 s the second
        // speaks, and the bubble on the right must wear the skin sent with that clip, not the
        // default of the one before.
        const int newYear = 401002;
        foreach (var (speaker, bubble) in new[] { (1003, ClothDefaultId.Bubble), (1002, newYear) })
            table.Tell(
                new()
                {
                    PushStageVoiceChat = new()
                    {
                        Sender = speaker,
                        Msg = new() { Duration = 1000 },
                        ClBubbleId = bubble,
                    },
                }
            );
        table.Advance(1.1f);
        Assert.Equal("skin_bubble_newyear", Bubble.icon.Sprite);
    }

    [Fact]
    public void A_clip_that_claims_to_last_for_days_does_not_block_the_queue()
    {
        // 200,000,000 ms are more than 55 hours. No time passes before the check, so the clip must
        // not even start to hold the queue.
        table.Tell(
            new()
            {
                PushStageVoiceChat = new()
                {
                    Sender = Right,
                    Msg = new() { Duration = 200_000_000 },
                },
            }
        );
        Assert.False(table.Logic.IsVoicing);
    }
}
