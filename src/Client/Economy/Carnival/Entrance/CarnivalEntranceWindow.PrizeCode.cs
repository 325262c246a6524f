/*
 * Lets the player query a prize code for the current period and claim or view what it won.
 * OnExchange hands the typed code to the manager; when the exchange-end event arrives,
 * OnExchangeEnd copies the manager's result and redraws. UpdateDownGroup turns that result into
 * curRewardState, which picks both the face of the right button and what a tap on it does, so it
 * must run before anything reads that state. The window's countdown calls UpdateBlock on each
 * tick, which swaps the field for a notice while the player is blocked.
 */
using static Lumora.Client.Economy.CarnivalEntranceShowState;

namespace Lumora.Client.Economy;

// The lower bar: the prize-code field, the block after wrong codes, and the prize that was won.
public sealed partial class CarnivalEntranceWindow
{
    /// <summary>The place in the animated button that holds one of the faces below.</summary>
    const string ButtonSlot = "fridaynight_btn_01_03";
    /// <summary>
    /// One face for each CarnivalRewardState, in the order NoReward, HasReward, RewardClaimed;
    /// UpdateDownGroup attaches the matching one to ButtonSlot.
    /// </summary>
    const string QueryFace = "fridaynight_btn_01_04",
        ClaimFace = "fridaynight_btn_01_05",
        ViewFace = "fridaynight_btn_01_06";
    const string WatchDrawButton = "fridaynight_btn_02_02",
        GetCodeButton = "fridaynight_btn_02_03";

    // Ids of game texts.
    const int GetCodeText = 1,
        WatchDrawText = 20;

    /// <summary>Milliseconds between two queries.</summary>
    const int QueryPause = 1000;

    /// <summary>The scale of the won prize's picture: of the top prize, and of any other.</summary>
    const float TopPrizeScale = 0.75f,
        PrizeScale = 0.9f;

    /// <summary>
    /// Applies only to text offered from the clipboard; a typed code is sent whatever its length.
    /// </summary>
    const int ShortestCode = 4;

    public SceneObject downGroupExchange = null!,
        exchangeGroup = null!,
        exchangeErrorGroup = null!,
        leftBtn = null!,
        leftTips = null!,
        showAwardGroup = null!;
    public TextInput inputFiled = null!;
    public Text exchangeCdText = null!,
        showAwardTxt = null!;
    public Image leftBtnImg = null!;
    public AsyncImage showAwardImg = null!;
    public Figure carnivalBtn = null!;

    CarnivalExchangeInfo? exchangeInfo;
    CarnivalRewardState curRewardState;

    /// <summary>The server's time in milliseconds; 0 before the first query.</summary>
    long lastExchangeTime;

    /// <summary>The player's own query is outstanding: a prize that it finds is claimed without another tap.</summary>
    bool autoClaim;

    /// <summary>
    /// A result counts only if it belongs to the current period. A record of another period reads
    /// as null here, so the bar asks for a code again.
    /// </summary>
    CarnivalExchangeRecord? Record => exchangeInfo?.record is { } record && record.fid == info.fid ? record : null;

    void UpdateDownGroup()
    {
        // The bar belongs to the current period and is hidden while another one is selected; its
        // contents are still brought up to date below.
        downGroupExchange.SetActive(curSelectFid == info.fid);
        // Claimed is tested first, so a record that is both claimed and claimable can't be claimed
        // again from here.
        curRewardState = Record switch
        {
            { IsClaimed: true } => CarnivalRewardState.RewardClaimed,
            { IsClaimable: true } => CarnivalRewardState.HasReward,
            _ => CarnivalRewardState.NoReward,
        };
        var face = curRewardState switch
        {
            CarnivalRewardState.RewardClaimed => ViewFace,
            CarnivalRewardState.HasReward => ClaimFace,
            _ => QueryFace,
        };
        carnivalBtn.Attach(ButtonSlot, face);
        var asksForCode = curRewardState == CarnivalRewardState.NoReward;
        // Record can't be null when asksForCode is false, because both other states come from a
        // matched record.
        ShowWonPrize(asksForCode ? null : Manager.GetRewardInfoById(Record!.awardId));
        inputFiled.Object.SetActive(asksForCode);
        leftBtn.SetActive(asksForCode && curShowState is WaitForOpen or Opening);
        // The tips take the place of the left button once the draw is over. This reads the
        // button's state, so it must follow the line that sets it.
        leftTips.SetActive(asksForCode && !leftBtn.ActiveSelf);
        leftBtnImg.Sprite = curShowState == Opening ? WatchDrawButton : GetCodeButton;
        leftBtnImg.SetNativeSize();
    }

