/*
 * Answers questions about a game from its number: its name, its family of rules, its currency and
 * the lists in which it is offered. The tests that exist for both int and GameType do their work
 * in the int version, and the GameType version casts and forwards to it. They compare the number
 * as given, so the number of a variant has to go through ConvertGameType first. IsCrazyMjType is
 * built from two narrower tests and feeds HasRuleHelp, so a type added to a narrow test reaches
 * the wider ones too.
 */
namespace Lumora.Client.Helpers;

/// <summary>The game types: their families, names and currencies.</summary>
public static partial class GameUtils
{
    /// <summary>Display names, in the order in which a lookup by name searches them.</summary>
    public static readonly IReadOnlyDictionary<GameType, string> gameTypeString = new Dictionary<GameType, string>
    {
        [GameType.Type100] = "100张",
        [GameType.TypeTuiDaoHu] = "推倒胡",
        [GameType.TypeHongZhong] = "红中王",
        [GameType.TypeTwo] = "二人麻将",
        [GameType.TypeJiHu] = "广东鸡胡",
        [GameType.TypeBaiDaJiHu] = "百搭鸡胡",
        [GameType.TypeZhuanZhuan] = "转转麻将",
        [GameType.TypeHuiZhouZhuangGuiPai] = "惠州庄-鬼牌",
        [GameType.TypeHuiZhouZhuangBuHua] = "惠州庄-补花",
        [GameType.TypeQingYuan100] = "清远100张",
        [GameType.TypeHongZhongMj] = "红中麻将",
        [GameType.TypePuNing] = "普宁麻将",
        [GameType.TypeJieYang] = "揭阳麻将",
        [GameType.TypeHongZhongBao] = "梅州红中宝",
        [GameType.TypeShaoGuan] = "韶关麻将",
        [GameType.TypeJiPingHu] = "鸡平胡",
        [GameType.TypeZhuoJi] = "贵阳捉鸡",
        [GameType.TypeZhuoPaiTuiDaoHu] = "做牌推倒胡",
        [GameType.TypeChaoShan] = "潮汕麻将",
        [GameType.TypeTwoDingGuai] = "二丁拐",
        [GameType.TypeThreeDingGuai] = "三丁拐",
        [GameType.TypeZhanJiang] = "湛江麻将",
        [GameType.TypeXueLiuChengHe] = "血流麻将",
        [GameType.TypeXueZhanDaoDi] = "血战到底",
        [GameType.TYPE_MAOMING] = "茂名麻将",
        [GameType.TYPE_SHANWEI] = "汕尾麻将",
        [GameType.TYPE_CHAOZHOU] = "潮州门清",
        [GameType.TYPE_CRAZYMJ] = "无限胡",
        [GameType.TYPE_GUOHU100] = "过胡100张",
        [GameType.TYPE_CRAZYMJ_BUXIPAI] = "无限胡不洗牌",
        [GameType.TypeHZTuiDaoHu] = "红中推倒胡",
        [GameType.TYPE_HONGZHONGXUELIU] = "红中血流",
        [GameType.TYPE_HONGZHONGXUELIU_BXP] = "红中不洗牌",
    };

    /// <summary>
    /// A type without an entry in the table gives an empty text, not an exception.
    /// </summary>
    public static string GetCategroyDes(GameType type) => gameTypeString.GetValueOrDefault(type, "");

    /// <summary>
    /// Searches the table by value and stops at the first equal name. When no name matches,
    /// FirstOrDefault yields an empty pair, whose key is the GameType with the number 0.
    /// </summary>
    [CalledByPatches]
    public static GameType GetCategoryByDes(string des) => gameTypeString.FirstOrDefault(pair => pair.Value == des).Key;

    /// <summary>A variant of a game is numbered from the game's number times this.</summary>
    const int SubTypes = 100_000;

    /// <summary>
    /// The bound itself is excluded: 100000 still counts as a game, 100001 as a variant. For
    /// 1200003, ConvertGameType divides by 100000, drops the remainder and gives game 12.
    /// </summary>
    public static bool IsSubGameType(int gameType) => gameType > SubTypes;

    /// <summary>The game that a variant belongs to; a game stays itself.</summary>
    public static int ConvertGameType(int subType) => IsSubGameType(subType) ? subType / SubTypes : subType;

    /// <summary>
    /// Casting a number that GameType does not define is allowed in C#; it matches neither name and
    /// gives false.
    /// </summary>
    public static bool IsHongZhongXueLiuType(int type) =>
        (GameType)type is GameType.TYPE_HONGZHONGXUELIU or GameType.TYPE_HONGZHONGXUELIU_BXP;

    public static bool IsHongZhongXueLiuType(GameType type) => IsHongZhongXueLiuType((int)type);

    /// <summary>
    /// Covers the game and its BUXIPAI form, which have separate numbers.
    /// </summary>
    public static bool IsWuXianHuType(int type) => (GameType)type is GameType.TYPE_CRAZYMJ or GameType.TYPE_CRAZYMJ_BUXIPAI;

    /// <summary>
    /// True for four types: the two of IsWuXianHuType and the two of IsHongZhongXueLiuType.
    /// </summary>
    public static bool IsCrazyMjType(int type) => IsWuXianHuType(type) || IsHongZhongXueLiuType(type);

    public static bool IsCrazyMjType(GameType type) => IsCrazyMjType((int)type);

