using System.Numerics;

namespace Lumora.Client.Lobby;

/// <summary>The bar with its progress line and knob, and the list of the match's rounds.</summary>
public sealed partial class RecordWindow
{
    const float SlideTime = 0.3f,
        SlideWay = 106,
        KnobMargin = 35,
        RowHeight = 51,
        ListPadding = 40,
        MostListHeight = 485;

    /// <summary>A drag reaches the end of the replay this far before the screen's edge.</summary>
    const float DragMargin = 30;

    /// <summary>All that can be pressed. It is away while a window covers the table and has buttons of its own.</summary>
    public SceneObject controlLayer = null!;

    /// <summary>What the players were offered. It lies above the table's windows, too.</summary>
    public CanvasGroup Offers = null!;
    public CanvasGroup gBkg = null!;
    public Transform progressBar = null!,
        progGroup = null!,
        replayScrollerGroup = null!;
    public BaseDragButton progressBtn = null!,
        progressLine = null!;
    public Text progTxt = null!,
        roundNum = null!;
    public SceneObject listBtn = null!;

    /// <summary>Covers the table while the bar is hidden, so that a tap anywhere brings it back.</summary>
    public SceneObject showBarArea = null!;
    public ScrollerList replayList = null!;

    bool isGroupShow = true;
    Sequence? slide;

    /// <summary>The position in the match of the round that is marked in the list.</summary>
    public int PickedRound { get; private set; }

    static float ScreenWidth => App.DeviceManager.GetScreenWidth();
    float BarY => -App.DeviceManager.GetScreenHeight() / 2 - (isGroupShow ? 0 : SlideWay);

    /// <summary>Whether a point lies strictly inside a rectangle of that size around the origin.</summary>
    [CalledByPatches]
    public static bool isPositionInArea(Vector2 pos, Vector2 area) => MathF.Abs(pos.X) < area.X / 2 && MathF.Abs(pos.Y) < area.Y / 2;

    static readonly string[] results =
    [
        WindowConst.RoundResult,
        WindowConst.ScmjRoundResult,
        WindowConst.FinalResult,
        WindowConst.ScmjFinalResult,
    ];

    /// <summary>What the replay shows by itself, and what lies above its controls.</summary>
    static readonly string[] played =
    [
        .. results,
        WindowConst.Record,
        WindowConst.RoundKaiMa,
        WindowConst.JihuKaima,
        WindowConst.Kaima,
        WindowConst.LiuJuWindow,
        WindowConst.ScmjRoundChaJiao,
        WindowConst.DisbandVote,
        WindowConst.BigWinShareWindow,
        WindowConst.ToastWindow,
        WindowConst.NetToastWindow,
        WindowConst.RequstMaskWindow,
    ];

    protected override void OnFrame()
    {
        // A question or a profile covers the table, and the player would miss what is played meanwhile.
        var reads = App.WindowManager.HasOpenExcept(played);
        if (isPlaying && reads)
        {
            Pause();
            ShowPlayerPanel();
        }
        Offers.Alpha = reads ? 0 : 1;
        var covered = reads || results.Any(App.WindowManager.IsShow);
        if (covered != controlLayer.ActiveSelf)
            return;
        controlLayer.SetActive(!covered);
        if (!covered && !isPlaying)
            ShowPlayerPanel();
    }

    public void OnHS()
    {
        if (isGroupShow)
            HidePlayerPanel();
        else
            ShowPlayerPanel();
        HideRoundList();
    }

    public void ShowPlayerPanel() => SlideBar(true);

    public void HidePlayerPanel() => SlideBar(false);

    void SlideBar(bool shown)
    {
        isGroupShow = gBkg.BlocksPresses = shown;
        progGroup.Object.SetActive(shown);
        progressBtn.Object.SetActive(shown);
        showBarArea.SetActive(!shown);
        Cancel(ref slide);
        slide = Stage.Tweens.Play(Tween.MoveLocalY(gBkg.Transform, BarY, SlideTime)).Join(Tween.FadeGroup(gBkg, shown ? 1 : 0, SlideTime));
        AddSequence(slide);
    }

