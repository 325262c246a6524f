/*
 * Replaces the drawn table in the tests with view classes that write calls down or keep the latest
 * value. PaperTable builds its parts in OnCreate (board, won rows, a hand view for each seat and
 * the rule component) and gives them to the logic through inherited fields and getters. Prompts
 * are kept as state: the Show methods set them, the Hide methods and Answered take them back.
 * PaperFamily calls back into the Sichuan rules, so clearing the table or hiding its panel also
 * runs game logic. PaperOverlay is a second view, which carries PaperMarks.
 */
using Google.Protobuf;

namespace Lumora.Client.Tests.Table;

/// <summary>
/// A stub table view: it draws nothing, records what the logic asks of it, and keeps the prompts that a player could answer.
/// </summary>
public sealed class PaperTable : GameView
{
    /// <summary>
    /// Holds the entries in call order. Clear does not empty it, and tests compare the exact
    /// strings, so a changed wording breaks assertions.
    /// </summary>
    public readonly List<string> Calls = [];

    /// <summary>What is offered now: the action panel, and the groups of tiles to choose from.</summary>
    public IMessage? Panel { get; private set; }
    public IReadOnlyList<Bean_Desk_SelectCardInfo> Groups { get; private set; } = [];

    /// <summary>The local player has been told to discard.</summary>
    public bool MustDiscard { get; private set; }
    public PaperBoard Board { get; private set; } = null!;
    readonly PaperHand hand = new();

    protected override void OnCreate()
    {
        base.OnCreate();
        // One component under two names: dashBoard is the inherited field, Board the same object
        // typed so that tests can read Turn and Seconds.
        dashBoard = Board = Object.AddComponent<PaperBoard>();
        scmjHuCardView = Object.AddComponent<PaperRows>();
        foreach (var seat in GameUtils.GetDirectionArray())
            handCardViewMap[seat] = new SceneObject($"Hand{seat}", Transform).AddComponent<BaseHandView>();
        compt = new SceneObject("Compt", Transform).AddComponent<PaperFamily>();
    }

    PaperFamily compt = null!;

    public override BaseGameViewCompt? GetCompt() => compt;

    public override FrontHandViewAbility GetFrontHandViewAbility() => hand;

    public override void Clear(bool isByUpdate)
    {
        // Drops the open prompts and then lets the rule component clear its own side; the recorded
        // Calls stay.
        Answered();
        compt.Clear(isByUpdate);
    }

    public override void OnUpdateView() => compt.OnUpdateView();

    /// <summary>
    /// Keeps the seat and the end of the wall, as in "draw Right from the far end"; the tile data
    /// is dropped.
    /// </summary>
    public override void DoPickup(IMessage data, Direction direction, bool isKong, bool checkCardCount) =>
        Calls.Add($"draw {direction}{(isKong ? " from the far end" : "")}");

    public override void DoPutDown(Push_Desk_NewPutdownCardInfo data, bool isQuick) =>
        Calls.Add($"discard {data.BeanCardRiverCardInfo.Sid}");

    public override void PlayGameTip(Direction flag, GameTipType type) => Calls.Add($"{type} {flag}");

    public override void PlayTipScore(Direction player, long score, int state) => Calls.Add($"score {player} {score} {state}");

    public override void PlayKaKongAction(Direction flag, ActionType type) => Calls.Add($"wind {flag}");

    public override void HideKaKongCard(Direction direction, int cid) => Calls.Add($"robbed {direction} {cid}");

    public override void addPaoEffectToRiver(bool needEffect) => Calls.Add("last discard won");

    // The stub has no wall that could run out.
    public override void InitCardWall(int totalCardCnt, long dealerUid, bool hasAction) { }

    public override void UpdateCardWall(int totalCardCnt, int remainCardCnt, int kongCnt, bool isShowGhost, bool hasAction) { }

    public override void SetHandCardMask(bool flag, int[] exceptIds) { }

    /// <summary>
    /// Setting the right tile apart is taken as the order to discard. The flag holds until Answered
    /// resets it, directly or through Clear.
    /// </summary>
    public override void SeparateRightHandCardForPutdown() => MustDiscard = true;

    public override void ShowActionSelectPanel(IMessage msg) => Panel = msg;

    /// <summary>
    /// Keeps the list it is given, not a copy, and ignores targetCard.
    /// </summary>
    public override void ShowCardsSelectPanel(IReadOnlyList<Bean_Desk_SelectCardInfo> info, Bean_Card_RiverCardInfo? targetCard) =>
        Groups = info;

    public override void HideCardsSelectPanel() => Groups = [];

    /// <summary>
    /// Removes the action panel but leaves Groups and MustDiscard. The rule component must hear of
    /// it too, because that is when the Sichuan masks are set again.
    /// </summary>
    public override void HideActionSelectPanel()
    {
        Panel = null;
        compt.HideActionSelectPanel();
    }

    /// <summary>The choice was made.</summary>
    public void Answered() => (Panel, Groups, MustDiscard) = (null, [], false);
}

public sealed class PaperBoard : DashBoard3D
{
    public Direction Turn { get; private set; }
    public float Seconds { get; private set; }

