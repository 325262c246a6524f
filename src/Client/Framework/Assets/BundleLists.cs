/*
 * Groups the bundle names into fixed tables that are filled once, when the class is first used.
 * Static fields are initialised from top to bottom, so PreloadInGame must stay above Counted,
 * which is built from it; the other way round, Counted would read null and the class would fail to
 * initialise. SpineGameEnd is taken out on the way, so it is preloaded but not reference-counted.
 * The bundles that OfWindow refers to are both in Counted, so window templates can be unloaded.
 */
using static Lumora.Client.Framework.AssetBundleName;

namespace Lumora.Client.Framework;

/// <summary>Which bundles are optional, preloaded or reference-counted, and which hold windows.</summary>
static class BundleLists
{
    /// <summary>Never part of the download at login.</summary>
    public static readonly string[] Optional = [OptionalPopupWindow];

    /// <summary>Preloaded in the background at the tables of the unlimited-win family.</summary>
    public static readonly string[] PreloadInGame =
    [
        SpineGameStartEff,
        SpineActionSelect,
        SpinePopAnimation,
        SpineBtnEff,
        SpineGameEnd,
        SpineGameTips,
        SpineMatchTask,
        SpineNewMatch,
        SpineFan,
        SpineGangShangKai,
        SpineHaiDiLaoYue,
        SpineHu,
        SpinePengHu,
        SpineQiDuiSpine,
        SpineSiGuiHuPai,
        SpineTianDiHu,
        SpineYaoJiu,
        SpineYiSe,
        SpineSanYuanSiXi,
        SpineResult,
        SpineResultMaPai,
        SpineResultWinner,
        SpineScmjMissCard,
        SpineScmjRoundChaJiao,
        SpineTing,
        SpineWelfareCenter,
        SpineLevelUpgrade,
        WuxianghuDoll,
        SpineTingTips,
        SpineGuoHuTips,
        SpineTicketLight,
    ];

    /// <summary>Reference-counted bundles, which can be unloaded; all others stay loaded.</summary>
    public static readonly HashSet<string> Counted =
    [
        .. PreloadInGame.Except([SpineGameEnd]),
        EffectWxbg,
        SpineCarnivalBtn,
        SpineCarnivalHallBtn,
        OptionalPopupWindow,
        NobleTemplate,
        CarnivalTemplate,
    ];

    /// <summary>Windows whose templates lie in a bundle.</summary>
    public static readonly IReadOnlyDictionary<string, string> OfWindow = Windows();

    /// <summary>
    /// Runs once, to fill OfWindow. A window that is not entered here has no key, so a reader must
    /// allow for a failed lookup.
    /// </summary>
    static Dictionary<string, string> Windows()
    {
        var all = new Dictionary<string, string>
        {
            [WindowConst.GameNobleMainWindow] = NobleTemplate,
            [WindowConst.GameNobleRuleWindow] = NobleTemplate,
        };
        // Membership decides the bundle, not the name: FillAddressWindow has no Carnival prefix,
        // yet its template is looked up in the same bundle. A new window of this bundle needs only
        // a line here.
        string[] carnival =
        [
            WindowConst.CarnivalAddressWindow,
            WindowConst.CarnivalRewardHistoryWindow,
            WindowConst.CarnivalConfirmReceiverInfoWindow,
            WindowConst.CarnivalRewardWindow,
            WindowConst.CarnivalTaskWindow,
            WindowConst.CarnivalTaskFinishWindow,
            WindowConst.CarnivalCardRuleWindow,
            WindowConst.CarnivalNoticeWindow,
            WindowConst.CarnivalWindow,
            WindowConst.CarnivalEntranceWindow,
            WindowConst.CarnivalRuleWindow,
            WindowConst.CarnivalRewardListWindow,
            WindowConst.CarnivalRecordWindow,
            WindowConst.FillAddressWindow,
            WindowConst.CarnivalExchangeFailWindow,
            WindowConst.CarnivalTipsWindow,
            WindowConst.CarnivalReceiveGoldenBeanWindow,
            WindowConst.CarnivalEditPhoneCodeWindow,
        ];
        // Assigning by key means that a window listed twice does no harm, but one also entered
        // above would silently move to this bundle.
        foreach (var window in carnival)
            all[window] = CarnivalTemplate;
        return all;
    }
}
