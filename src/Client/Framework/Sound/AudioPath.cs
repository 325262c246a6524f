/*
 * Builds the paths that AudioManager plays, and tells it through CheckInAb whether to load one
 * from the sound bundle or from the built-in resources. Fixed effects and music are constants;
 * spoken sounds are put together from a voice's prefix, a word and an ending. That ending is read
 * from the settings on each call, so a changed dialect applies to the next sound. Spoken paths
 * thus already carry it: playing one with checkLanguage on would add the dialect's ending twice.
 */
namespace Lumora.Client.Framework;

/// <summary>The sounds by name, and the spoken names of tiles and actions.</summary>
public static class AudioPath
{
    /// <summary>
    /// These are whole paths without a file extension, and their case matters: some folders are
    /// written "Effect", others "effect", and CheckInAb compares the text exactly. The built-in
    /// list refers to these same constants, so a path changed here changes there too.
    /// </summary>
    public const string Click = "Audio/Effect/AudioButton",
        Putdown = "Audio/Effect/Putdown",
        Points = "Audio/Effect/SfxGamePoint",
        Countdown2 = "Audio/Effect/SfxGameCountdown2",
        HallBgm = "Audio/HallBgm",
        HallBgmNew = "Audio/HallBgm_2",
        GameBgm = "Audio/GameBgm",
        GameBgmNew = "Audio/GameBgm_2",
        GameBgmHu = "Audio/GameBgm_Hu",
        Chat = "Audio/Chat",
        EMOJI_STATIC_SHOW = "Audio/effect/emoji_static_show",
        InviteClick = "sfx_tips",
        Liuju = "Audio/effect/sfx_liuju",
        Start = "Audio/effect/sfx_start",
        GameStart = "Audio/effect/eff_game_start",
        Magiccard = "Audio/effect/sfx_magic_cards",
        Buyhorse = "Audio/effect/sfx_buy_horse",
        Showhorse = "Audio/effect/sfx_showcard",
        Dealcard = "Audio/effect/sfx_dealcard",
        Playcard = "Audio/effect/sfx_game_playcards",
        Graspcard = "Audio/effect/sfx_game_graspcards",
        Choosecard = "Audio/effect/sfx_game_choosecards",
        Zhuang = "Audio/effect/sfx_game_zhuang",
        Countdowntip = "Audio/effect/sfx_game_countdowntip",
        Missionchip = "Audio/effect/sfx_game_missionchip",
        Gamewin = "Audio/effect/sfx_game_win",
        Gamelose = "Audio/effect/sfx_game_lose",
        CoinFly = "Audio/effect/sfx_wincoin",
        Receive_coin = "Audio/effect/sfx_receive_coin",
        Receive_zuanshi = "Audio/effect/sfx_receive_diamond",
        Reward = "Audio/effect/reward",
        GangCoin = "Audio/effect/Audio/effect/sfx_gang_wincoin", // bundles know a sound by the last part of its path
        Chupai = "Audio/effect/eff_chuPai",
        Fapai = "Audio/effect/eff_fapai",
        Paihuadong = "Audio/effect/eff_paihuadong",
        Shuffle = "Audio/effect/eff_shuffle",
        Emoji_ren = "Audio/effect/emoji/emoji_reng",
        SCMJ_WING = "Audio/effect/scmj_wind",
        SCMJ_RAIN = "Audio/effect/scmj_rain",
        SCMJ_GANFENG = "Audio/effect/scmj_gangfen",
        GuafengNew = "Audio/effect/eff_guafeng_new",
        XiayuNew = "Audio/effect/eff_xiayu_new",
        LiujuNew = "Audio/effect/eff_liuju_new",
        JinbihuodeNew = "Audio/effect/eff_jinbihuode_new",
        GongxihuodeNew = "Audio/effect/eff_gongxihuode_new",
        ZimoNew = "Audio/effect/eff_zimo_new",
        PengNew = "Audio/effect/eff_peng_new",
        FanNew = "Audio/effect/eff_fan_new",
        KaimaNew = "Audio/effect/eff_kaima_new",
        PengpenghuNew = "Audio/effect/eff_pengpenghu_new",
        QingyiseNew = "Audio/effect/eff_qingyise_new",
        QiduiNew = "Audio/effect/eff_qidui_new",
        HaohuaqiduiNew = "Audio/effect/eff_haohuaqidui_new",
        TianhuNew = "Audio/effect/eff_tianhu_new",
        Gangshangkaihua = "Audio/effect/eff_gangshangkaihua",
        Haidilaoyue = "Audio/effect/eff_haidilaoyue",
        Jingoudiao = "Audio/effect/eff_jingoudiao",
        Qingyise = "Audio/effect/eff_qingyise",
        Shisanyao = "Audio/effect/eff_shisanyao",
        BigWinner = "Audio/effect/eff_BigWinner",
        AnKe = "Audio/effect/eff_anke",
        Fengding = "Audio/effect/eff_fengding",
        ShiBaLuoHan = "Audio/effect/eff_shibaluohan",
        ShiErJinChai = "Audio/effect/eff_shierjinchai",
        WuXingBaGua = "Audio/effect/eff_wuxingbagua",
        WinOpenNew = "Audio/effect/eff_win_open_new",
        WinCloseNew = "Audio/effect/eff_win_close_new";

