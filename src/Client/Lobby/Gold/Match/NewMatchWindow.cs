using System.Numerics;

namespace Lumora.Client.Lobby;

/// <summary>
/// The matchmaking window over the empty table: the seats fill, then it slides away and the round begins. A player who moved up to a
/// higher room first sees the upgrade effect.
/// </summary>
public sealed class NewMatchWindow : SearchWindow
{
    const float InTime = 0.35f,
        OutTime = 0.5f,
        FlipStep = 0.25f,
        BottomWay = 80,
        IconPitch = 168;

    /// <summary>Seconds for which the players found wait for their portraits.</summary>
    const float LongestLoad = 2;

    /// <summary>Seconds from the start of the round to the next notice.</summary>
    const int NoticeDelay = 3;

    public Image cateImg = null!;
    public Text baseScoreTxt = null!;
    public ArtNumber timeTxt = null!;

    /// <summary>Shown only during the search: the seats and the time left.</summary>
    public SceneObject centerGroup = null!,
        downTips = null!;

    /// <summary>Shown only until the server has answered.</summary>
    public SceneObject requestGroup = null!,
        spinner = null!,
        failed = null!;

    /// <summary>Parent of the characters that bounce one after another.</summary>
    public SceneObject wordRoot = null!;
    public Transform rightBgTrans = null!,
        topRectTrans = null!,
        downRectTrans = null!,
        avartarGroup = null!;
    public Template newMatchIconTemplate = null!;
    public Figure levelUpgrade = null!;

    readonly List<NewMatchIcon> newMatchIcons = [];
    bool stakesShown,
        searchShown,
        seated,
        waves;
    int imgCompleteCount;
    Press? exitPress;
    Sequence? txtSeq,
        matchEffectSeq;
    Action? effectEndAction;

    public override void Open(object?[] datas)
    {
        base.Open(datas);
        Marquee?.Clear();
        // Two room arguments mean an upgrade from the first to the second; anything else starts a search.
        var args = Args(datas);
        var last = datas.FirstOrDefault() as BeanHomeDetail;
        SlideIn(withSearch: last == null);
        ShowCategory();
        if (last != null && args.Require(1, out BeanHomeDetail? now))
        {
            isReqMatch = false;
            ShowUpgradeEffect(last, now);
            return;
        }
        var match = args.Optional<Res_Home_Match>(0);
        centerGroup.SetActive(match != null);
        requestGroup.SetActive(match == null);
        ShowRequestState(failed: false);
        if (match != null)
        {
            ClearSequences();
            ShowWave();
            ShowIcons(Room is { category: (int)GameType.TypeTwo } ? 2 : 4);
            ShowSearching(true);
        }
        Search(match, false);
        if (Room is { } room)
            ShowBaseScore(room);
    }

    static BroadCastController? Marquee => App.ControllerManager.GetController<BroadCastController>(ControllerConst.BroadCast);

    public override void Close(object?[] data)
    {
        base.Close(data);
        // No notice plays during the search, not even one that was due at the table's opening.
        Marquee?.DelayInitData(NoticeDelay);
    }

    void ShowCategory()
    {
        if (Room is not { } room)
            return;
        cateImg.Sprite = (GameType)room.category switch
        {
            GameType.TYPE_HONGZHONGXUELIU_BXP => "wen_hzbxp",
            GameType.TYPE_CRAZYMJ_BUXIPAI => "wen_wxhbxp",
            _ => NewHallMainWindow.GetCategoryName(room.category),
        };
        cateImg.SetNativeSize();
    }

    void ShowBaseScore(BeanHomeDetail room) => baseScoreTxt.Value = App.StringUtils.ConvertToChineseUnit(room.basePoint, 1);

    protected override void ShowRequest(bool visible) => reqTips.Object.SetActive(visible);

    protected override void ShowTime(int seconds) => timeTxt.SetText(seconds.ToString());

    protected override void GiveUp() => ShowRequestState(failed: true);

    void ShowRequestState(bool failed)
    {
        spinner.SetActive(!failed);
        this.failed.SetActive(failed);
    }

    /// <summary>The player has given up the search, and the server has yet to answer.</summary>
    public bool IsLeaving => exitPress is { IsCurrent: true };

    void OnExitRoom()
    {
        RoomsReturn.Current.SetSearch(givesUp: true);
        Press.Ask(ref exitPress, MahjongSocketCmd.HomeMatchExit);
        // A server that ignored the match request will not answer the exit either.
        if (HasGivenUp)
            App.SceneController.EnterHall();
    }

    // ---- slide in and out ----

    /// <summary>During the upgrade effect only the top bar slides in; the matching panels follow later.</summary>
    void SlideIn(bool withSearch)
    {
        rightBgTrans.Object.SetActive(withSearch);
        downRectTrans.Object.SetActive(withSearch);
        if (!stakesShown)
            Slide(topRectTrans, new(0, topRectTrans.Height));
        stakesShown = true;
        if (!withSearch || searchShown)
            return;
        searchShown = true;
        Slide(rightBgTrans, new(rightBgTrans.Width / 2, 0));
        Slide(downRectTrans, new(0, -BottomWay));

        void Slide(Transform part, Vector2 from)
        {
            var home = part.AnchoredPosition;
            part.AnchoredPosition = home + from;
            Stage.Tweens.Play(Tween.MoveAnchored(part, home, InTime).With(Eases.OutSine));
        }
    }

