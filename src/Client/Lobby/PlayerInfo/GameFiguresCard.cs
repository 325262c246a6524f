using System.Globalization;

namespace Lumora.Client.Lobby;

/// <summary>Game tabs, with a player's statistics and best win in the selected game.</summary>
public sealed class GameFiguresCard : BaseBehaviour
{
    const string NoData = "暂无数据";
    const int TabsInView = 5;
    const float TabWidth = 146;

    /// <summary>Rounds, win rate, best multiple and best pattern of the selected game.</summary>
    public Text Txt0 = null!,
        Txt1 = null!,
        Txt2 = null!,
        Txt3 = null!;
    public Image gamePicture = null!;
    public WinningHandView winningHand = null!;
    public Transform parentTransForm = null!;
    public Template TabTemplate = null!;

    /// <summary>Writes large multiples with 万 and 亿.</summary>
    public bool shortMultiple;

    readonly List<SScrollerBarRender> GameTabList = [];
    List<int> GameTabIds = [];
    Func<int, ScoreInfo?> entryOf = _ => null;
    int CurTab;
    Sequence? scroll;

    /// <summary>The player has chosen this game.</summary>
    public UiEvent<int> OnGameChosen { get; } = new();

    /// <summary>The games that the lobby puts first, in its order, and after them all others that the player has played.</summary>
    public static IEnumerable<int> GamesOf(ScoreInfoResultData score, long uid, int deskType) =>
        PlayerInfoMgr
            .Instance.loginData.userInfo.GetGoldTypes()
            .Values.Select(type => int.Parse(type, CultureInfo.InvariantCulture))
            .Union((score.scoreInfo ?? []).Where(entry => entry.uid == uid && entry.deskType == deskType).Select(entry => entry.category));

    /// <summary>Selects the game that is being played, or else the first.</summary>
    public void Show(IEnumerable<int> games, Func<int, ScoreInfo?> entryOfGame)
    {
        (GameTabIds, entryOf) = ([.. games], entryOfGame);
        BuildTabs();
        SetSelectIndex(TableNow.Overlay != null && TableNow.Room is { } room ? Math.Max(0, GameTabIds.IndexOf((int)room.category)) : 0);
    }

    /// <summary>Brings the selected tab back into view.</summary>
    public void Reselect() => SetSelectIndex(CurTab);

    void BuildTabs()
    {
        App.DisplayUtils.RemoveAllChild(parentTransForm);
        GameTabList.Clear();
        var changed = new UiEvent<int>();
        changed.AddListener(ChooseGame);
        foreach (var (i, game) in GameTabIds.Index())
        {
            var tab = TabTemplate.Instantiate<SScrollerBarRender>(parentTransForm);
            tab.InitWithData(
                new Dictionary<string, string> { ["des"] = GameUtils.GetCategroyDes((GameType)game), ["index"] = $"{i}" },
                changed
            );
            GameTabList.Add(tab);
        }
    }

    void OnLeft() => ChooseGame(CurTab - 1);

    void onRight() => ChooseGame(CurTab + 1);

    void ChooseGame(int index)
    {
        if (GameTabIds.Count == 0)
            return;
        SetSelectIndex((index + GameTabIds.Count) % GameTabIds.Count);
        OnGameChosen.Invoke(GameTabIds[CurTab]);
    }

    void SetSelectIndex(int index)
    {
        CurTab = index;
        foreach (var (i, tab) in GameTabList.Index())
        {
            tab.SetSelect(i == index);
            tab.Txt.Colour = OfTab(i == index);
        }
        ScrolllToIdx(index + 1);
        UpdateGameInfoUI();
    }

    void ScrolllToIdx(int idx)
    {
        scroll?.Kill();
        var place = parentTransForm.AnchoredPosition with { X = Math.Min(0, TabsInView - idx) * TabWidth };
        AddSequence(scroll = Stage.Tweens.Play(Tween.MoveAnchored(parentTransForm, place, 0.5f)));
    }

    void UpdateGameInfoUI()
    {
        var game = GameTabIds.ElementAtOrDefault(CurTab);
        gamePicture.Sprite = gamePicture.World.Art.Has($"game-{game}") ? $"game-{game}" : "game-0";
        var entry = entryOf(game);
        winningHand.Show(entry);
        if (entry == null)
        {
            Txt0.Value = Txt1.Value = Txt2.Value = Txt3.Value = Figure(NoData);
            return;
        }
        Txt0.Value = $"{entry.roundCount}";
        Txt1.Value = ProfileFigures.Rate(entry.winCount, entry.roundCount);
        Txt2.Value = shortMultiple ? App.StringUtils.ConvertToChineseUnit(entry.maxFan) + "倍" : $"{entry.maxFan}倍";
        Txt3.Value = Figure(ProfileFigures.PatternName(entry));
    }

    /// <summary>A missing figure does not stand out as the others do.</summary>
    static string Figure(string value) =>
        value is "" or NoData ? $"<size=18><color={Meaning.Neutral.OnIvory()}>{NoData}</color></size>" : value;
}
