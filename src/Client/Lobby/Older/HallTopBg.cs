using System.Numerics;

namespace Lumora.Client.Lobby;

/// <summary>The older lobby's top bar: the player or the way back, the balances, and the app-guide entry with its countdown.</summary>
public sealed class HallTopBg : BaseBehaviour
{
    public SceneObject avatarNode = null!,
        backBtn = null!,
        appGuide = null!,
        goldNode = null!,
        levelNode = null!;
    public Transform appGuideBtn = null!,
        appGuideBg = null!;
    public Text appGuideTxt = null!;

    Sequence? appGuideBtnSqe;

    /// <summary>The bubble counts down to the next award.</summary>
    bool timeInterval;
    long secondsShown;

    static AppGuideManager Guide => App.AppGuideManager;

    static long SecondsLeft => AppGuideData.SecondsUntil(Guide.appGuideData.nexttime);

    public void SetHallShowState(HallShowState state)
    {
        var gold = state == HallShowState.Gold;
        avatarNode.SetActive(gold);
        goldNode.SetActive(gold);
        backBtn.SetActive(!gold);
        levelNode.SetActive(!gold);
        UpdateAppGuide(true);
        // On Android it shows only once the awards have been answered, which calls UpdateAppGuide again.
        if (App.DeviceManager.GetRunningPlatform() == RunningPlatform.Android)
            appGuide.SetActive(false);
    }

    public void UpdateAppGuide(bool refresh)
    {
        appGuide.SetActive(avatarNode.ActiveSelf && Guide.ShowAppGuideBtn());
        StartAnimation();
        ShowAward(refresh);
    }

    /// <summary>Names the award that is due, or else counts down to the next.</summary>
    void ShowAward(bool refresh)
    {
        var text = Guide.GetAwardText();
        secondsShown = SecondsLeft;
        timeInterval = text == "" && secondsShown >= 1;
        if (timeInterval)
            text = App.DateUtils.GetFormatBySecond(secondsShown, DateStyle.LargestUnit) + "后可领";
        if (text != "")
            UpdateAppGuideBubble(text, refresh);
    }

    /// <summary>The entry wiggles for as long as it shows.</summary>
    void StartAnimation()
    {
        if (!appGuide.ActiveSelf)
        {
            appGuideBtnSqe?.Kill();
            (appGuideBtnSqe, appGuideBtn.LocalRotation) = (null, Vector3.Zero);
        }
        else if (appGuideBtnSqe == null)
        {
            appGuideBtnSqe = Stage.Tweens.Sequence();
            for (var i = 0; i < 2; i++)
                appGuideBtnSqe.Append(Turn(10, 0.15f)).Append(Turn(-10, 0.3f)).Append(Turn(0, 0.15f));
            AddSequence(appGuideBtnSqe.AppendInterval(3).Loop());
        }

        Tween Turn(float degrees, float seconds) => Tween.Rotate(appGuideBtn, new(0, 0, degrees), seconds);
    }

    void UpdateAppGuideBubble(string text, bool refresh)
    {
        if (text == appGuideTxt.Value && !refresh)
            return;
        appGuideTxt.Value = text;
        appGuideBg.SizeDelta = new(appGuideTxt.PreferredWidth + 20, 40);
        appGuideBg.Object.SetActive(true);
    }

    protected override void OnFrame()
    {
        if (timeInterval && SecondsLeft != secondsShown)
            ShowAward(refresh: false);
    }
}