    void ShowMiss()
    {
        var done = effectEndAction;
        effectEndAction = null;
        done?.Invoke();
        AddSequence(
            Stage
                .Tweens.Sequence()
                .Append(Leave(rightBgTrans, new(rightBgTrans.Width, 0)))
                .Join(Leave(topRectTrans, new(0, topRectTrans.Height)))
                .Join(Leave(downRectTrans, new(0, -BottomWay)))
                .AppendCallback(() => App.WindowManager.CloseWindow(this))
        );

        static Tween Leave(Transform part, Vector2 way) =>
            Tween.MoveAnchored(part, part.AnchoredPosition + way, OutTime).With(Eases.InSine);
    }

    /// <summary>That players are being looked for, and for how long yet.</summary>
    void ShowSearching(bool on)
    {
        wordRoot.SetActive(on);
        downTips.SetActive(on);
    }

    /// <summary>Starts the characters' bounce loops once; they end with the window.</summary>
    void ShowWave()
    {
        if (waves)
            return;
        waves = true;
        const float hopTime = 0.2f,
            hopHeight = 10,
            rest = 1.5f;
        for (var i = 0; i < wordRoot.Transform.ChildCount; i++)
        {
            var sign = wordRoot.Transform.Child(i);
            Stage
                .Tweens.Sequence()
                .AppendInterval(hopTime * i)
                .Append(Tween.MoveLocalY(sign, hopHeight, hopTime))
                .Append(Tween.MoveLocalY(sign, 0, hopTime))
                .AppendInterval(rest - hopTime * i) // so that all loops take the same time
                .Loop();
        }
    }

    // ---- the seats ----

    public void ShowIcons(int count)
    {
        foreach (var icon in newMatchIcons)
            icon.Object.SetActive(false);
        for (var i = 0; i < count; i++)
        {
            var icon = GetMatchIcon(i);
            icon.Object.SetActive(true);
            icon.Reset();
            icon.Transform.AnchoredPosition = new(0, ((count - 1) / 2f - i) * IconPitch);
        }
        Load(newMatchIcons[0], PlayerInfoMgr.Instance.loginData.userInfo.avatarUrl, null);
        newMatchIcons[0].ChangeBg(true);
        newMatchIcons[0].PlayLoopAction();
    }

    NewMatchIcon GetMatchIcon(int index)
    {
        if (index == newMatchIcons.Count)
            newMatchIcons.Add(newMatchIconTemplate.Instantiate<NewMatchIcon>(avartarGroup));
        return newMatchIcons[index];
    }

    static void Load(NewMatchIcon icon, string url, Action? done)
    {
        if (url.Length == 0)
            icon.avatarImg.ShowDefaultImg();
        icon.avatarImg.SetAsyncUrl(url, done);
    }

    /// <summary>The table is full: its players turn up one after the other. <paramref name="endAction"/> runs as the window leaves.</summary>
    public void ShowMatchEffect(IReadOnlyList<Bean_Desk_PartnerInfo> datas, Action endAction)
    {
        RoomsReturn.Current.SetSearch(givesUp: false);
        List<Bean_Desk_PartnerInfo> players = [.. datas];
        var own = players.FindIndex(player => player.Uid == GameContext.Uid);
        if (own > 0)
            (players[0], players[own]) = (players[own], players[0]);

        effectEndAction = endAction;
        (imgCompleteCount, seated) = (0, false);
        App.SocketMessageHandler.LockByTime(LongestLoad); // no dice before the players are at the table
        matchEffectSeq?.Kill();
        matchEffectSeq = Stage.Tweens.Sequence().AppendInterval(LongestLoad).AppendCallback(StartShowEffect);
        AddSequence(matchEffectSeq);
        // The table may be full before the search was confirmed.
        if (newMatchIcons.Count < players.Count)
            ShowIcons(players.Count);
        for (var i = 1; i < players.Count; i++)
            Load(GetMatchIcon(i), players[i].AvtarUrl, OnGetImg);

        void OnGetImg()
        {
            if (++imgCompleteCount >= players.Count - 1)
                StartShowEffect();
        }

        // Pictures may still arrive after the wait has timed out.
        void StartShowEffect()
        {
            if (seated || !this.IsAlive())
                return;
            seated = true;
            EndSearch();
            ShowSearching(false);
            matchEffectSeq?.Kill();
            var end = 0f;
            for (var i = 1; i < players.Count; i++)
                end = newMatchIcons[i].ShowMatchEffect(FlipStep * (i - 1));
            App.SocketMessageHandler.LockByTime(end);
            AddSequence(Stage.Tweens.Sequence().AppendInterval(end).AppendCallback(ShowMiss));
        }
    }

    // ---- upgrade effect ----

    void ShowUpgradeEffect(BeanHomeDetail last, BeanHomeDetail now)
    {
        centerGroup.SetActive(false);
        requestGroup.SetActive(false);
        ShowBaseScore(last);
        txtSeq?.Kill();
        txtSeq = Stage
            .Tweens.Sequence()
            .AppendInterval(1)
            .AppendCallback(() =>
            {
                levelUpgrade.Object.SetActive(true);
                levelUpgrade.Play("pzshx");
            })
            .AppendInterval(0.15f)
            .AppendCallback(() => ShowBaseScore(now))
            // The server should have answered by now; without an answer the player can at least leave.
            .AppendInterval(2)
            .AppendCallback(() =>
            {
                if (!searchShown)
                    Open([]);
            });
    }

    void OnUpgradeShown() => levelUpgrade.Object.SetActive(false);

    protected override void OnDestroy()
    {
        txtSeq?.Kill();
        base.OnDestroy();
    }
}
