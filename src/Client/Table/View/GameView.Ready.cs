using Google.Protobuf.Collections;
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.Table;

/// <summary>Arrows over the tiles whose discard leaves a ready hand.</summary>
public partial class GameView
{
    readonly Dictionary<int, TingFanInfo> totalTingListMap = [];
    int maxTotalMulti;

    public virtual void UpdateHandCardTingFire() { }

    public virtual void ShowTingMark()
    {
        using var sample = PerformanceUtils.StartSampler("GameView_ShowTingMark");
        HideTingMark();
        if (IsWinOffered || Model is not { handCardTingInfo: { } ting } || GetIFrontHandView() is not { } hand)
            return;
        var tiles = hand.GetHandCards().Values;
        if (!HandSize.HasExtraTile(tiles.Count) || hand.GetViewAb().GetScmjAb()?.hasHuPai == true)
            return;
        int[] discards = [.. ting.TingAllInfoMap.Keys.Union(ting.TingListMap.Keys)];
        // Ignore a record that belongs to an earlier hand.
        if (discards.Any(cid => cid != 0 && tiles.All(tile => tile.Cid != cid)))
            return;
        CountPatterns(ting);
        var level = App.ConnManager.GetCurServerType() == ServerType.Level;
        foreach (var tile in tiles.Where(tile => discards.Contains(tile.Cid)))
        {
            if (hand.GetCardBySid(tile.Sid) is not { } card)
            {
                HideTingMark();
                return;
            }
            // Created even in the level mode; otherwise the advice below would create it, visible.
            card.SetTingArrowVisible(true);
            ShowPattern(card);
            if (level)
                card.SetTingArrowVisible(false);
        }
        NewCalcBestChoose(ting);
    }

    /// <summary>Arrows, and perhaps the names of patterns, stand over the own tiles.</summary>
    public bool ShowsTingMarks
    {
        get
        {
            // Asked in each frame, so it must not allocate an enumerator.
            var cards = GetIFrontHandView()?.Cards;
            for (var i = 0; i < cards?.Count; i++)
                if (cards[i].ShowsTingArrow)
                    return true;
            return false;
        }
    }

    public virtual void HideTingMark()
    {
        GetIFrontHandView()?.HideAllTingArrow();
        HideBestChoose();
    }

    // ---- patterns ----

    void CountPatterns(Bean_Desk_HandCardTingInfo ting)
    {
        totalTingListMap.Clear();
        maxTotalMulti = 0;
        if (!GameUtils.IsTestMode(GameUtils.TestModeType.Percent, [PlayerInfoMgr.Instance.loginData?.fc?.zpwxhTingFan ?? 0]))
            return;
        foreach (var cid in ting.TingListMap.Keys)
            SetTingCardMultiFan(ting.TingListMap, cid);
        foreach (var cid in ting.TingAllListMap.Keys.Except(ting.TingListMap.Keys))
            SetTingCardMultiFan(ting.TingAllListMap, cid);
    }

    /// <summary>Sums up the winning tiles that discarding <paramref name="cid"/> leads to.</summary>
    public void SetTingCardMultiFan(MapField<int, Bean_Card_Ting_List> list, int cid)
    {
        if (list.GetValueOrDefault(cid)?.BeanCardTingInfo is not { } waits)
            return;
        var multi = waits.Select(wait => wait.Multi).DefaultIfEmpty().Max();
        var best = waits
            .Where(wait => wait.Multi == multi)
            .SelectMany(wait => wait.AllFanDetail)
            .Where(fan => fan.Point > 0)
            .MaxBy(fan => fan.Point);
        var total = waits.Sum(wait => wait.RemainCount * wait.Multi);
        totalTingListMap[cid] = new(multi, best?.FanType ?? 0, total);
        maxTotalMulti = Math.Max(maxTotalMulti, total);
    }

    /// <summary>Names the pattern over the most valuable discards, in the two unlimited games whose patterns have points.</summary>
    void ShowPattern(ITingCard card)
    {
        if (
            Model?.homeInfo?.Category is not ((int)GameType.TYPE_CRAZYMJ or (int)GameType.TYPE_CRAZYMJ_BUXIPAI)
            || !totalTingListMap.TryGetValue(card.GetCardCid(), out var leads)
        )
            return;
        if (leads.totalMulti < maxTotalMulti)
            return;
        var least = PlayerInfoMgr.Instance.loginData?.sw?.tingShowMinFan ?? 0;
        if (least <= 0 || App.FanDesMgr.GetFanMultiById(leads.fan) < least)
            return;
        card.SetTingFanKind(leads.fan);
        card.SetTingFanVisible(true);
    }

    // ---- the panel of waiting tiles ----

    [CalledByPatches]
    public void ShowCardsTingPanel(int cid, bool isByTips)
    {
        if (IsCoinMatch || IsFriendRoom)
            App.ViewManager.Open(ViewConst.CardTing, cid, isByTips);
    }

    /// <summary>Refreshes the panel where it is open.</summary>
    public virtual void UpdateCardsTingPanel(int cid, bool isByTips)
    {
        if (App.ViewManager.IsShow(ViewConst.CardTing))
            App.ViewManager.GetView<CardTingPanel>(ViewConst.CardTing)?.ShowTingInfo(cid, isByTips);
    }

    [CalledByPatches]
    public void HideCardTing() => App.ViewManager.Close(ViewConst.CardTing);

    public virtual void HideCardsTingPanel()
    {
        if (!App.ViewManager.IsShow(ViewConst.CardTing))
            return;
        App.ViewManager.Close(ViewConst.CardTing);
        Log.Debug("关闭听牌界面9");
    }
}
