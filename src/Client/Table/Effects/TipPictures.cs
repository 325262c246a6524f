namespace Lumora.Client.Table;

/// <summary>Names of the pictures and frame effects that tips show.</summary>
static class TipPictures
{
    /// <summary>The four chicken tips show nothing and are left out.</summary>
    public static readonly Dictionary<GameTipType, string> gameTipImageName = new()
    {
        [GameTipType.GenZhuang] = "img_gz",
        [GameTipType.JiuZhangLuoDi] = "img_jzld",
        [GameTipType.ShiErZhangLuoDi] = "img_sezld",
        [GameTipType.DianPao] = "img_dp",
        [GameTipType.YiPaoShuangXiang] = "img_ypshuangx",
        [GameTipType.YiPaoSanXiang] = "img_ypsanx",
        [GameTipType.TianTing] = "zj_tianting",
        [(GameTipType)12] = "img_dp2", // a tip without a name, which only code patches show
    };

    // Frame effects by their places in the list below. The two bursts look alike.
    public const int CallBurst = 0,
        WinBurst = 1,
        RareGlow = 2,
        PlainGlow = 3,
        RareRing = 4,
        PlainRing = 5,
        FirstTip = 6,
        LastTip = 19;

    /// <summary>By effect number.</summary>
    public static readonly string[] gameEffectName =
    [
        "effect_tip_peng",
        "effect_tip_hu",
        "effect_fx_gj",
        "effect_fx_pt",
        "effect_gj_circle",
        "effect_pt_circle",
        "zj_effect_cfj",
        "zj_effect_wg_cfj",
        "zj_effect_zrj",
        "zj_effect_wg_zrj",
        "effect_cfj_fly",
        "effect_cfj_smoke",
        "effect_cfj_feather",
        "effect_cfzrj_hand",
        "effect_particle_bomb",
        "effect_particle_trail",
        "effect_particle_vanish",
        "effect_zrj_fly",
        "effect_zrj_feather",
        "effect_zrj_hand",
        "hz_expand",
        "hz_suoxiao",
        "hz_lizi",
        "effect_action_langligl",
        "eff_scmj_xiayu",
        "eff_scmj_guafeng",
        "eff_scmj_xiayu_bg",
        "gangfensuduxian",
    ];
}