    /// <summary>How the name of a recording in the dialect ends.</summary>
    internal const string Dialect = "_2";

    /// <summary>The sex of a player who speaks with a man's voice; all others speak with a woman's.</summary>
    const int Male = 1;

    /// <summary>Built-in sounds; all others are in the sound bundle.</summary>
    static readonly string[] AudioInResources = [Click, Reward, HallBgm, HallBgmNew, WinCloseNew, WinOpenNew];

    /// <summary>
    /// Compares the whole path, case included, while IsBuiltIn looks only at the file name and
    /// ignores case. "Audio/Effect/AudioButton" gives false, but "Audio/effect/AudioButton" gives
    /// true and would be sought in the bundle. So would "Audio/Effect/AudioButton_2", the path that
    /// PlaySound makes of it for the dialect.
    /// </summary>
    public static bool CheckInAb(string path) => !AudioInResources.Contains(path);

    /// <summary>Whether a sound of this file name is built in, so that no bundle can replace it.</summary>
    internal static bool IsBuiltIn(string name) =>
        AudioInResources.Any(path => Path.GetFileName(path).Equals(name, StringComparison.OrdinalIgnoreCase));

    /// <summary>
    /// For sex 1 and Pon, with the dialect on, this gives "Audio/Men/Action/MenActionPon_2". The
    /// four kongs share one recording. A type not listed adds no word, so the path is only prefix
    /// and ending, and AudioManager plays nothing if it finds no such clip. The brackets around the
    /// first choice are needed: + binds tighter than ?:, so without them a man's path would lose
    /// its word and ending.
    /// </summary>
    public static string ActionSound(int sex, ActionType type) =>
        (sex == Male ? "Audio/Men/Action/MenAction" : "Audio/Women/Action/WomenAction")
        + type switch
        {
            ActionType.Chii => "Chi_0",
            ActionType.Pon => "Pon",
            ActionType.MinKong or ActionType.AnKong or ActionType.KaKong or ActionType.GhostKong => "Kong",
            ActionType.Ron => "Ron",
            ActionType.Tumo => "Tumo",
            _ => "",
        }
        + Voice;

    /// <summary>0 characters, 1 dots, 2 bamboo, 3 honours, each by its number.</summary>
    public static string CardSound(int sex, int type, int num) =>
        (sex == Male ? "Audio/Men/Card/sfx_men_game_" : "Audio/Women/Card/sfx_women_game_")
        + type switch
        {
            0 => $"wan_{num}",
            1 => $"tong_{num}",
            2 => $"tiao_{num}",
            3 => num switch
            {
                1 => "east",
                2 => "south",
                3 => "west",
                4 => "north",
                5 => "red",
                6 => "wealth",
                7 => "blank",
                _ => "",
            },
            _ => "",
        }
        + Voice;

    /// <summary>
    /// Id 3 gives "Audio/effect/emoji/emoji_brick". These sounds are not spoken, so no voice ending
    /// follows and the path is the same for both sexes and in the dialect. An id outside 1 to 4
    /// does not throw but gives the bare "Audio/effect/emoji/emoji_"; a new emoji needs its own
    /// case here.
    /// </summary>
    public static string EmojiSound(int id) =>
        "Audio/effect/emoji/emoji_"
        + id switch
        {
            1 => "egg",
            2 => "love",
            3 => "brick",
            4 => "bomb",
            _ => "",
        };

    /// <summary>The dialect, or the newer of two recordings.</summary>
    static string Voice =>
        App.LocalStorage.GetBool(LocalStorageKey.LocalLanguage2) ? Dialect
        : FeatureHooks.Current.UsesNewVoice() ? "_1"
        : "";
}
