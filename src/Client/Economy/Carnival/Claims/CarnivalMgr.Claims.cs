using static Lumora.Client.Economy.CarnivalReceiveType;

namespace Lumora.Client.Economy;

// Claims a prize according to its delivery method, and shows a claimed one.
public sealed partial class CarnivalMgr
{
    /// <summary>Launches the mini-program on the page with the player's prize code.</summary>
    public const string PrizeCodeQuery = "?appJumpType=GetPrizeCode";

    /// <summary>The server's id of the prize in beans.</summary>
    const int BeanPrize = 507;

    /// <summary>The server's result code for a phone number that cannot be topped up.</summary>
    const int TopUpRefused = 10001;

    // Ids of game texts.
    const int TopUpRefusedText = 16,
        WrongSmsCodeText = 17;

    /// <summary>The days of membership that the tasks offer, where the server does not say.</summary>
    const int DefaultOfferDays = 3;

    internal static readonly Claim<JsonNode> Prize = new(UrlData.CarnivalGetReward, HttpMsg.CarnivalGetReward)
    {
        Reload = () =>
        {
            MahjongHttpCmd.CarnivalExchangeInfo("");
            CombineMgr.Instance.GetCombineInfo();
        },
        Refusal = code => Instance.RefusalOf(code),
    };

    public ReceiveTelephoneBillData? receiveTelephoneBillData;

    /// <summary>The prize of the claim in progress.</summary>
    CarnivalRewardConfig? currentRewardCfg;

    string EndDate => App.DateUtils.GetFormatBySecond(carnivalInfo?.timeEnd ?? 0, DateStyle.DateAndTime);

    /// <summary>A big prize is celebrated first; its claim goes on when that window closes.</summary>
    public void ReceiveReward(CarnivalRewardConfig cfg, int fid, long uid, string mobile)
    {
        if (carnivalInfo == null)
            return;
        currentRewardCfg = cfg;
        CarnivalRewardWindowCloseFunc? claim = cfg.receive_type switch
        {
            MAIL_IN_KIND => () => ReceiveMailInKind(fid, cfg),
            TELEPHONE_BILI => () => ReceiveTelePhoneBill(fid, cfg, mobile),
            VIRTUAL_PROPS_MINIGAME => () => ReceiveVirtualPropsMiniGame(fid, cfg, uid),
            VIRTUAL_PROPS_APP => ReceiveVirtualPropsApp,
            _ => null,
        };
        if (claim != null && carnivalInfo.reward.Exists(level => level.id == cfg.id && level.IsBig))
            ShowCarnivalReward(cfg, claim);
        else
            claim?.Invoke();
    }

    public void ShowCarnivalReward(CarnivalRewardConfig cfg, CarnivalRewardWindowCloseFunc? closeFunc) =>
        App.WindowManager.Open(WindowConst.CarnivalRewardWindow, new CarnivalRewardWindowParam(cfg, closeFunc));

    void ReceiveMailInKind(int fid, CarnivalRewardConfig cfg) =>
        App.WindowManager.Open(WindowConst.CarnivalAddressWindow, new CarnivalAddressData(fid, cfg.desc, EndDate, cfg.receive_desc));

    void ReceiveTelePhoneBill(int fid, CarnivalRewardConfig cfg, string mobile)
    {
        receiveTelephoneBillData = new(fid, cfg) { mobile = mobile };
        var tips = App.StringUtils.ReplaceStr(cfg.receive_desc, $"{fid}", cfg.desc, EndDate);
        OpenCarnivalWindow(new() { type = CarnivalWindowType.EditPhone, Tips1 = tips });
    }

    void ReceiveVirtualPropsMiniGame(int fid, CarnivalRewardConfig cfg, long uid)
    {
        MahjongHttpCmd.CarnivalGetReward("", "", "");
        ShowMiniProgramTips(
            App.StringUtils.ReplaceStr(cfg.receive_desc, $"{fid}", cfg.desc, $"{uid}"),
            () => ShareUtils.LaunchMiniGame(PrizeCodeQuery)
        );
    }

