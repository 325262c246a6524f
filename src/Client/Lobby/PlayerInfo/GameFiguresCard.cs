using System.Globalization;

namespace Lumora.Client.Lobby;

/// <summary>Game tabs, with a player's statistics and best win in the selected game.</summary>
public sealed class GameFiguresCard : BaseBehaviour
{
    const string NoData = "暂无数据";

    /// <summary>Rounds, win rate, best multiple and best pattern of the selected game.</summary>
    public Text Txt0 = null!,
        Txt1 = null!,
        Txt2 = null!,
        Txt3 = null!;
    public Image gamePicture = null!;
    public WinningHandView winningHand = null!;
    public TabStrip GameTabList = null!;

    /// <summary>Writes large multiples with 万 and 亿.</summary>
    public bool shortMultiple;

    List<int> GameTabIds = [];
    Func<int, ScoreInfo?> entryOf = _ => null;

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
        GameTabList.SetData(GameTabIds.Select(game => GameUtils.GetCategroyDes((GameType)game)));
        SetSelectIndex(TableNow.Overlay != null && TableNow.Room is { } room ? Math.Max(0, GameTabIds.IndexOf((int)room.category)) : 0);
    }

    /// <summary>Brings the selected tab back into view.</summary>
    public void Reselect() => SetSelectIndex(GameTabList.Selected);

    void OnLeft() => GameTabList.Step(-1);

    void onRight() => GameTabList.Step(1);

    void OnTab(int index)
    {
        UpdateGameInfoUI();
        OnGameChosen.Invoke(GameTabIds[index]);
    }

    void SetSelectIndex(int index)
    {
        GameTabList.Select(index);
        UpdateGameInfoUI();
    }

    void UpdateGameInfoUI()
    {
        var game = GameTabIds.ElementAtOrDefault(GameTabList.Selected);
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
