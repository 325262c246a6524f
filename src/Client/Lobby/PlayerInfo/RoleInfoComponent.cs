namespace Lumora.Client.Lobby;

/// <summary>The profile tab of the player-information window. This file: the totals and the statistics of each game.</summary>
public sealed partial class RoleInfoComponent : BaseBehaviour
{
    const int DeskType = 1;

    /// <summary>Rounds, win rate, recent win rate and biggest win over all games.</summary>
    public Text AllTxt0 = null!,
        AllTxt1 = null!,
        AllTxt2 = null!,
        AllTxt3 = null!;
    public GameFiguresCard gameFigures = null!;

    List<int> GameTabIds = [];
    ScoreInfoResultData score = new();
    long ScoreUid;
    bool FirstOpenUI;

    public bool IsMyInfo => ScoreUid == GameContext.Uid;

    static UserInfo Me => PlayerInfoMgr.Instance.loginData.userInfo;

    public void InitData()
    {
        FirstOpenUI = true;
        ScoreUid = App.RoleInfoManager.CurScoreUid;
        score = PlayerInfoMgr.Instance.ScoreData ?? new();
        Listen(EventConst.UpdateNickName, OnUpdateNickName);
        Listen(EventConst.UpdateAvatar, OnUpdateAvatar);
        GameTabIds = [.. GameFiguresCard.CoinGames.OrderByDescending(type => EntryOf(type)?.roundCount ?? 0)];
        gameFigures.OnGameChosen.AddListener(Statistic.ProfileGame);
    }

    public void OpenUI()
    {
        if (FirstOpenUI)
        {
            FirstOpenUI = false;
            gameFigures.Show(GameTabIds, EntryOf);
            ShowHeader();
            UpdateInfoUI();
        }
        else
            gameFigures.Reselect();
        SyncWechatInfoBtn.SetActive(IsMyInfo && InLobby && Android.GetChannel() == AndroidChannel.OFFICIAL);
    }

    public void Close()
    {
        App.MessageCenter.RemoveListener(EventConst.UpdateNickName, OnUpdateNickName);
        App.MessageCenter.RemoveListener(EventConst.UpdateAvatar, OnUpdateAvatar);
    }

    ScoreInfo? EntryOf(int game) => score.GetCurScoreInfoByCategory(ScoreUid, DeskType, game, true);

    void UpdateInfoUI() =>
        (AllTxt0.Value, AllTxt1.Value, AllTxt2.Value, AllTxt3.Value) = ProfileFigures.Of(
            ScoreUid,
            score,
            GameTabIds,
            App.RoleInfoManager.CurGoldCacheData
        );
}