    static void ReceiveVirtualPropsApp() => MahjongHttpCmd.CarnivalGetReward("", "", "");

    /// <summary>Shows a claimed prize and where it goes.</summary>
    /// <param name="mobile">Of a prize that comes by mail or as a phone top-up.</param>
    /// <param name="uid">The mini-program account that has won it.</param>
    /// <param name="descInfo">"name|area|address", of a prize that comes by mail.</param>
    public void ViewReward(CarnivalRewardConfig cfg, int fid, string mobile, long uid, string descInfo)
    {
        // The added separators stand for fields that a stored address may lack.
        string[]? details = cfg.receive_type switch
        {
            MAIL_IN_KIND => [.. (descInfo + "||").Split('|').Take(3), mobile],
            TELEPHONE_BILI => [mobile],
            VIRTUAL_PROPS_MINIGAME => [$"{uid}"],
            VIRTUAL_PROPS_APP => [],
            _ => null,
        };
        if (details != null)
            ShowTips(App.StringUtils.ReplaceStr(cfg.check_desc, [$"{fid}", cfg.desc, .. details.Select(Text.Literal)]));
    }

    public void LogClaimAction(Statistic.ClaimStep step)
    {
        if (exchangeInfo?.record is { } record)
            Statistic.CarnivalClaim(record.IsOwn, record.level, step);
    }

    /// <summary>What the player is told for a refused claim; null for the server's own words.</summary>
    string? RefusalOf(int code) =>
        code switch
        {
            TopUpRefused when currentRewardCfg?.receive_type == TELEPHONE_BILI => App.StringUtils.ReplaceStr(TopUpRefusedText),
            (int)CarnivalErrorCode.E_FESTIVA_PHONE_CODE_ERROR => App.StringUtils.ReplaceStr(WrongSmsCodeText),
            _ => null,
        };

    void OnClaimed(JsonNode data)
    {
        if (carnivalInfo is not { } period || currentRewardCfg is not { } cfg)
            return;
        if (data.Get("awardItem").Int("id") == BeanPrize)
            AnnounceBeans(data);
        else if (cfg.receive_type == VIRTUAL_PROPS_APP)
            ShowTips(App.StringUtils.ReplaceStr(cfg.receive_desc, $"{period.fid}", cfg.desc));
        if (App.WindowManager.IsShow(WindowConst.CarnivalEditPhoneCodeWindow))
            App.WindowManager.Close(WindowConst.CarnivalEditPhoneCodeWindow);
        Credit(cfg);
        foreach (var record in myRewardRecordDatas.Where(record => record.fid == period.fid && record.award_id == cfg.id))
            record.status = MyRecordStatus.GOT;
        if (receiveTelephoneBillData is { cfg.IsTopUp: true } bill && bill.fid == period.fid)
            ViewReward(bill.cfg, bill.fid, bill.mobile, 0, "");
        receiveTelephoneBillData = null;
        LogClaimAction(Statistic.ClaimStep.Claimed);
    }

    /// <summary>Shows at once what the server has given to this account.</summary>
    static void Credit(CarnivalRewardConfig cfg)
    {
        if (cfg.IsBeans)
            Wallet.Current.Add(RewardType.Bean, cfg.num);
        else if (cfg.IsMembership)
            MahjongHttpCmd.GetMyInfo();
    }

    /// <summary>Tells of the beans and, while the carnival's tasks are open, of the membership that they offer.</summary>
    static void AnnounceBeans(JsonNode? data)
    {
        var notice = new CarnivalAwardNoticeParam { curNum = data.Get("awardItem").Long("num"), canLevelup = data.Bool("ActivityOpen") };
        if (notice.canLevelup)
        {
            notice.levelupNum = Json.Parse(data.Text("ActivityCfg")).Get("awardDesc").Long("num", DefaultOfferDays);
            CarnivalTaskMgr.Instance.SendGetTaskInfo();
            CarnivalTaskMgr.NoteAward();
        }
        App.WindowManager.Open(WindowConst.CarnivalNoticeWindow, notice);
    }
}