    public override void UpdateLicenceOwner(Direction direction) => Turn = direction;

    /// <summary>
    /// Whole seconds allow exact comparison in tests. MathF.Round takes a half to the even
    /// neighbour, so 2.5 becomes 2 and 9.999 becomes 10.
    /// </summary>
    public override void StartCountdown(float seconds) => Seconds = MathF.Round(seconds);

    /// <summary>
    /// Unknown stands for nobody's turn; Seconds keeps its last value.
    /// </summary>
    public override void OnlyShowWind() => Turn = Direction.Unknown;
}

/// <summary>The rows of won tiles.</summary>
public sealed class PaperRows : ScmjHuCardView
{
    /// <summary>
    /// One list for all seats, in the order of the wins; Of filters it and yields an empty array
    /// for a seat without any.
    /// </summary>
    readonly List<(Direction Seat, int Sid)> tiles = [];

    public override void AddHuCard(Direction dir, Bean_Card_RiverCardInfo card, Direction srcDir, bool hasEffect) =>
        tiles.Add((dir, card.Sid));

    public override void Clear() => tiles.Clear();

    public override int FrontHuPaiNum() => Of(Direction.Front).Length;

    public int[] Of(Direction seat) => [.. tiles.Where(tile => tile.Seat == seat).Select(tile => tile.Sid)];
}

public sealed class PaperHand : FrontHandViewAbility
{
    public readonly PaperChoice Choice = new();

    public override ScmjFrontHandCardViewAb GetScmjAb() => Choice;

    public override void HideTingMark() { }

    public override void MaskAllCard() { }

    public override void RemoveCards(IEnumerable<int> sids) { }

    public override void ChangeCard(Bean_Card_HandCardLineInfo handCard, IEnumerable<int> newSids) { }
}

/// <summary>The tiles marked for the exchange.</summary>
public sealed class PaperChoice : ScmjFrontHandCardViewAb
{
    public int Number { get; private set; } = 1;
    public List<int> Chosen { get; private set; } = [];

    /// <summary>
    /// A new number also empties the choice, so it has to be set before SetChooseCards.
    /// </summary>
    public override void SetChooseCardNum(int num) => (Number, Chosen) = (num, []);

    public override void SetChooseCards(IEnumerable<int> sids) => Chosen = [.. sids];

    public override void ClearTingMark() { }
}

/// <summary>Serves both rule families: like the real view, it lets the Sichuan rules grey the hand.</summary>
public sealed class PaperFamily : ScmjGameViewCompt
{
    /// <summary>
    /// False by default, so a win lists no patterns; when true, each win reports the same single
    /// pattern whatever its data.
    /// </summary>
    public bool ShowsPatterns { get; set; }

    /// <summary>
    /// Looked up at each use and null when there is no game controller or its component is not a
    /// Sichuan one. The calls through it then do nothing, which lets one class serve both families.
    /// </summary>
    static ScmjGameControllerCompt? Rules =>
        App.ControllerManager.GetController<GameController>(ControllerConst.Game)?.GetCompt() as ScmjGameControllerCompt;

    public override void Clear(bool isByUpdate) => Rules?.Clear();

    public override void OnUpdateView() => HideActionSelectPanel();

    public override void HideActionSelectPanel()
    {
        Rules?.ShowMissCardMask();
        Rules?.ShowMask();
    }

    public override List<FanData>? GetFanListFromHuInfo(Push_Desk_HuInfo data) =>
        ShowsPatterns ? [new(YakuType.XueLiuAllPong, Direction.Unknown)] : [];
}

/// <summary>The overlay, with the marks that the Sichuan family keeps on it.</summary>
public sealed class PaperOverlay : GameUIView
{
    PaperMarks marks = null!;

    protected override void OnCreate()
    {
        base.OnCreate();
        marks = new SceneObject("Marks", Transform).AddComponent<PaperMarks>();
    }

    public PaperMarks Marks => marks;

    public override BaseGameUIViewCompt GetCompt() => marks;
}

public sealed class PaperMarks : ScmjGameUIViewCompt
{
    public readonly List<string> Flags = [];
    readonly Dictionary<Direction, int> seconds = [];

    /// <summary>
    /// A seat without an entry reads 0, the same as one whose charge has run down.
    /// </summary>
    public int Seconds(Direction seat) => seconds.GetValueOrDefault(seat);

    public override void ShowEndState(Direction direction, EndType type, int index) => Flags.Add($"{direction} {type} {index}");

    public override void ShowCharge(Direction direction, int time) => seconds[direction] = time;

    public override void ClearCharge(Direction direction) => seconds.Remove(direction);

    /// <summary>
    /// One call takes one step off each seat and stops at zero: 2, 1, 0, 0. The entry stays until
    /// ClearCharge removes it.
    /// </summary>
    public override void UpdateCharge()
    {
        // Overwriting the value of a present key leaves the enumeration valid; adding a key here
        // would break it.
        foreach (var seat in seconds.Keys)
            seconds[seat] = Math.Max(0, seconds[seat] - 1);
    }
}