    // ---- progress ----

    void UpdateProgress()
    {
        if (frame < 0 || totalFrame <= 0)
            progTxt.Value = "";
        else
            ShowProgress(ScreenWidth * frame / FrameCount);
    }

    void ShowProgress(float width)
    {
        progTxt.Value = $"{frame}/{FrameCount}";
        progressBar.Width = width;
        var x = Math.Clamp(width, KnobMargin, ScreenWidth - KnobMargin) - ScreenWidth / 2;
        App.DisplayUtils.SetLocalPosX(progressBtn.Transform, x);
        App.DisplayUtils.SetLocalPosX(progGroup, x);
    }

    protected override void OnStart()
    {
        base.OnStart();
        foreach (var handle in (BaseDragButton[])[progressBtn, progressLine])
        {
            var trigger = handle.Object.AddComponent<EventTrigger>();
            trigger.Add(PointerKind.Down, _ => OnPress());
            trigger.Add(PointerKind.Up, _ => OnRelease());
            handle.m_OnDragEvent.AddListener(OnDrag);
        }
        // A press on the line jumps there.
        progressLine.Object.GetComponent<EventTrigger>()!.Add(PointerKind.Down, OnDrag);
    }

    void OnPress()
    {
        HideRoundList();
        Stop();
    }

    void OnDrag(PointerEvent pointer)
    {
        var x = Math.Clamp(pointer.Pixels.X * ScreenWidth / Stage.Host.Screen.Width, 0, ScreenWidth);
        frame = Math.Min(FrameCount, (int)(x / (ScreenWidth - DragMargin) * FrameCount));
        ShowProgress(x);
    }

    void OnRelease() => GotoAndStop();

    // ---- rounds ----

    void FillRoundList()
    {
        var codes = Replay.recordList is [_, ..] fetched
            ? fetched.Select(round => round.PlayCode)
            : Enumerable.Range(0, Replay.longRecordList?.Length ?? 0).Select(position => (long)position);
        RecordListItemData[] rounds = [.. codes.Select((code, position) => new RecordListItemData().SetData(position, code)).Reverse()];
        listBtn.SetActive(rounds.Length > 0);
        PickedRound = Replay.recordIndex;
        roundNum.Value = (PickedRound + 1).ToString();
        replayScrollerGroup.Height = MathF.Min(RowHeight * rounds.Length + ListPadding, MostListHeight);
        // The marked round comes into view, at the lower edge.
        var below = RowHeight * (rounds.Length - PickedRound) - (MostListHeight - ListPadding);
        replayList.Transform.AnchoredPosition = new(0, MathF.Max(0, below));
        replayScrollerGroup.Object.SetActive(true);
        replayList.SetData(rounds);
        HideRoundList();
    }

    public void OnListBtn() => replayScrollerGroup.Object.SetActive(!replayScrollerGroup.Object.ActiveSelf);

    void HideRoundList() => replayScrollerGroup.Object.SetActive(false);

    public void OnItemClick(int index)
    {
        PickedRound = Replay.recordIndex = Math.Max(0, index);
        foreach (var row in replayList.GetItems().Cast<RecordListItem>())
            row.SetSelected(row.GetRecordIndex() == PickedRound);
        OnChange();
    }

    /// <summary>Loads the picked round, which opens the table and this window again.</summary>
    void OnChange()
    {
        roundNum.Value = (PickedRound + 1).ToString();
        HideRoundList();
        Stop();
        Reset();
        RestoreCategory();
        if (Replay.recordList?.ElementAtOrDefault(PickedRound) is { } round)
        {
            ReplayLoader.Pull(new ReplayInfo().SetData(round.Time, round.PlayCode, Replay.battleId));
            TableNow.View?.GetCompt()?.ClearSequences();
        }
        else if (Replay.longRecordList?.ElementAtOrDefault(PickedRound) is { } packed)
            ReplayLoader.OpenPacked(packed);
    }
}