    /// <summary>Played for beans, not coins.</summary>
    public static bool IsBeanType(int type) => (GameType)type is GameType.TYPE_CRAZYMJ_BUXIPAI or GameType.TYPE_HONGZHONGXUELIU_BXP;

    public static bool IsBeanType(GameType type) => IsBeanType((int)type);

    /// <summary>
    /// The "is ... or ..." pattern binds more tightly than ||, so this reads as the crazy family or
    /// one of the two types named here, six types in all.
    /// </summary>
    public static bool HasRuleHelp(int type) => IsCrazyMjType(type) || (GameType)type is GameType.TYPE_GUOHU100 or GameType.TypeHZTuiDaoHu;

    public static bool HasRuleHelp(GameType type) => HasRuleHelp((int)type);

    /// <summary>A wild tile may be discarded.</summary>
    public static bool CanPlayGhostType(int type) =>
        (GameType)type is GameType.TypeJiHu or GameType.TypeQingYuan100 or GameType.TypeHongZhongBao;

    /// <summary>
    /// Whatever is not listed falls to AreaGd, even a number that GameType does not define, and
    /// AreaUnknown is not returned. A new game of the AreaGz or AreaSc family must therefore be
    /// added here, or it is treated as AreaGd.
    /// </summary>
    public static PlayType GetPlayType(GameType gameType) =>
        gameType switch
        {
            GameType.TypeZhuoJi or GameType.TypeThreeDingGuai or GameType.TypeTwoDingGuai => PlayType.AreaGz,
            GameType.TypeXueLiuChengHe
            or GameType.TypeXueZhanDaoDi
            or GameType.TYPE_CRAZYMJ
            or GameType.TYPE_CRAZYMJ_BUXIPAI
            or GameType.TYPE_HONGZHONGXUELIU
            or GameType.TYPE_HONGZHONGXUELIU_BXP => PlayType.AreaSc,
            _ => PlayType.AreaGd,
        };

    /// <summary>
    /// Numbers keeps the order written here and builds a new array on each call, so a caller may
    /// change its copy. The list is separate from gameTypeString: a type added here also needs an
    /// entry there, or its name comes out empty.
    /// </summary>
    public static int[] GetAvailableGameType() =>
        Numbers(
            GameType.TypeTwo,
            GameType.Type100,
            GameType.TYPE_GUOHU100,
            GameType.TypeHZTuiDaoHu,
            GameType.TypeTuiDaoHu,
            GameType.TypeHongZhong,
            GameType.TypeZhuoPaiTuiDaoHu,
            GameType.TypeBaiDaJiHu,
            GameType.TypeChaoShan,
            GameType.TypeHuiZhouZhuangBuHua,
            GameType.TypeHuiZhouZhuangGuiPai,
            GameType.TypeXueLiuChengHe,
            GameType.TypeXueZhanDaoDi,
            GameType.TYPE_CRAZYMJ,
            GameType.TYPE_CRAZYMJ_BUXIPAI,
            GameType.TYPE_HONGZHONGXUELIU,
            GameType.TYPE_HONGZHONGXUELIU_BXP
        );

    /// <summary>
    /// Holds 13 of the 17 types of GetAvailableGameType, in an order of its own. Absent are
    /// TypeBaiDaJiHu, TypeChaoShan and the two TypeHuiZhouZhuang types. Nothing links the two
    /// lists, so a new game has to be entered in each one that should offer it.
    /// </summary>
    public static int[] GetAvailableGoldGameType() =>
        Numbers(
            GameType.Type100,
            GameType.TypeTuiDaoHu,
            GameType.TypeHongZhong,
            GameType.TypeTwo,
            GameType.TypeXueLiuChengHe,
            GameType.TypeXueZhanDaoDi,
            GameType.TypeZhuoPaiTuiDaoHu,
            GameType.TYPE_CRAZYMJ,
            GameType.TYPE_GUOHU100,
            GameType.TYPE_CRAZYMJ_BUXIPAI,
            GameType.TypeHZTuiDaoHu,
            GameType.TYPE_HONGZHONGXUELIU,
            GameType.TYPE_HONGZHONGXUELIU_BXP
        );

    static int[] Numbers(params GameType[] types) => [.. types.Select(type => (int)type)];

    /// <summary>
    /// Without login data the balance is 0, which a caller cannot tell from an empty purse.
    /// Otherwise IsBeanType picks the purse, so a type added there changes the currency read here
    /// as well.
    /// </summary>
    public static long GetCurrencyNumByGameType(GameType type) =>
        PlayerInfoMgr.Instance.loginData is not { } data ? 0
        : IsBeanType(type) ? data.bean
        : data.userInfo.coin;

    /// <summary>
    /// Levels run from 0 to 6; any other number gives an empty text.
    /// </summary>
    public static string GetLevelName(int level) =>
        level switch
        {
            0 => "免费场",
            1 => "初级场",
            2 => "中级场",
            3 => "高级场",
            4 => "大师场",
            5 => "专家场",
            6 => "至尊场",
            _ => "",
        };

    /// <summary>A room's highest multiple for one win, in words; 0 is no limit. Up to five digits are written out.</summary>
    public static string WinCap(long most) =>
        most < 1 ? "不封顶"
        : most <= 99_999 ? $"{most}倍封顶"
        : $"{App.StringUtils.ConvertToChineseUnit(most, 0)}倍封顶";
}
