using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.Table;

/// <summary>The Sichuan family plays on after a win, so its patterns show at each one, and a round ends quietly.</summary>
public class ScmjGameViewCompt : BaseGameViewCompt
{
    /// <summary>Seconds that the open hands are seen before the result, and that pass between a win and its patterns.</summary>
    const float HandsTime = 2,
        EffectDelay = 0.7f;

    public override void Init(object?[] datas) => playType = PlayType.AreaSc;

    static ScmjGameControllerCompt? Rules =>
        App.ControllerManager.GetController<GameController>(ControllerConst.Game)?.GetCompt() as ScmjGameControllerCompt;

    public override void ShowGameEnd(PbMessage msg)
    {
        OpenHands(msg, isAni: true);
        AddSequence(Stage.Tweens.Sequence().AppendInterval(HandsTime).AppendCallback(() => AskResults(ScmjResultConst.HandleResult, msg)));
    }

    public override void ShowAllHandCardForReconnet(PbMessage msg) => OpenHands(msg, isAni: false);

    static void OpenHands(PbMessage msg, bool isAni)
    {
        if (msg.PushDeskRoundEndInfo?.BeanDeskSCMJRoundItemInfo is { } round)
            View?.ShowAllPlayersHandCard(round.HandCardInfoList, [], null, isAni, othersLater: 0);
    }

    public override void Clear(bool isByUpdate)
    {
        base.Clear(isByUpdate);
        Rules?.Clear();
    }

    /// <summary>Restores the masks for the missing suit and for a hand that has won.</summary>
    public override void HideActionSelectPanel()
    {
        Rules?.ShowMissCardMask();
        Rules?.ShowMask();
    }

    public override void OnUpdateView() => HideActionSelectPanel();

    // ---- patterns of a win ----

    public virtual void showHuEffect(
        Push_Desk_HuInfo data,
        float delay,
        AniCallBack.CompleteDelegate? complete = null,
        object? param = null
    )
    {
        if (!IsCoinMatch || !SeesPatterns || GetFanListFromHuInfo(data) is not { } list)
        {
            complete?.Invoke(param);
            return;
        }
        AddSequence(
            Stage
                .Tweens.Sequence()
                .AppendInterval(delay + EffectDelay)
                .AppendCallback(() =>
                {
                    if (View?.gameAniView is { } effects)
                        effects.PlayEndTipSpine(list, complete, param);
                    else
                        complete?.Invoke(param);
                })
        );
    }

    /// <summary>The patterns that a win shows; none where they are switched off. The local player's own one stands alone, in the middle.</summary>
    public virtual List<FanData>? GetFanListFromHuInfo(Push_Desk_HuInfo data)
    {
        if (!SeesPatterns)
            return null;
        var list = new List<FanData>();
        foreach (var (uid, win) in data.WinInfos)
        {
            var own = uid == GameContext.Uid;
            var type = PatternOf(win, own && win.MaxWin);
            if (type != YakuType.Fengding && !HasPicture(type))
                continue;
            if (own)
                return IsSmall(type) ? [] : [new(type, Direction.Unknown)];
            list.Add(new(type, Model?.GetPlayerRelativeDirection(uid) ?? Direction.Unknown));
        }
        if (list.Count == 1)
            list[0].flag = Direction.Unknown;
        return list;
    }

    static bool HasPicture(YakuType type) =>
        type is YakuType.Daiyaojiu or YakuType.Duanyaojiu || View?.gameAniView?.GetFanSkinName(type, Direction.Unknown) is { Length: > 0 };

    /// <summary>In the unlimited games small patterns come too often to be celebrated.</summary>
    static bool IsSmall(YakuType type)
    {
        var multi = App.FanDesMgr.GetFanMultiById((int)type);
        return GameUtils.IsCrazyMj() && multi >= 1 && multi <= PlayerInfoMgr.Instance.loginData?.fc?.wxhHuMulti;
    }

    static YakuType PatternOf(Bean_Desk_SimpleMultiInfo win, bool capped)
    {
        if (win.Heavenly >= 1)
            return YakuType.TianHu;
        if (win.Earthly >= 1)
            return YakuType.DiHu;
        if (win.FanType == (int)YakuType.XueLiuCommon && win.DaiYaojiu >= 1)
            return YakuType.Daiyaojiu;
        if (win.FanType == (int)YakuType.XueLiuCommon && win.DuanYaojiu >= 1)
            return YakuType.Duanyaojiu;
        if (!GameUtils.IsCrazyMj())
            return (YakuType)(win.AllFanDetail.Where(fan => fan.Point > 0).MaxBy(fan => fan.Point)?.FanType ?? win.FanType);
        // Pick any of the patterns that should play first.
        var ranked = win
            .AllFanDetail.Select(fan => (Type: (YakuType)fan.FanType, Priority: App.FanDesMgr.GetFanPlayPriorityById(fan.FanType)))
            .ToList();
        if (capped)
            ranked.Add((YakuType.Fengding, App.FanDesMgr.GetFengdingPriority()));
        if (ranked.Count == 0)
            return (YakuType)win.FanType;
        var first = ranked.Min(fan => fan.Priority);
        var best = ranked.Where(fan => fan.Priority == first).ToArray();
        return best[Stage.Current.Random.Next(best.Length)].Type;
    }
}
