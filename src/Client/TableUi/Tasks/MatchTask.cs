using System.Numerics;

namespace Lumora.Client.TableUi;

/// <summary>The task badge of a coin match: a gift box with a sliding panel. A click on the box claims a finished task.</summary>
public sealed class MatchTask : OverlayElement, IDismissible
{
    const int NoTask = -1;
    const float ClosedX = -300,
        SlideTime = 0.5f,
        NewTaskTime = 3;

    /// <summary>How the box shakes: where it turns to, in degrees, and in how many seconds. It rests before it shakes again.</summary>
    static readonly (float Degrees, float Seconds)[] shakes = [(-10, 0.05f), (10, 0.1f), (-10, 0.1f), (10, 0.1f), (0, 0.05f)];
    const float ShakePause = 2;

    /// <summary>How far the amount rises over the box, in how many seconds, and for how many it then stays.</summary>
    const float TipRise = 20,
        TipRiseTime = 0.5f,
        TipStayTime = 0.5f;

    public Text Title = null!,
        ProgressTxt = null!,
        RewardTxt = null!;
    public Image RewardIcon = null!,
        flyingReward = null!;
    public Bezier2Tween GetRewardEffect = null!;
    public Transform ProgressImg = null!,
        OpenGameObj = null!,
        Box = null!;
    public SceneObject SaoGuang = null!,
        RewardEffect = null!;
    public ArtNumber PlayerTip = null!;

    Sequence? slide,
        shake;
    MatchTaskInfo? claimed;

    public MatchTaskInfo? matchTaskInfo { get; private set; }
    public bool IsOpen { get; private set; }

    /// <summary>A coin round has ended and no new one has begun, so the side menu warns of the task before leaving.</summary>
    public static bool IsCanShowPop
    {
        get => Stage.Current.Single<Allowed>().Pop;
        set => Stage.Current.Single<Allowed>().Pop = value;
    }

    public override void Open() => Listen(SocketMsg.PushAppTask2Info, OnPushAppTask2Info);

    public override void FitScreen() => App.DisplayUtils.SetLocalPosY(Transform, LeftEdgeHeight);

    public void OnPushAppTask2Info(object? body)
    {
        if (body is not PbMessage { PushAppTask2Info: { } push } || push is { Id: not NoTask, State: MatchTaskInfo.Claimed })
            return;
        var task = push.Id == NoTask ? null : MatchTaskInfo.Read(push);
        if (task != null && task == matchTaskInfo)
            return; // it comes again after each connection
        matchTaskInfo = task;
        Log.Debug(
            $"对局任务信息Id:{push.Id}\nCondition:{push.Condition}\nName:{push.Name}\nTips:{push.Tips}\nLimit:{push.Limit}"
                + $"\nProgress:{push.Progress}\nState:{push.State}\nReward_id:{task?.Reward_id}\nReward_num:{task?.Reward_num}"
        );
        Object.SetActive(push.Id != NoTask);
        UpdateInfo();
    }

    public void UpdateInfo()
    {
        if (matchTaskInfo is not { } task)
            return;
        var done = task.Limit > 0 ? Math.Clamp((float)task.Progress / task.Limit, 0, 1) : 0;
        ProgressImg.Width = done * ProgressImg.Parent!.Width;
        ProgressImg.Object.SetActive(task.Progress > 0);
        if (task.Progress == 0 || task.CanClaim)
            ShowNewTask();
        SetShaking(task.CanClaim);
        Title.Value = task.Title;
        ProgressTxt.Value = $"{task.Progress}/{task.Limit}";
        RewardTxt.Value = App.StringUtils.ConvertToChineseUnit(task.Reward_num);
        if ((RewardType)task.Reward_id is var kind and (RewardType.Coin or RewardType.Diamond))
            RewardIcon.Sprite = kind == RewardType.Coin ? "jinbi" : "zuanshi";
        Log.Debug($"对局任务奖励：{task.Reward_num}");
        UpdateBoxIcon();
    }

    public void UpdateBoxIcon()
    {
        var done = matchTaskInfo is { IsDone: true };
        SaoGuang.SetActive(done && IsOpen);
        RewardEffect.SetActive(done);
    }

    /// <summary>The panel slides out for a while by itself, unless the player has opened it.</summary>
    public void ShowNewTask()
    {
        if (IsOpen && !Overlay.notices.Has(this))
            return;
        Overlay.notices.Add(
            this,
            NoticeRank.Tip,
            SlideTime + NewTaskTime,
            on =>
            {
                if (on)
                {
                    IsOpen = true;
                    Slide(0);
                }
                else if (IsOpen) // the player may be closing it
                    Slide(ClosedX).AppendCallback(() => Settle(false));
            }
        );
    }

