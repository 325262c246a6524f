/*
 * Plays a timed check of three rows whose results are already known when the animation starts.
 * Open cancels an earlier run, chooses the page, resets the rows, computes both warnings in CalDis
 * and starts the timeline. Each finished row starts the next, EndTest shows the joint result, and
 * HandOverVerdict passes it to the table's overlay and closes the window. The tick for muting is
 * kept in local storage, where IsMuted reads it.
 */
using System.Globalization;

namespace Lumora.Client.TableUi;

/// <summary>The three-second test at the start of a friend match: do other players share a network address or sit close together?</summary>
public sealed class GPSTestWindow : BaseWindow
{
    const string MutedUntilKey = "gps_test_allowed_pop";
    const int WARNING_DIS = 100;
    /// <summary>
    /// The radar runs for 1.8 seconds, three checks of 0.6, and the result then stays for one more
    /// second before the window closes.
    /// </summary>
    const float CheckTime = 0.6f,
        RadarTime = 3 * CheckTime,
        VerdictTime = 2.8f;

    /// <summary>
    /// The index ties a row to its entries in IconBg, Icon and Label, and to the row numbers in
    /// StartView and EndTest. The first row has no failure text because it is ended without a
    /// warning.
    /// </summary>
    static readonly Check[] checks =
    [
        new("即将检测外挂", "正在检测外挂", "无外挂", ""),
        new("即将检测其他玩家IP", "正在检测其他玩家IP", "没有其他玩家IP相同", "有其他玩家IP相同"),
        new("即将检测其他玩家位置", "正在检测其他玩家位置", "没有其他玩家位置过近", "有其他玩家位置过近"),
    ];

    /// <summary>The results, for a protected player; and the page for everybody else.</summary>
    public SceneObject Page0 = null!,
        Page1 = null!;
    public SceneObject Test = null!,
        ImgGou = null!;
    public Image TestBg = null!;
    public Image[] IconBg = null!,
        Icon = null!;
    public Text[] Label = null!;
    public Text Usernames = null!,
        TestResult = null!;

    /// <summary>
    /// Written by CalDis before the timeline starts; positions that arrive during the animation do
    /// not change them.
    /// </summary>
    bool IpWarning,
        DisWarning;

    sealed record Check(string Waiting, string Running, string Passed, string Failed);

    /// <summary>The player has ticked "not again today".</summary>
    public static bool IsMuted =>
        long.TryParse(GameUtils.GetLocalStorage(MutedUntilKey), CultureInfo.InvariantCulture, out var until)
        && until >= PlayerInfoMgr.Instance.GetServerTime();

    /// <summary>False while the tick is set. Taking the tick away leaves the stored time.</summary>
    bool ShowTest
    {
        get => !ImgGou.ActiveSelf;
        set
        {
            ImgGou.SetActive(!value);
            if (value)
                return;
            // The start of the local day plus 24 hours: a tick at 15:00 mutes until the coming
            // midnight. The value is in milliseconds, which IsMuted compares with the server's
            // time.
            var midnight = GameUtils.ConvertDateToTimestamp(Stage.Clock.WallClock().LocalDateTime.Date) + DateUtils.DayMs;
            GameUtils.SetLocalStorage(MutedUntilKey, midnight.ToString(CultureInfo.InvariantCulture));
        }
    }

    public override void Open(object?[] data)
    {
        base.Open(data);
        // Opening it again restarts the test.
        ClearSequences();
        // Any one of these protections is enough. The choice of page is read again at the end,
        // when HandOverVerdict looks at Page1.
        var isProtected =
            ProtectMgr.TimedCardSeconds > 0
            || VipMgr.Instance.GetIsVip()
            || ProtectMgr.Instance.RoundCardNum >= 1
            || ProtectMgr.IsCardInUse;
        Page0.SetActive(isProtected);
        Page1.SetActive(!isProtected);
        InitView();
        CalDis();
        StartView();
    }