    void ShowWonPrize(CarnivalRewardInfo? level)
    {
        // A null level, or one without a configured item, hides the group and leaves the old
        // picture and text untouched behind it.
        showAwardGroup.SetActive(level?.config != null);
        if (level?.config is not { } item)
            return;
        ItemPicture.ShowAtNaturalSize(showAwardImg, item.icon, level.lv == 1 ? TopPrizeScale : PrizeScale);
        var hint = item.IsBeans ? "\n(金豆可在不洗牌场使用哦~)" : "";
        showAwardTxt.Value = $"恭喜您获得{(level.IsBig ? "大奖" : "幸运奖")}\n{HighlightedOnDark($"<size=26>{item.desc}</size>")}{hint}";
    }

    void UpdateBlock()
    {
        var end = Manager.GetCdTimestamp();
        // An end of 0 means no block. Both times are in milliseconds, hence the division by 1000
        // below: 7,200,000 left becomes 7,200 seconds.
        var blocked = end > 0 && Now < end;
        exchangeGroup.SetActive(!blocked);
        exchangeErrorGroup.SetActive(blocked);
        if (!blocked)
            return;
        var left = App.DateUtils.GetFormatBySecond((end - Now) / 1000, DateStyle.DaysAndHours);
        exchangeCdText.Value = $"连续输错{exchangeInfo?.errNum ?? 0}次兑奖码，您已被限制查询,\n请在 {HighlightedOnDark(left)}后重新尝试。";
        if (Manager.needLogExchage)
            Statistic.CarnivalCode(Statistic.PrizeCode.Locked);
    }

    /// <summary>
    /// Follows curRewardState as UpdateDownGroup last set it, so the action matches the face on the
    /// button. A tap on a claimed prize does nothing if its record or item can't be found.
    /// </summary>
    void OnRightBtn()
    {
        if (curRewardState == CarnivalRewardState.NoReward)
            OnExchange();
        else if (curRewardState == CarnivalRewardState.HasReward)
        {
            OnClaim();
            Statistic.CarnivalClick(Statistic.CarnivalButton.Claim);
        }
        else if (Record is { } record && Manager.GetConfigById(record.awardId) is { } item)
            Manager.ViewReward(item, record.fid, record.mobile, record.uid, record.descInfo);
    }

    void OnClaim()
    {
        if (Record is { } record && Manager.GetConfigById(record.awardId) is { } item)
            Manager.ReceiveReward(item, record.fid, record.uid, record.mobile);
    }

    void OnExchange()
    {
        // An empty field is refused before the pause is checked and doesn't restart it. With a
        // pause of 1000, a second query after 999 ms is refused and one after 1000 ms goes out.
        var now = PlayerInfoMgr.Instance.GetServerTime();
        if (inputFiled.Value == "")
            App.WindowManager.Open(
                WindowConst.TipsWindow,
                new TipsData
                {
                    titleLabel = "提示",
                    showSure = true,
                    tipsLabel = "查询时请先输入兑奖码!",
                }
            );
        else if (lastExchangeTime > 0 && now - lastExchangeTime < QueryPause)
            GameUtils.ToastTips("请不要频繁查询");
        else
        {
            // Both fields are set before the query is sent, so that its answer finds them in
            // place.
            lastExchangeTime = now;
            autoClaim = true;
            Manager.OnExchange(inputFiled.Value);
        }
    }

