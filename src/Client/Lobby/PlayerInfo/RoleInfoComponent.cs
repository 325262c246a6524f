using System.Globalization;

namespace Lumora.Client.Lobby;

/// <summary>The profile tab of the player-information window. This file: the totals and the card of each game.</summary>
public sealed partial class RoleInfoComponent : BaseBehaviour
{
    const string NoData = "暂无数据";
    const int DeskType = 1,
        TabsInView = 5;
    const float TabWidth = 146,
        HandLeft = -375,
        MeldWidth = 158,
        TileWidth = 50;

    /// <summary>Rounds, win rate, recent win rate and biggest win over all games.</summary>
    public Text AllTxt0 = null!,
        AllTxt1 = null!,
        AllTxt2 = null!,
        AllTxt3 = null!;

    /// <summary>Rounds, win rate, best multiple and best pattern of the selected game.</summary>
    public Text Txt0 = null!,
        Txt1 = null!,
        Txt2 = null!,
        Txt3 = null!;
    public Image gamePicture = null!;
    public SceneObject noHand = null!;
    public Transform parentTransForm = null!,
        CardGroup = null!;
    public Template TabTemplate = null!,
        frontFuuroItemTemplate = null!,
        frontOpenHandCardItemTemplate = null!;

    readonly List<SScrollerBarRender> GameTabList = [];
    List<int> GameTabIds = [];
    ScoreInfoResultData score = new();
    long ScoreUid;
    int CurTab;
    bool FirstOpenUI;

    public bool IsMyInfo => ScoreUid == GameContext.Uid;

    static UserInfo Me => PlayerInfoMgr.Instance.loginData.userInfo;

    public void InitData()
    {
        FirstOpenUI = true;
        ScoreUid = RoleInfoManager.Instance.CurScoreUid;
        score = PlayerInfoMgr.Instance.ScoreData ?? new();
        Listen(EventConst.UpdateNickName, OnUpdateNickName);
        Listen(EventConst.UpdateAvatar, OnUpdateAvatar);
        GameTabIds =
        [
            .. Me.GetGoldTypes()
                .Values.Select(type => int.Parse(type, CultureInfo.InvariantCulture))
                .OrderByDescending(type => EntryOf(type)?.roundCount ?? 0),
        ];
        CurTab = TableNow.Overlay != null && TableNow.Room is { } room ? Math.Max(0, GameTabIds.IndexOf((int)room.category)) : 0;
    }

    public void OpenUI()
    {
        if (FirstOpenUI)
        {
            FirstOpenUI = false;
            BuildTabs();
            ShowHeader();
            UpdateInfoUI();
        }
        SetSelectIndex(CurTab);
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
            RoleInfoManager.Instance.CurGoldCacheData
        );

    // ---- the games ----

    void BuildTabs()
    {
        App.DisplayUtils.RemoveAllChild(parentTransForm);
        GameTabList.Clear();
        var changed = new UiEvent<int>();
        changed.AddListener(ChooseGame);
        foreach (var (i, game) in GameTabIds.Index())
        {
            var tab = TabTemplate.Instantiate<SScrollerBarRender>(parentTransForm);
            tab.InitWithData(
                new Dictionary<string, string> { ["des"] = GameUtils.GetCategroyDes((GameType)game), ["index"] = $"{i}" },
                changed
            );
            GameTabList.Add(tab);
        }
    }

    void OnLeft() => ChooseGame(CurTab - 1);

    void onRight() => ChooseGame(CurTab + 1);

    void ChooseGame(int index)
    {
        if (GameTabIds.Count == 0)
            return;
        SetSelectIndex((index + GameTabIds.Count) % GameTabIds.Count);
        Statistic.NewRoleInfo("2", "4", $"{GameTabIds[CurTab]}");
    }

    void SetSelectIndex(int index)
    {
        CurTab = index;
        foreach (var (i, tab) in GameTabList.Index())
        {
            tab.SetSelect(i == index);
            tab.Txt.Colour = RoleInfoTab.ColourOf(i == index);
        }
        ScrolllToIdx(index + 1);
        UpdateGameInfoUI();
    }

    void ScrolllToIdx(int idx)
    {
        ClearSequences();
        var place = parentTransForm.AnchoredPosition with { X = Math.Min(0, TabsInView - idx) * TabWidth };
        AddSequence(Stage.Tweens.Play(Tween.MoveAnchored(parentTransForm, place, 0.5f)));
    }

    void UpdateGameInfoUI()
    {
        App.DisplayUtils.RemoveAllChild(CardGroup);
        var game = GameTabIds.ElementAtOrDefault(CurTab);
        gamePicture.Sprite = gamePicture.World.Art.Has($"game-{game}") ? $"game-{game}" : "game-0";
        noHand.SetActive(true);
        if (EntryOf(game) is not { } entry)
        {
            Txt0.Value = Txt1.Value = Txt2.Value = Txt3.Value = NoData;
            return;
        }
        Txt0.Value = $"{entry.roundCount}";
        Txt1.Value = ProfileFigures.Rate(entry.winCount, entry.roundCount);
        Txt2.Value = App.StringUtils.NumberFormat(entry.maxFan) + "倍";
        Txt3.Value = ProfileFigures.PatternName(entry) is not "" and var name ? name : NoData;
        if (entry.cardList is { Length: > 0 } && Json.Parse(entry.cardList) is { } hand)
            ShowTiles(Numbers(hand.Get("handCardList")), entry, ShowMelds(Numbers(hand.Get("fuuroList"))));
    }

    static List<int> Numbers(JsonNode? list) => [.. list.Items().Select(item => item.AsInt())];

    /// <summary>Takes pairs of meld type and first tile, and returns where the melds end.</summary>
    float ShowMelds(List<int> pairs)
    {
        var x = HandLeft;
        foreach (var pair in pairs.Chunk(2))
        {
            if (pair is not [not 0 and var type, var first])
                continue;
            var tiles = Enumerable.Range(first, type == 1 ? 3 : 1).Select(cid => new Bean_Card_HandCardInfo { Cid = cid });
            var meld = frontFuuroItemTemplate.Instantiate<FrontFuuroItem>(CardGroup);
            meld.SetFuuroInfo(new() { Type = type, CardList = { tiles } });
            meld.Transform.LocalPosition = new(x, 0, 0);
            x += MeldWidth;
        }
        return x;
    }

    void ShowTiles(List<int> tiles, ScoreInfo entry, float afterMelds)
    {
        noHand.SetActive(tiles.Count == 0 && afterMelds == HandLeft);
        var wild = entry.ghost is { Length: > 0 } ? Numbers(Json.Parse(entry.ghost)) : [];
        var sorted = tiles.OrderBy(cid => !wild.Contains(cid)).ThenBy(cid => cid).ToList();
        var winning = sorted.IndexOf(entry.winCard);
        var start = afterMelds + 40;
        var placed = 0;
        foreach (var (i, cid) in sorted.Index())
        {
            var tile = frontOpenHandCardItemTemplate.Instantiate<FrontOpenCard>(CardGroup);
            tile.SetCardInfo(new Bean_Card_HandCardInfo { Cid = cid });
            tile.SetGhostFlag(wild.Contains(cid), true);
            tile.SetHu(i == winning);
            tile.Transform.LocalPosition = new(start + (i == winning ? TileWidth * sorted.Count - 40 : TileWidth * placed++), 0, 0);
        }
    }
}