    public void ShowOpen() => Slide(0).AppendCallback(() => Settle(true));

    public void ShowClose()
    {
        if (IsOpen)
            Slide(ClosedX).AppendCallback(() => IsOpen = false);
    }

    /// <summary>A panel that has slid out by itself goes by itself.</summary>
    public bool Dismiss()
    {
        if (!IsOpen || Overlay.notices.Has(this))
            return false;
        ShowClose();
        return true;
    }

    Sequence Slide(float to)
    {
        slide?.Kill();
        return slide = Owned().Append(Tween.MoveLocalX(OpenGameObj, to, SlideTime));
    }

    void Settle(bool open)
    {
        // Before the flag changes: only a panel that slid out by itself shows the sweep of light.
        UpdateBoxIcon();
        IsOpen = open;
    }

    void SetShaking(bool shaking)
    {
        shake?.Kill();
        Box.LocalRotation = default;
        if (!shaking)
            return;
        shake = Owned();
        foreach (var (degrees, seconds) in shakes)
            shake.Append(Tween.Rotate(Box, new(0, 0, degrees), seconds));
        shake.AppendInterval(ShakePause).Loop();
    }

    Sequence Owned()
    {
        var sequence = Stage.Tweens.Sequence();
        sequence.Owner = this;
        return sequence;
    }

    public void OnClick()
    {
        Statistic.MatchTaskBox();
        var wasOpen = IsOpen;
        Overlay.notices.Dismiss(this); // from here on the player opens and closes it
        if (wasOpen)
            ShowClose();
        else
            ShowOpen();
        Claim();
    }

    /// <summary>A result covers the chest: a full one is emptied before the player leaves for the lobby.</summary>
    public void EmptyBefore(Action leave)
    {
        if (matchTaskInfo is { CanClaim: true } task)
            SmallPopWindow.ShowNotice(
                $"对局任务完成，宝箱里有{task.RewardText}！",
                "领取并返回",
                () =>
                {
                    Claim();
                    leave();
                }
            );
        else
            leave();
    }

    void Claim()
    {
        if (matchTaskInfo is not { CanClaim: true } task)
            return;
        Log.Debug("领取对局任务奖励");
        claimed = task;
        ListenOnce(SocketMsg.Res_AppTask2_GetAward, OnGetAppTaskAward);
        MahjongSocketCmd.Get_MatchTaskReward(task.Id);
    }

    public void Click2() => Statistic.MatchTaskDetails();

    void OnGetAppTaskAward(object? body)
    {
        if (body is not PbMessage { ResAppTask2GetAward.Awards: { Count: > 0 } awards })
        {
            Statistic.MatchTaskClaimed(granted: false);
            return;
        }
        // Credited at once: a balance that the server reports during the animation already includes the reward.
        foreach (var (item, amount) in awards)
            Payout.Credit((RewardType)item, amount);
        if (matchTaskInfo?.Id == claimed?.Id)
        {
            matchTaskInfo = null;
            ProgressTxt.Value = "已领取";
            SetShaking(false);
            UpdateBoxIcon();
        }
        PlayReward(awards.Last().Value);
        Statistic.MatchTaskClaimed(granted: true);
    }

    /// <summary>The amount rises over the box, and the reward flies in an arc to the player's seat.</summary>
    void PlayReward(int amount)
    {
        App.AudioManager.PlaySound(AudioPath.JinbihuodeNew);
        var tip = PlayerTip.Transform;
        var rest = PlayerTip.Transform.LocalPosition;
        PlayerTip.Object.SetActive(true);
        PlayerTip.SetText("+" + App.StringUtils.ConvertToChineseUnit(amount));
        Owned()
            .Append(Tween.MoveLocalY(tip, rest.Y + TipRise, TipRiseTime))
            .AppendInterval(TipStayTime)
            .AppendCallback(() =>
            {
                PlayerTip.Object.SetActive(false);
                tip.LocalPosition = rest;
            });

        flyingReward.Sprite = RewardIcon.Sprite;
        GetRewardEffect.EndPoint.Position = Overlay.seats.frontIcon.Transform.Position;
        GetRewardEffect.Object.SetActive(true);
        GetRewardEffect.Complete = () => GetRewardEffect.Object.SetActive(false);
        GetRewardEffect.Play();
    }

    sealed class Allowed
    {
        public bool Pop;
    }
}
