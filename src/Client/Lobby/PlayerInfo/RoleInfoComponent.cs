namespace Lumora.Client.Lobby;

/// <summary>The profile tab of the player-information window. This file: the totals and the statistics of each game.</summary>
public sealed partial class RoleInfoComponent : BaseBehaviour
{
    /// <summary>Rounds, win rate, recent win rate and biggest win over all games.</summary>
    public Text AllTxt0 = null!,
        AllTxt1 = null!,
        AllTxt2 = null!,
        AllTxt3 = null!;
    public GameFiguresCard gameFigures = null!;

    /// <summary>In place of the figures until they are known.</summary>
    public SceneObject loadingTip = null!;

    List<int> GameTabIds = [];
    ScoreInfoResultData score = new();
    long ScoreUid;
    bool FirstOpenUI;

    public bool IsMyInfo => ScoreUid == GameContext.Uid;

    static UserInfo Me => PlayerInfoMgr.Instance.loginData.userInfo;

    protected override void OnCreate()
    {
        base.OnCreate();
        gameFigures.OnGameChosen.AddListener(Statistic.ProfileGame);
    }

    public void InitData()
    {
        Listen(EventConst.UpdateNickName, OnUpdateNickName);
        Listen(EventConst.UpdateAvatar, OnUpdateAvatar);
        ShowPlayer();
    }

    /// <summary>Reads what is known of the player. The tab shows it when it is opened next.</summary>
    public void ShowPlayer()
    {
        FirstOpenUI = true;
        ScoreUid = App.RoleInfoManager.CurScoreUid;
        score = PlayerInfoMgr.Instance.ScoreData ?? new();
        GameTabIds =
        [
            .. GameFiguresCard.GamesOf(score, ScoreUid, (int)HomeType.GoldGame).OrderByDescending(type => EntryOf(type)?.roundCount ?? 0),
        ];
    }

    public void OpenUI()
    {
        var isLoading = App.RoleInfoManager.IsLoading;
        loadingTip.SetActive(isLoading);
        gameFigures.Object.SetActive(!isLoading);
        if (FirstOpenUI)
        {
            FirstOpenUI = false;
            ShowHeader();
            if (!isLoading)
            {
                gameFigures.Show(GameTabIds, EntryOf);
                UpdateInfoUI();
            }
        }
        else if (!isLoading)
            gameFigures.Reselect();
        SyncWechatInfoBtn.SetActive(IsMyInfo && InLobby && ProfileChanges.HasMessenger && Android.GetChannel() == AndroidChannel.OFFICIAL);
    }

    public void Close()
    {
        App.MessageCenter.RemoveListener(EventConst.UpdateNickName, OnUpdateNickName);
        App.MessageCenter.RemoveListener(EventConst.UpdateAvatar, OnUpdateAvatar);
    }

    /// <summary>Only coin tables count, as the page says.</summary>
    ScoreInfo? EntryOf(int game) => score.GetCurScoreInfoByCategory(ScoreUid, (int)HomeType.GoldGame, game);

    void UpdateInfoUI() =>
        (AllTxt0.Value, AllTxt1.Value, AllTxt2.Value, AllTxt3.Value) = ProfileFigures.Of(
            [.. GameTabIds.Select(EntryOf).OfType<ScoreInfo>()],
            App.RoleInfoManager.CurGoldCacheData,
            score.bigWinInfo
        );
}