    /// <summary>
    /// Ignores the event's body and reads the result from the manager, which has to be updated
    /// before the event is dispatched.
    /// </summary>
    void OnExchangeEnd(object? body)
    {
        exchangeInfo = Manager.exchangeInfo;
        // Has to come first: the checks below use the curRewardState that it sets.
        UpdateDownGroup();
        UpdateBlock();
        if (curRewardState != CarnivalRewardState.NoReward)
            inputFiled.Value = "";
        // A claimable prize that turns up without a query from this field waits for a tap on the
        // button.
        if (autoClaim && curRewardState == CarnivalRewardState.HasReward)
            OnClaim();
        // Cleared whatever the result was; otherwise a failed query would let a later, unrelated
        // result be claimed unasked.
        autoClaim = false;
    }

    void OnLeftBtn()
    {
        if (curShowState is not (WaitForOpen or Opening))
            return;
        // Both states open the same mini-program dialog with the same query; only the text and the
        // statistic differ.
        var waiting = curShowState == WaitForOpen;
        Manager.OpenCarnivalWindow(
            new()
            {
                type = CarnivalWindowType.JumpToWXMiniGame,
                MiniGameParam = CarnivalMgr.PrizeCodeQuery,
                Tips1 = App.StringUtils.ReplaceStr(waiting ? GetCodeText : WatchDrawText),
            }
        );
        Statistic.CarnivalClick(waiting ? Statistic.CarnivalButton.GetCode : Statistic.CarnivalButton.WatchDraw);
    }

    void OnEditCodeEnd()
    {
        if (inputFiled.Value != "")
            Statistic.CarnivalCode(Statistic.PrizeCode.Entered);
    }

    /// <summary>
    /// Reads the clipboard only while the field is empty, so a code already being typed isn't
    /// replaced. The text arrives later in OfferCopied.
    /// </summary>
    void CheckFillInputTxt()
    {
        if (inputFiled.Value == "")
            Stage.Host.System.ReadClipboard(OfferCopied);
    }

    /// <summary>Something is nearly always copied: only what looks like a code is offered, and once.</summary>
    void OfferCopied(string copied)
    {
        // The clipboard may answer after the window has gone, so that is checked before anything
        // else.
        if (!this.IsAlive() || copied == Manager.OfferedCode || !LooksLikeCode(copied))
            return;
        // Remembered before the player answers, and in the manager, so a declined text isn't
        // offered again when the window is reopened.
        Manager.OfferedCode = copied;
        GameUtils.ShowSysTips(
            PopUpType.NORMAL,
            "是否填入剪贴板的内容？",
            sureCallBack: Fill,
            cancelCallBack: inputFiled.Focus,
            closeCallBack: inputFiled.Focus
        );

        void Fill()
        {
            // The question can outlast the window, whose field must then not be touched.
            if (!this.IsAlive())
                return;
            inputFiled.Value = copied;
            inputFiled.Focus();
        }
    }

    /// <summary>
    /// Needs at least one digit and nothing but ASCII letters and digits: "AB12" passes if the
    /// field is long enough, while "abcd" has no digit and "12 34" fails on the space.
    /// </summary>
    bool LooksLikeCode(string text) =>
        text.Length >= ShortestCode && text.Length <= inputFiled.MaxLength && text.All(char.IsAsciiLetterOrDigit) && text.Any(char.IsDigit);

    /// <summary>The game itself sends no sign-up; only patches do.</summary>
    void OnCarnivalSign(object? body)
    {
        const int AlreadySignedUp = 1202;
        // Code 0 is a success only if the inner ret is 0 too. A missing field reads as -1, and an
        // answer that matches no case shows no toast.
        var answer = Json.Parse(body);
        var toast = answer.Int("code", -1) switch
        {
            0 when answer.Get("data").Int("ret", -1) == 0 => "报名成功",
            AlreadySignedUp => "您已报名成功",
            (int)CarnivalErrorCode.E_FESTIVA_CODE_NO_FIND => "邀请码错误",
            _ => null,
        };
        if (toast != null)
            GameUtils.ToastTips(toast);
    }
}
