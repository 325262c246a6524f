namespace Lumora.Client.Economy;

/// <summary>
/// Merging the app account into the mini-program account. The merge is switched off: its button stays hidden, its state is not
/// fetched, and start-up does not call <see cref="Init"/>. Patches can run it.
/// </summary>
public sealed class CombineMgr : Singleton<CombineMgr>
{
    static readonly bool switchedOn = false;

    JsonNode? carnivalCombineInfo;
    bool hasInit;

    /// <summary>A merge was started on this device and its outcome has not been told yet.</summary>
    public static bool IsCombining
    {
        get => App.LocalStorage.GetBool(LocalStorageKey.IsCombining);
        set => App.LocalStorage.SetBool(LocalStorageKey.IsCombining, value);
    }

    public void Init()
    {
        if (hasInit)
            return;
        hasInit = true;
        App.MessageCenter.AddListener(HttpMsg.CarnivalCombine, OnCarnivalCombine);
        App.MessageCenter.AddListener(HttpMsg.CarnivalCombineUserInfo, OnCombineUserInfo);
    }

    public bool CheckShowCombineBtn() => switchedOn && carnivalCombineInfo != null;

    public void CheckShowCombineTips()
    {
        if (IsCombining)
            GetCombineInfo();
    }

    public void GetCombineInfo()
    {
        if (switchedOn)
            MahjongHttpCmd.CarnivalCombine();
    }

    public long GetCombineTargetUid() => carnivalCombineInfo.Long("uid");

    public void OnCombine()
    {
        if (carnivalCombineInfo != null)
            MahjongHttpCmd.CarnivalCombineUserInfo(GetCombineTargetUid());
    }

    void OnCarnivalCombine(object? body)
    {
        var answer = Json.Parse(body);
        if (answer.Int("code", -1) == 0 && answer.Object("data") is { } data)
            carnivalCombineInfo = data;
        if (IsCombining)
            TellOutcome(carnivalCombineInfo.Int("bindState"), carnivalCombineInfo.Int("bindMode"));
        IsCombining = false;
        App.WindowManager.GetWindow<CarnivalEntranceWindow>(WindowConst.CarnivalEntranceWindow)?.CheckShowCombineBtn();
    }

    /// <param name="state">1 when the accounts are merged, -1 when the player has stopped it.</param>
    /// <param name="mode">0 when he is signed in to the account that is gone.</param>
    static void TellOutcome(int state, int mode)
    {
        if (state == -1)
            GameUtils.ToastTips("很遗憾，您终止了账号合并操作，账号合并失败!");
        else if (state == 1 && mode != 0)
            GameUtils.ToastTips("您已完成账号合并操作");
        else if (state == 1)
            App.WindowManager.Open(
                WindowConst.TipsWindow,
                new TipsData
                {
                    tipsLabel = "恭喜您已完成账号合并操作，请重新登录游戏，刷新\n账号最新状态!",
                    sureFunc = () =>
                    {
                        App.ConnManager.ClearSession();
                        GameUtils.Logout(false);
                    },
                }
            );
    }

    void OnCombineUserInfo(object? body)
    {
        if (CarnivalUserInfo.ReadAll(Json.Parse(body)).FirstOrDefault(user => user.uid == GetCombineTargetUid()) is { } target)
            App.WindowManager.Open(WindowConst.CombineInfoWindow, target.uid, target.nickname);
    }
}
