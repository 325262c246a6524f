/*
 * Fills the chat window's three tabs from what ChatMgr has loaded and turns taps and typed text
 * into messages. The first Open builds the cells; later ones only restore the tab remembered in
 * Model and redraw through UpdateUI. Taps end in Send and typed text in OnSend, and both hand over
 * to ChatMgr.Say. ChatMgr.OnGetConfig has to finish before the window first opens, as
 * TableChat.OnChat sees to, because unread lists count as empty.
 */
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>The table's chat: emotions, quick phrases, stickers and a line to type in.</summary>
public sealed class ChatWindow : BaseWindow
{
    /// <summary>The tabs; the table remembers the last one.</summary>
    public const int EmotionTab = 0,
        PhraseTab = 1,
        StickerTab = 2;

    /// <summary>Emotions below the first id belong to the New Year; the tab shows none beyond the last.</summary>
    const int FirstEmotion = 200,
        LastEmotion = 210;

    public Template phraseTemplate = null!,
        emotionTemplate = null!;
    public Transform txtContent = null!,
        emotionContent = null!,
        appEmotionContent = null!;
    /// <summary>
    /// As UpdateUI pairs them, scroller holds the phrases, scroller0 the emotions and appScroller0
    /// the stickers.
    /// </summary>
    public SceneObject scroller = null!,
        scroller0 = null!,
        appScroller0 = null!;

    /// <summary>The selected look of each tab; the unselected one lies below it.</summary>
    public SceneObject tabText1 = null!,
        tabEmotion1 = null!,
        tabAppEmotion1 = null!;

    public TextInput textInput = null!;

    /// <summary>
    /// The tab now showing. Open takes it from Model, and OnClickTab writes it back there.
    /// </summary>
    int selectIndex;

    public override void InitUI()
    {
        base.InitUI();
        maskBg?.Alpha = 0;
    }

    public override void Open(object?[] data)
    {
        base.Open(data);
        // The phrase rows stand for all three lists: once there is one, nothing is built again and
        // the existing cells are reused.
        if (txtContent.ChildCount == 0)
        {
            var emotions = ChatMgr.Instance.GetQuickEmotion() ?? [];
            InitEmotion(emotions);
            InitAppEmotion(emotions);
            InitPhrases();
        }
        // Without a Model there is no remembered tab, so the phrases show.
        selectIndex = Model?.chatType ?? PhraseTab;
        UpdateUI();
    }

    void InitPhrases()
    {
        foreach (var phrase in ChatMgr.Instance.GetQuickText() ?? [])
        {
            var row = phraseTemplate.Instantiate<ChatItemRender>(txtContent);
            var id = phrase.Int("id");
            row.Object.Name = $"Phrase{id}";
            row.SetText(phrase.Text("txt"));
            // The handler captures this row's own id, and the template must carry a Button on its
            // root object.
            row.Object.GetComponent<Button>()!.OnClick.AddListener(() => OnSelect(id));
        }
    }

    void InitEmotion(IReadOnlyList<JsonNode> emotions)
    {
        var newYear = SpecialConfigMgr.Instance.GetNewYearSkin();
        var candidates = emotions.Where(entry => newYear || entry.Int("id") >= FirstEmotion).ToList();
        // Entries after the last one with a cell are cut, while those before it leave a gap. With
        // still pictures at 201 and 203, the ids 200, 201, 202, 203 give cell, gap, cell and
        // nothing for 203. If none has a cell, the index is -1 and the grid stays empty.
        foreach (var entry in candidates.Take(candidates.FindLastIndex(HasCell) + 1))
            if (HasCell(entry))
                AddCell(emotionContent, entry.Int("id"), entry.Text("emotion") + "_icon");
            else
                _ = new SceneObject("Gap", emotionContent); // the others keep their places

        static bool HasCell(JsonNode entry) => entry.Int("id") <= LastEmotion && entry.Int("hy") < ChatMgr.Still;
    }

    void InitAppEmotion(IReadOnlyList<JsonNode> emotions)
    {
        // Stickers are the still pictures. Neither the New Year rule nor the last id applies to
        // them, and their sprite name goes without "_icon".
        foreach (var entry in emotions.Where(entry => entry.Int("hy") == ChatMgr.Still))
            AddCell(appEmotionContent, entry.Int("id"), entry.Text("emotion"));
    }

    void AddCell(Transform grid, int id, string icon)
    {
        var cell = emotionTemplate.Instantiate<ChatEmotionItemRender>(grid);
        cell.Object.Name = $"Emotion{id}";
        cell.SetIcon(icon);
        cell.Object.GetComponent<Button>()!.OnClick.AddListener(() => OnTapEmotion(id));
    }

    void UpdateUI()
    {
        Statistic.ChatShown(
            selectIndex switch
            {
                EmotionTab => Statistic.ChatTab.Emotions,
                PhraseTab => Statistic.ChatTab.Phrases,
                _ => Statistic.ChatTab.Stickers,
            }
        );
        Show(EmotionTab, scroller0, tabEmotion1);
        Show(PhraseTab, scroller, tabText1);
        Show(StickerTab, appScroller0, tabAppEmotion1);

        void Show(int tab, SceneObject list, SceneObject selected)
        {
            list.SetActive(tab == selectIndex);
            selected.SetActive(tab == selectIndex);
        }
    }

    void OnClickTab(int index)
    {
        // Tapping the open tab again skips UpdateUI, so it is not counted as another showing.
        if (index != selectIndex)
        {
            selectIndex = index;
            UpdateUI();
        }
        Model?.chatType = selectIndex;
    }

    static void OnSelect(int id) => Send(ChatType.ChatTypeText, id);

    static void OnTapEmotion(int id) => Send(ChatType.ChatTypeEmotion, id);

    static void Send(ChatType type, int id)
    {
        Statistic.ChatPlay($"{id}");
        ChatMgr.Say(type, id);
    }

    void OnSend()
    {
        var text = textInput.Value;
        // The server drops blank lines, and sending one would still start the rate limit.
        if (!VisibleText.SignsOf(text).Any())
        {
            GameUtils.ToastTips("请输入要说的话");
            return;
        }
        // An exact match is a command for this client: it returns before Say, so the phrase is not
        // sent to the table.
        if (text == Stage.Single<ClientSettings>().DeveloperPhrase)
        {
            EnterDeveloperMode();
            return;
        }
        // Typed text comes fifth, so the places before it need fillers: -1 for the id, -1L for the
        // player and 0 for how often.
        ChatMgr.Say(ChatType.ChatTypeInput, -1, -1L, 0, text);
    }

    static void EnterDeveloperMode()
    {
        GlobalConst.IsDebug = true;
        App.NoticeManager.ResetData();
        App.SignManager.ResetData();
        App.ConnManager.ClearSession();
        GameUtils.Logout(false);
    }
}
