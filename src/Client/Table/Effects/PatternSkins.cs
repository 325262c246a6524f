namespace Lumora.Client.Table;

/// <summary>The effects that celebrate each winning pattern.</summary>
static class PatternSkins
{
    // ---- the local player's own win ----

    /// <summary>The full-table effect that plays before the title.</summary>
    /// <param name="Clip">Of wins.json.</param>
    /// <param name="Sound">Begins with it.</param>
    /// <param name="TitleAfter">Seconds until the title.</param>
    public sealed record SceneLook(string Clip, string Sound, float TitleAfter = 0);

    public static SceneLook? Scene(YakuType type) =>
        (int)type switch
        {
            129 => new("triplets-two-suits", AudioPath.AnKe),
            130 => new("quadruplets-two-suits", AudioPath.AnKe),
            118 => new("eight-signs", AudioPath.WuXingBaGua),
            46 or 47 => new("arhats", AudioPath.QingyiseNew, 0.5f),
            20 or 137 => new("arhats", AudioPath.ShiBaLuoHan, 0.5f),
            104 => new("hairpins", AudioPath.ShiErJinChai, 0.5f),
            55 => new("lamps", AudioPath.FanNew),
            _ => null,
        };

    /// <summary>How a title plays.</summary>
    /// <param name="Source">The figure.</param>
    /// <param name="Clip">Its clip.</param>
    /// <param name="Sound">Its sound; none where the scene before it has the sound.</param>
    /// <param name="Length">Seconds.</param>
    /// <param name="Delay">Before it shows.</param>
    /// <param name="Low">Vertical offset from the middle.</param>
    /// <param name="Skin">In place of the pattern's own skin.</param>
    /// <param name="Behind">Plays behind it, a clip of wins.json.</param>
    /// <param name="BehindSound">Begins with that clip.</param>
    public sealed record TitleLook(
        string Source,
        string Clip,
        string Sound = "",
        float Length = 2,
        float Delay = 0.2f,
        float Low = 0,
        string? Skin = null,
        string Behind = "",
        string BehindSound = ""
    );

    const float Heaven = 2.667f,
        Dragon = 2.8f,
        Plain = 1.667f;

    /// <summary>Another player's title, and everyone's while pattern animations are switched off.</summary>
    public static readonly TitleLook Small = new("FanSpine", "texiao-01", AudioPath.FanNew, 1.5f);

    public static TitleLook Title(YakuType type) =>
        (int)type switch
        {
            3 => new("SiGuiHuPaiSpine", "siguihupai", AudioPath.Haidilaoyue, Behind: "wild-four"),
            4 or 8 or 12 or 34 or 39 or 40 => new("PengHuSpine", "animation", AudioPath.PengpenghuNew, Delay: 0, Behind: "three-times"),
            6 or 26 or 29 or 36 or 41 or 51 or 52 or 53 or 57 or 60 or 110 => new(
                "QiDuiSpine",
                "animation",
                AudioPath.QiduiNew,
                Delay: 0,
                Behind: "pairs"
            ),
            10 => new("SanYuanSiXiSpine", "daxiaosanyuan", AudioPath.TianhuNew, Skin: "xiaosanyuan", Behind: "dragon-tiles"),
            11 => new("SanYuanSiXiSpine", "daxiaosixi", AudioPath.TianhuNew, Skin: "xiaosixi", Behind: "wind-tiles"),
            14 => new("SanYuanSiXiSpine", "daxiaosanyuan", AudioPath.TianhuNew, Skin: "dasanyuan", Behind: "dragon-tiles"),
            15 => new("SanYuanSiXiSpine", "daxiaosixi", AudioPath.TianhuNew, Skin: "dasixi", Behind: "wind-tiles"),
            21 => new("TianDiHuSpine", "animation", AudioPath.TianhuNew, Heaven, Skin: "tianhu", Behind: "heaven"),
            22 => new("TianDiHuSpine", "animation", AudioPath.TianhuNew, Heaven, Skin: "dihu", Behind: "earth"),
            13 or 85 or 102 => new("YaoJiuSpine", "animation2", AudioPath.Shisanyao, Delay: 0, Behind: "terminals"),
            17 or 42 => new("YaoJiuSpine", "animation", AudioPath.Shisanyao, Delay: 0, Behind: "terminals"),
            23 => new("YaoJiuSpine", "animation", AudioPath.Shisanyao, Delay: 0, Behind: "orphans"),
            121 or 122 or 127 or 128 => new(
                "YiSeSpine",
                "animation",
                AudioPath.FanNew,
                Behind: "one-suit-mixed",
                BehindSound: AudioPath.QingyiseNew
            ),
            9 or 38 or 45 or 56 or 58 or 64 => OnDragon("dragon"),
            18 or 61 or 62 or 65 or 67 or 69 or 108 => OnDragon("dragon-2"),
            19 or 66 or 68 or 70 => OnDragon("dragon-3"),
            100 => OnDragon("dragon-jade"),
            5 or 7 or 16 or 35 or 109 or 37 or 43 or 44 or 103 or 138 or 91 or 101 or 106 or 107 or 118 or 129 or 130 => new(
                "FanSpine",
                "texiao-01",
                Length: Plain
            ),
            1 or 2 or 30 or 33 or (>= 77 and <= 81) or 83 or 84 or 111 or 115 or (>= 123 and <= 126) or (int)YakuType.Duanyaojiu => new(
                "FanSpine",
                "texiao-01",
                AudioPath.FanNew,
                1.5f,
                Low: -20,
                Behind: "applause"
            ),
            20 or 46 or 47 => new("FanSpine", "texiao-02", AudioPath.FanNew, Plain, Low: -160),
            55 => new("FanSpine", "texiao-02", Length: Plain, Low: -20),
            104 or 137 => new("FanSpine", "texiao-02", AudioPath.FanNew, Plain, Low: -20),
            _ => new("FanSpine", "texiao-02", AudioPath.FanNew, Plain, Low: -20, Behind: "acclaim"),
        };

    /// <summary>Seven pairs with four of a kind: the title enters with one dragon per four of a kind.</summary>
    static TitleLook OnDragon(string clip) =>
        new("DragonSpine", "animation", Length: Dragon, Behind: clip, BehindSound: AudioPath.HaohuaqiduiNew);
}
