using static Lumora.Client.Economy.CarnivalErrorCode;

namespace Lumora.Client.Economy;

// Checks a prize code, keeps what it has won, and tells the player what is wrong with it.
public sealed partial class CarnivalMgr
{
    /// <summary>After so many wrong codes in a row the server refuses all codes for some minutes.</summary>
    public const int maxExchangeCount = 10;

    // Ids of game texts.
    const int NoCodeText = 3,
        NoPrizeText = 19;

    public CarnivalExchangeInfo? exchangeInfo;

    /// <summary>The outstanding check was started by the player, so analytics count its outcome.</summary>
    public bool needLogExchage;

    /// <summary>The copied text that was last offered for the code's field.</summary>
    public string OfferedCode { get; set; } = "";

    /// <summary>The player's prize, if it is one of the current period.</summary>
    CarnivalExchangeRecord? CurrentRecord => exchangeInfo?.record is { } record && record.fid == carnivalInfo?.fid ? record : null;

    public void OnExchange(string code)
    {
        needLogExchage = true;
        MahjongHttpCmd.CarnivalExchangeInfo(code);
    }

    /// <summary>When the block after too many wrong codes ends; 0 without one.</summary>
    public long GetCdTimestamp() => exchangeInfo is { errNum: >= maxExchangeCount } ? exchangeInfo.errorTimestemp : 0;

    void OnExchangeInfo(object? body)
    {
        var answer = Json.Parse(body);
        if (answer.Int("code", -1) is not 0 and var code)
            HandleErrorCode(code);
        else if (answer.Object("data") is { } data)
            TakeExchangeInfo(data);
        App.MessageCenter.Dispatch(EventConst.CarnivalExchangeEnd);
        UpdateCarnivalRed();
        needLogExchage = false;
    }

    void TakeExchangeInfo(JsonObject data)
    {
        exchangeInfo = new() { errNum = data.Int("err_num"), errCode = data.Int("err_code") };
        if (carnivalInfo != null)
            carnivalInfo.hasNews = data.Bool("has_news");
        if (data.Has("err_rest"))
            exchangeInfo.errorTimestemp = GetTimestamp(false) + data.Long("err_rest") * 1000;
        if (data.Object("my_records") is { } record)
        {
            var found = exchangeInfo.record = CarnivalExchangeRecord.Read(record);
            if (needLogExchage)
                Statistic.CarnivalCodeFound(found.IsOwn, found.level);
            Entrance?.CheckPullDrawDoneInfo(false);
        }
        if (exchangeInfo.errCode is not (0 or (int)E_FESTIVA_SIGN_CODE_NOT_EXIST))
            HandleErrorCode(exchangeInfo.errCode);
        CheckOpenEntance();
    }

    public void HandleErrorCode(int code)
    {
        // To open the entrance the game itself asks, without a code: a complaint about one would only puzzle the player.
        if (IsEntering)
            return;
        var error = (CarnivalErrorCode)code;
        switch (error)
        {
            case E_FESTIVA_DRAW_TIME_ERROR:
                if (Entrance?.curShowState == CarnivalEntranceShowState.Opening)
                    OfferToFetchCode();
                else
                    GameUtils.ToastTips("未到开奖时间，请稍后再试");
                LogOutcome(Statistic.PrizeCode.TooEarly);
                break;
            case E_FESTIVA_SIGN_CODE_INVALID:
                OpenExchangeFailWindow(exchangeInfo?.errNum ?? 0, maxExchangeCount);
                LogOutcome(Statistic.PrizeCode.Invalid);
                break;
            case E_FESTIVA_SIGN_CODE_NOT_FINFISH:
                OfferToFetchCode();
                LogOutcome(Statistic.PrizeCode.Unfinished);
                break;
            default:
                if (ToastOf(error) is { } toast)
                    GameUtils.ToastTips(toast);
                break;
        }
    }

    /// <summary>Null for codes that do not concern the player.</summary>
    static string? ToastOf(CarnivalErrorCode error) =>
        error switch
        {
            E_FESTIVA_SYSTEM_BUSY => "系统繁忙",
            E_FESTIVA_NOT_EXISTT => "活动不存在",
            E_FESTIVA_SIGN_SIGNED => "已报名",
            E_FESTIVA_SIGN_LIMIT_TIME => "超出时间限制",
            E_FESTIVA_SIGN_LIMIT_QUOTA_DAY or E_FESTIVA_SIGN_LIMIT_QUOTA_TOTAL => "超出人数限制",
            E_FESTIVA_SEARCH_CODE_LIMIT => "超过兑奖次数，请等待后再查询",
            E_FESTIVA_NOT_FIND_AWARD_CODE => "未查询到该兑奖码",
            E_FESTIVA_SIGN_CODE_NOT_EXIST => "兑奖码不存在",
            E_FESTIVA_CODE_IS_USED => "兑奖码已被使用",
            E_FESTIVA_END => "本期活动已结束",
            E_FESTIVA_SIGN_CODE_LIMIT => "超出查询次数限制",
            E_FESTIVA_SIGN_CODE_NO_AWARD => App.StringUtils.ReplaceStr(NoPrizeText),
            E_FESTIVA_SIGN_CODE_OP_LIMIT => "您已查过其他兑奖码",
            _ => null,
        };

    /// <summary>Leads to the mini-program, which gives the player his code.</summary>
    void OfferToFetchCode() =>
        OpenCarnivalWindow(
            new()
            {
                type = CarnivalWindowType.JumpToWXMiniGame,
                // With quotes, unlike PrizeCodeQuery: the mini-program reads each query as it stands here.
                MiniGameParam = "?appJumpType='GetPrizeCode'",
                Tips1 = App.StringUtils.ReplaceStr(NoCodeText),
            }
        );

    public void OpenExchangeFailWindow(int failCount, int totalCount) =>
        OpenCarnivalWindow(
            new()
            {
                type = CarnivalWindowType.WrongPrizeCode,
                Tips1 =
                    "<size=26>您输入的兑奖码有误！请检查后重新输入。</size>\n\n"
                    + BlockWarning(Highlighted(failCount), Highlighted(totalCount)),
            }
        );

    internal static string BlockWarning(string wrong, string limit) =>
        $"注:您已连续输错{wrong}次兑奖码，连续输错{limit}次将会暂停查询一段时间";

    void LogOutcome(Statistic.PrizeCode outcome)
    {
        if (needLogExchage)
            Statistic.CarnivalCode(outcome);
    }
}
