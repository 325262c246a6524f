namespace Lumora.Client.Table;

/// <summary>The effects of each winning pattern. Equivalent patterns of different games share a skin.</summary>
static class PatternSkins
{
    /// <summary>Pairs of pattern number and skin number.</summary>
    const string All = """
        1:01 2:02 3:03 4:04 5:07 6:10 7:08 8:05 9:11 10:17 11:19 12:06 13:14 14:18 15:20 16:09 17:15 18:12 19:13 20:23 21:21 22:22 23:16 29:10 30:84 33:02
        34:04 35:08 36:10 37:29 38:32 39:06 40:25 41:42 42:15 43:31 44:30 45:38 46:23 47:41 55:77 64:35 65:36 66:37 67:33 68:34 69:39 70:40 71:25 77:45 78:44
        79:46 80:47 81:48 82:51 83:49 84:50 85:52 86:154 87:56 88:57 89:69 90:70 91:65 92:66 93:68 94:58 95:74 96:71 97:72 98:73 99:64 100:75 101:62 102:76
        103:55 104:54 105:60 106:63 107:67 108:78 109:79 110:80 111:86 113:92 115:87 117:95 118:94 119:93 120:91 121:90 122:89 123:88 124:85 125:83 126:82
        127:097 128:098 129:100 130:101 131:102 132:103 133:104 134:105 135:106 136:107 137:110 138:109 139:139 140:140 141:141 142:142 145:145 146:146
        147:147 148:148 149:149 150:150 151:151 152:152 153:153 100004:81
        """;

    static readonly Dictionary<YakuType, string> skins = All.Split((char[])[' ', '\n'], StringSplitOptions.RemoveEmptyEntries)
        .Select(pair => pair.Split(':'))
        .ToDictionary(pair => (YakuType)int.Parse(pair[0]), pair => "tsz_" + pair[1]);

    public static string Of(YakuType type) => skins.GetValueOrDefault(type, "");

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
            6 or 29 or 36 or 41 or 110 => new("QiDuiSpine", "animation", AudioPath.QiduiNew, Delay: 0, Behind: "pairs"),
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
            9 or 38 or 45 or 64 => OnDragon("dragon"),
            18 or 65 or 67 or 69 or 108 => OnDragon("dragon-2"),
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
