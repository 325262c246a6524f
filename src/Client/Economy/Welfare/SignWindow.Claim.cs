namespace Lumora.Client.Economy;

/// <summary>Claiming the sign-in reward: single, or double for members, after a video or after a share.</summary>
public sealed partial class SignWindow
{
    const long ClaimGuardMs = 2000,
        ShortestShareMs = 2000;

    // Server milliseconds; 0 while no claim or share is under way.
    long lastRequstTime,
        lastShareTime;
    bool claimedDouble;

    static long Now => PlayerInfoMgr.Instance.GetServerTime();

    public override void OnCloseBkg()
    {
        if (CheckCanTouch(false))
            base.OnCloseBkg();
    }

    void BtnCloseHandler()
    {
        if (CheckCanTouch(true))
            OnCancel();
    }

    void OnCancel() => App.WindowManager.Close(WindowConst.SignWindow);

    bool CheckCanTouch(bool toast)
    {
        if (lastRequstTime == 0 || Now - lastRequstTime >= ClaimGuardMs)
            return true;
        if (toast)
            GameUtils.ToastTips("签到中请稍后");
        return false;
    }

    void BtnGetHandler()
    {
        if (!CheckCanTouch(true))
            return;
        if (!IsDue)
        {
            Statistic.SignInPlays(signin_num);
            OnCancel();
            App.MessageCenter.Dispatch(HallMsg.QUICK_START_GAME);
        }
        else if (!IsDoubled)
            DoSign(false);
        // Testers need not watch the video either.
        else if (IsMember || GlobalConst.Env == EnvName.GameOuter)
            DoSign(true);
        else
            PlayVideo();
    }

    void PlayVideo() =>
        GameUtils.ShowRewardVideo(
            () =>
            {
                Statistic.SignInVideo(signin_num, watched: true);
                DoSign(true);
            },
            () =>
            {
                Statistic.SignInVideo(signin_num, watched: false);
                // The player has chosen to watch it again.
                if (this.IsAlive())
                    PlayVideo();
            }
        );

    /// <summary>Doubles the reward for a share, which counts when the player comes back to the game.</summary>
    [CalledByPatches]
    public void ShareReward()
    {
        Statistic.SignInShared();
        if (!WeChatController.Instance.IsWeChatAppInstalled())
            return;
        lastShareTime = Now;
        ShareUtils.ShareGame();
    }

    void OnFocus(object? body)
    {
        if (lastShareTime == 0 || Now - lastShareTime <= ShortestShareMs)
            return;
        lastShareTime = 0;
        DoSign(true);
    }

    void DoSign(bool twice)
    {
        lastRequstTime = Now;
        claimedDouble = twice;
        App.SignManager.Claim(twice);
    }

    void OnClaimed(object? body)
    {
        lastRequstTime = 0;
        if (Json.Parse(body) is not { } answer)
            return;
        if (answer.Int("code", -1) == 0)
            Statistic.SignInClaimed(signin_num, claimedDouble);
        OnCancel();
    }
}