    /// <summary>
    /// Puts back all that EndCheck and EndTest change, since the same window can be opened again.
    /// </summary>
    void InitView()
    {
        TestBg.Sprite = "radarBg";
        Test.SetActive(true);
        for (var row = 0; row < checks.Length; row++)
        {
            IconBg[row].Sprite = "pic_smx_01";
            Icon[row].Sprite = "pic_smx_02";
            Icon[row].Object.SetActive(true);
            Label[row].Value = checks[row].Waiting;
            Label[row].Colour = Meaning.Waiting.OnDark();
        }
        var room = TableNow.Model?.homeInfo;
        // A card holder may be absent from the player map, and looking up his name would then
        // throw. Without a room the list is empty, so the names below are not read from null.
        var holders = (room?.CardUids ?? []).Where(uid => room!.JoinPlayerMap.ContainsKey(uid));
        Usernames.Value = string.Join(
            '\n',
            holders.Select(uid => "玩家：" + App.StringUtils.NameReplace(room!.JoinPlayerMap[uid].Nickname, 10))
        );
        TestResult.Value = "正在使用超级防作弊进行云检测";
        ShowTest = true;
    }

    /// <summary>Only the other three seats are compared.</summary>
    void CalDis()
    {
        var places = new TablePlaces(TablePlaces.SetPlayers(TableNow.Model));
        var others = TablePlaces.Pairs.Where(pair => pair.A != 0).ToList();
        // Here a shared network address is a warning by itself, whatever the distance, unlike in
        // the new map's details.
        IpWarning = others.Any(pair => places.SameIp(pair.A, pair.B));
        DisWarning = others.Any(pair => places.AreWithin(pair.A, pair.B, WARNING_DIS));
    }

    /// <summary>
    /// All delays count from this moment: row 0 ends at 0.6 seconds, row 1 at 1.2, row 2 with the
    /// radar at 1.8, and the window closes at 2.8.
    /// </summary>
    void StartView()
    {
        Turn(Test.Transform, RadarTime, turns: 2);
        StartCheck(0);
        // The first row is an animation only: nothing looks for plug-ins.
        After(CheckTime, () => EndCheck(0, warning: false));
        After(2 * CheckTime, () => EndCheck(1, IpWarning));
        After(RadarTime, EndTest);
        After(VerdictTime, HandOverVerdict);
    }

    void StartCheck(int row)
    {
        Label[row].Value = checks[row].Running;
        Turn(Icon[row].Transform, CheckTime, turns: 1);
    }

    void EndCheck(int row, bool warning)
    {
        IconBg[row].Sprite = warning ? "pic_yc" : "pic_zc";
        Icon[row].Object.SetActive(false);
        Label[row].Value = warning ? checks[row].Failed : checks[row].Passed;
        Label[row].Colour = (warning ? Meaning.Warning : Meaning.Done).OnDark();
        // This is why StartView starts only row 0; after the last row nothing follows.
        if (row + 1 < checks.Length)
            StartCheck(row + 1);
    }

    void EndTest()
    {
        EndCheck(2, DisWarning);
        Usernames.Value = "云检测完毕";
        TestResult.Value = "升级后，可查看检测结果";
        TestBg.Sprite = DisWarning || IpWarning ? "pic_gyc" : "pic_bzc";
        Test.SetActive(false);
    }

    /// <summary>
    /// An unprotected player gets the hint whether or not something was found, unless he is a
    /// guest; a protected one hears only of a warning.
    /// </summary>
    void HandOverVerdict()
    {
        if (Page1.ActiveSelf)
        {
            if (!Visits.Current.IsGuest) // who can get no card at his friend's
                TableNow.Overlay?.locationTest.ShowGpsTestHint();
        }
        else if (DisWarning || IpWarning)
            TableNow.Overlay?.locationTest.ShowGpsWarning();
        App.WindowManager.CloseWindow(this);
    }

    /// <summary>
    /// Registered as a sequence, so that ClearSequences in Open can cancel a step still waiting
    /// from an earlier run.
    /// </summary>
    void After(float seconds, Action work) => AddSequence(this.Delay(seconds, work));

    void Turn(Transform target, float seconds, int turns)
    {
        // Whole turns, such as 0 to -720 degrees for two, end at the angle where they began, and
        // linear easing keeps the speed even.
        var turn = Tween.Value(target, () => 0, angle => target.LocalRotation = new(0, 0, angle), -360 * turns, seconds);
        AddSequence(Stage.Tweens.Play(turn.With(Eases.Linear)));
    }

    void OnGou() => ShowTest = !ShowTest;
}
