/*
 * Holds the overlay's references to its elements, through which the rest of the view and outside
 * callers reach chat, seats, notices and the other parts. The few click handlers at the end pass a
 * press on to the element that does the work, because their buttons lie outside it.
 */
namespace Lumora.Client.TableUi;

/// <summary>The elements that others call, bound by name like every field of a view.</summary>
public partial class GameUIView
{
    /// <summary>
    /// These fields are null until the view is bound, whatever their declared type says, so nothing
    /// may use them earlier.
    /// </summary>
    public TableNotices notices = null!;
    public TableHeader header = null!;
    public TableChat chat = null!;
    public TableVoice voice = null!;
    public LocationCheck location = null!;
    public LocationTest locationTest = null!;
    /// <summary>
    /// The spelling is part of the binding: renaming the field alone would leave it without its
    /// object.
    /// </summary>
    public WaitingRoom freindUIGroup = null!;
    public RoundCounter roundCountGroup = null!;
    public TableBanner startTips = null!;
    public RoundEndButtons roundEnd = null!;
    public EarlyFinish earlyFinish = null!;
    public ExtendMatchOffer extendMatch = null!;
    public TableRules rules = null!;
    public MatchTask matchTask = null!;
    public TaskAward taskAward = null!;
    public TableCarnivalTask carnival = null!;
    public TableSkinTip newskinTips = null!;
    public SharePicture shareCard = null!;
    public ConnectionBadge rightupGroup = null!;
    public FlatDice dice = null!;
    public TableSeats seats = null!;
    public SeatBadges seatBadges = null!;
    public LevelPortraits levelAvatarGroup = null!;
    public DealerMark dealer = null!;
    public TurnLight turnLight = null!;
    public WallCount wallCount = null!;
    public TableAutoPlay autoPlay = null!;
    public ReadyHandButton readyHandButton = null!;
    public ReadyHandSweep readyHandSweep = null!;
    public WildTileRow wildTiles = null!;
    public LaidAsideTiles laidAside = null!;
    public PassedWins passedWins = null!;
    public OpenHandMarks openHands = null!;
    public RoundEndFlags endFlags = null!;

    /// <summary>Plays a pattern's film, for the developer's panel.</summary>
    public SpineCtrl fanVideoPlayer = null!;

    // ---- clicks on buttons that stand outside their element ----

    void OnChat() => chat.OnChat();

    void OnVoiceChatStart() => voice.OnVoiceChatStart();

    /// <summary>
    /// Only passes the click on; the state itself is kept by the element and read through
    /// autoPlay.IsOn.
    /// </summary>
    void OnAutoCheck() => autoPlay.OnAutoCheck();

    void HideFanCombTip() => rules.HideFanCombTip();
}
