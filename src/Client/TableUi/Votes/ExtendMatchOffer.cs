using System.Collections;
using System.Numerics;
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>The offer to add rounds to a friend match: its button, the choice of how many, the vote's countdown and the success badge.</summary>
public sealed class ExtendMatchOffer : OverlayElement
{
    const int MostExtensions = 3;

    /// <summary>How far the button moves down for a guest, who has the way to his own game there.</summary>
    const float BelowWayHome = 47;

    const float ExtendTipTime = 2,
        ExtendSuccessTime = 2;

    static readonly string[] extendTxtArr =
    [
        "牌局马上就结束啦，想再玩就点我吧~",
        "开启后本局结束会直接再开启牌局~",
        "对局延长将随机坐庄，连庄次数重新记录",
    ];

    /// <summary>The choice buttons' x positions, by their number.</summary>
    static readonly float[][] extendBtnPos =
    [
        [0],
        [-100, 100],
        [-172, 0, 172],
    ];

    /// <summary>Holds the button, whose place the countdown takes: the server accepts one vote at a time.</summary>
    public SceneObject offer = null!;

    public SceneObject extendRoundBtn = null!,
        extendRoundPop = null!,
        extendRoundCd = null!,
        extendSuccImg = null!;
    public SceneObject[] extendRoundBtns = new SceneObject[3];
    public Text[] extendRoundBtnTxts = new Text[3];
    public Text extendRoundTxt = null!,
        extendRoundCdTxt = null!;

    /// <summary>Holds the button and the countdown.</summary>
    public Transform corner = null!;

    Vector2? home;

    /// <summary>The button or the countdown.</summary>
    public bool IsShown => extendRoundBtn.Active || extendRoundCd.Active;

    Routine? changeExtendTxtCor,
        extendRoundCdCor;

    /// <summary>The numbers of extra rounds that this server offers, as many as there are buttons.</summary>
    int[] ExtendChoices => [.. (GameUtils.extendRoundCfg.GetValueOrDefault($"{Room?.serverId}") ?? []).Take(extendRoundBtns.Length)];

    public override void Open()
    {
        Listen(HttpMsg.HttpServerInfoForExtend, OnServerInfoForExtend);
        var place = home ??= corner.AnchoredPosition;
        corner.AnchoredPosition = place - new Vector2(0, Visits.Current.IsGuest ? BelowWayHome : 0);
    }

    /// <summary>In the last round, where the server allows a longer match.</summary>
    public void Offer() =>
        ConfigCenter.Instance.GetConfigByName(
            ConfigConst.HomeConfig,
            text =>
            {
                if (!this.IsAlive())
                    return;
                var here = Json.Parse<BeanHomeRes>(text)?.data?.FirstOrDefault(room => room.serverId == Room?.serverId);
                if (here?.extendMatchNum is { } choices)
                    GameUtils.extendRoundCfg[here.serverId.ToString()] = choices;
                if (here is not { extendMatch: > 0 } || Model?.homeInfo is not { ExtendMatchTimes: < MostExtensions })
                    HideExtendRoundBtn();
                else
                    extendRoundBtn.SetActive(true);
            }
        );

    /// <summary>A player who comes back while the others vote is asked too.</summary>
    public override void Refresh()
    {
        // Within the last second nobody could answer any more.
        if (!IsFriendRoom || Model?.homeInfo?.ExtendMatchApplyInfo is not { RemainTime: >= 1000, Status: (int)ExtendMatchStatus.Open } wish)
            return;
        // The server accepts one answer per player, and none from the player who asked.
        if (wish.Sender != GameContext.Uid && !wish.Feedback.ContainsKey(GameContext.Uid))
            App.WindowManager.Open(WindowConst.ExtendRoundApply, wish);
        StartExtendRoundCd(wish.RemainTime);
    }

    public void HideExtendRoundBtn() => extendRoundBtn.SetActive(false);

    /// <summary>A server that is being shut down extends no match, so its state is fetched first.</summary>
    void OnClickExtendRound() => MahjongHttpCmd.GetServerInfoForExtend(App.GlobalData.VerClient);

    void OnServerInfoForExtend(object? msg)
    {
        if (HttpManager.ConvertResData<BaseHttpResponse<BeanResGetServer>>(msg) is not { code: 0, data: { } list })
            return;
        App.ConnManager.SetServerList(list.AllServers());
        if (!App.ConnManager.GetIsCurServerReady())
        {
            GameUtils.ToastTips("当前服务器正在维护中，不支持延长对局");
            HideExtendRoundBtn();
        }
        // The round may have ended while the answer was on its way.
        else if (extendRoundBtn.ActiveSelf)
            OnClickExtendBtn();
    }

    void OnClickExtendBtn()
    {
        if (extendRoundPop.ActiveSelf)
            HideExtendRoundPop();
        else
            ShowExtendRoundPop();
    }

    public void ShowExtendRoundPop()
    {
        extendRoundPop.SetActive(true);
        var choices = ExtendChoices;
        for (var i = 0; i < extendRoundBtns.Length; i++)
        {
            extendRoundBtns[i].SetActive(i < choices.Length);
            if (i >= choices.Length)
                continue;
            App.DisplayUtils.SetLocalPosX(extendRoundBtns[i].Transform, extendBtnPos[choices.Length - 1][i]);
            extendRoundBtnTxts[i].Value = $"再加{choices[i]}局";
        }
        changeExtendTxtCor?.Stop();
        changeExtendTxtCor = StartRoutine(RotateExtendTips());
    }

    IEnumerator RotateExtendTips()
    {
        // The first text invites to the press that has just been made, so it comes last.
        for (var index = 1; extendRoundPop.ActiveSelf; index = (index + 1) % extendTxtArr.Length)
        {
            extendRoundTxt.Value = extendTxtArr[index];
            yield return GetWaitForSeconds(ExtendTipTime);
        }
    }

    public void HideExtendRoundPop()
    {
        extendRoundPop.SetActive(false);
        changeExtendTxtCor?.Stop();
        changeExtendTxtCor = null;
    }

    void OnClickCloseExtendPop() => HideExtendRoundPop();

    void OnExtendRound(int index)
    {
        GameUIView.TouchItem();
        var choices = ExtendChoices;
        if (index < 0 || index >= choices.Length || Model?.homeInfo is not { } room)
            return;
        MahjongSocketCmd.ApplyExtendRound(room.HomeId, choices[index]);
        HideExtendRoundPop();
    }

    /// <param name="milliseconds">Time left for the others to answer.</param>
    public void StartExtendRoundCd(int milliseconds)
    {
        extendRoundCd.SetActive(true);
        offer.SetActive(false);
        StopExtendRoundCd();
        extendRoundCdCor = StartRoutine(CountExtendVote(milliseconds / 1000));
    }

    IEnumerator CountExtendVote(int seconds)
    {
        yield return Countdown.Run(seconds, left => extendRoundCdTxt.Value = left + "s");
        extendRoundCdCor = null;
        HideExtendRoundCd();
    }

    public void HideExtendRoundCd()
    {
        StopExtendRoundCd();
        extendRoundCd.SetActive(false);
        offer.SetActive(true);
    }

    void StopExtendRoundCd()
    {
        extendRoundCdCor?.Stop();
        extendRoundCdCor = null;
    }

    public void ShowExtendSucc()
    {
        Overlay.rules.HideGuides();
        Announce(extendSuccImg, ExtendSuccessTime, NoticeRank.Action);
    }
}
