/*
 * Gives the client compile-time names for its resource bundles and, in a second class, for a few
 * assets inside them. A load needs both parts: ResourcePreload, for instance, passes the bundle
 * frameanimation/avatarliuguang together with the asset path FrameAnimation/AvatarLiuGuang.
 * BundleLists sorts many of the bundle names into groups, and BundleCatalogue lists bundles under
 * names of the same form, taken from their files' relative paths. Nothing here checks that a
 * bundle exists.
 */
namespace Lumora.Client.Framework;

/// <summary>The resource bundles; a name is also the file's path below the bundle root.</summary>
public static class AssetBundleName
{
    /// <summary>
    /// Names are compared with case and separators intact, so a value must match its file exactly,
    /// in lower case and with forward slashes. An underscore belongs to the file name while a slash
    /// opens a folder: art3d_eff_rain lies directly in the root, but art3d_eff/wxbg is the file
    /// wxbg in the folder art3d_eff. Don't derive a value from its constant: GameLevelUpgradeEff is
    /// art3d_eff/levelupgrade, whereas SpineLevelUpgrade is spines/match/levelupgrade. As these are
    /// constants, an assembly compiled against them keeps the old text until it is rebuilt.
    /// </summary>
    public const string
        Audio = "audio", OverTips = "overtips", Effect = "effect", Dragonbone = "dragonbone", Art3D = "art3d", Spine = "spine",
        HallSpine = "hall_spine", HallRes = "hall_res", EffectDragon = "art3d_eff_dragon", EffectQingLong = "art3d_eff_qinglong",
        EffectJinGouDiao = "art3d_eff_jingoudiao", EffectYiSe = "art3d_eff_yise", GameLevelUpgradeEff = "art3d_eff/levelupgrade",
        EffectWxbg = "art3d_eff/wxbg", EffectSanKe = "art3d_eff_sanke", EffectTornado = "art3d_eff_tornado",
        EffectRain = "art3d_eff_rain", EffectKaiMa = "art3d_eff_kaima", EffectRay = "art3d_eff_ray", CommomFont = "common_font",
        JinZhongZhao3D = "art3d_eff/jinzhongzhao3d", ClubHall = "club/hall/clubhall", EffectSblh = "art3d_eff/sblh",
        EffectSejc = "art3d_eff/sejc", EffectJlbd = "art3d_eff/jlbd", RoleInfo = "roleinfo",
        FrameAnimation_txkhy = "frameanimation/txkhy", FrameAnimation_AvatarLiuGuang = "frameanimation/avatarliuguang",
        FrameAnimation_ButtonEff = "frameanimation/buttoneff", FrameAnimation_JinZhongZhao = "frameanimation/jinzhongzhao",
        FrameAnimation_AvatarBrokeEff = "frameanimation/avatarbrokeeff", EffectChuPai = "art3d_eff/chupai",
        EffectHuPai = "art3d_eff/hupai", Card_Default = "card/default", Card_HeHua = "card/hehua", Card_Crown = "card/crown",
        Card_Heart = "card/heart", Card_Ytjl = "card/ytjl", Desk_Default = "desk/default", Desk_HeHua = "desk/hehua",
        SpineGameStartEff = "spines/game_start_eff", SpineActionSelect = "spines/action_select",
        SpinePopAnimation = "spines/pop_animation", SpineBtnEff = "spines/btn_eff", SpineGameEnd = "spines/game_end",
        SpineGameTips = "spines/game_tips", SpineMatchTask = "spines/match_task", SpineNewMatch = "spines/new_match",
        SpineFan = "spines/fan", SpineGangShangKai = "spines/gangshangkai", SpineHaiDiLaoYue = "spines/haidilaoyue",
        SpineHu = "spines/hu", SpinePengHu = "spines/peng_hu", SpineQiDuiSpine = "spines/qi_dui",
        SpineSiGuiHuPai = "spines/siguihupai", SpineTianDiHu = "spines/tiandihu", SpineYaoJiu = "spines/yaojiu",
        SpineYiSe = "spines/yise", SpineSanYuanSiXi = "spines/sanyuansixi", SpineResult = "spines/result",
        SpineResultMaPai = "spines/result_mapai", SpineResultWinner = "spines/result_winner",
        SpineScmjMissCard = "spines/scmj_misscard", SpineScmjRoundChaJiao = "spines/scmj_roundchajiao", SpineTing = "spines/ting",
        SpineWelfareCenter = "spines/welfarecenter", SpineLevelUpgrade = "spines/match/levelupgrade",
        WuxianghuDoll = "spines/wuxianhudoll", SpineTingTips = "spines/game/tingtips", SpineGuoHuTips = "spines/guohutips",
        SpineTicketLight = "spines/ticket_light", SpineFengDing = "spines/fengding", SpineCarnivalBtn = "spines/carnival/btn",
        SpineCarnivalHallBtn = "spines/carnival/hallbtn", CarnivalRewardSpine = "spines/carnivalreward/carnivalrewardspine",
        CarnivalRewardSpineBg = "spines/carnivalreward/carnivalrewardspinebg", NobleTemplate = "window/noble",
        OptionalPopupWindow = "optionalab/popupwindow", CarnivalTemplate = "window/carnival", HallSnow = "hall_snow",
        HallFireworks = "hall_fireworks", BlessTemplate = "window/bless";
}

/// <summary>
/// These paths lead to an asset within a bundle, not to a bundle file, so unlike the names above
/// they contain capitals and cannot stand in for one.
/// </summary>
public static class AssetBundlePath
{
    public const string JZZ3D = "Art3D/JinZhongZhao/EFF_jzz", TabButton = "Spines/TabButton/TabButton";
}
