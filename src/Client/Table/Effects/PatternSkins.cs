using static Protocol.YakuType;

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
        type switch
        {
            CZ_LiangSeSanLian => new("triplets-two-suits", AudioPath.AnKe),
            CZ_LiangSeSiLian => new("quadruplets-two-suits", AudioPath.AnKe),
            CZ_WuXingBaGua => new("eight-signs", AudioPath.WuXingBaGua),
            XueLiuAllKong or XueLiuPureAllKong => new("arhats", AudioPath.QingyiseNew, 0.5f),
            ShiBaLuoHan or CZ_JiangShiBaLuoHan => new("arhats", AudioPath.ShiBaLuoHan, 0.5f),
            CZ_shierjinchai => new("hairpins", AudioPath.ShiErJinChai, 0.5f),
            JiuBaoLianDeng => new("lamps", AudioPath.FanNew),
            _ => null,
        };

    /// <summary>How a title plays.</summary>
    /// <param name="Source">The figure.</param>
    /// <param name="Clip">Its clip.</param>
    /// <param name="Sound">Its sound; none where the scene before it has the sound.</param>
    /// <param name="Length">Seconds.</param>
    /// <param name="Delay">Before it shows.</param>
    /// <param name="Height">Above the middle of what plays behind it.</param>
    /// <param name="Skin">In place of the pattern's own skin.</param>
    /// <param name="Behind">Plays behind it, a clip of wins.json.</param>
    /// <param name="BehindSound">Begins with that clip.</param>
    public sealed record TitleLook(
        string Source,
        string Clip,
        string Sound = "",
        float Length = 2,
        float Delay = 0.2f,
        float Height = 20,
        string? Skin = null,
        string Behind = "",
        string BehindSound = ""
    );

    /// <summary>How long titles last, in seconds.</summary>
    const float Heaven = 2.667f,
        Dragon = 2.8f,
        Plain = 1.667f;

    /// <summary>Another player's title, and everyone's while pattern animations are switched off.</summary>
    public static readonly TitleLook Small = new("FanSpine", "texiao-01", AudioPath.FanNew, 1.5f);

    public static TitleLook Title(YakuType type) =>
        type switch
        {
            SiGuiHu => new("SiGuiHuPaiSpine", "siguihupai", AudioPath.Haidilaoyue, Behind: "wild-four"),
            PengHu or XueLiuAllPong => OnTriplets("three-times"),
            QingPeng or XueLiuPurePong => OnTriplets("three-times-one-suit"),
            HunPeng => OnTriplets("three-times-honours"),
            XueLiuJiangDui => OnTriplets("three-times-generals"),
            QiXiaoDui or QiDui or XueLiuSevenPairs => OnPairs("pairs"),
            QingQiDui or XueLiuYoungSeven or CZ_lianqidui => OnPairs("pairs-one-suit"),
            HunQiDui => OnPairs("pairs-one-suit-honours"),
            HunYaoJiuQiXiaoDui or YaoJiuQiXiaoDui => OnPairs("pairs-ends-honours"),
            QingYaoJiuQiXiaoDui => OnPairs("pairs-ends"),
            ZiYiSeQiXiaoDui => OnPairs("pairs-honours"),
            XiaoSanYuan => new("SanYuanSiXiSpine", "daxiaosanyuan", AudioPath.TianhuNew, Skin: "xiaosanyuan", Behind: "dragon-tiles"),
            XiaoSiXi => new("SanYuanSiXiSpine", "daxiaosixi", AudioPath.TianhuNew, Skin: "xiaosixi", Behind: "wind-tiles"),
            DaSanYuan => new("SanYuanSiXiSpine", "daxiaosanyuan", AudioPath.TianhuNew, Skin: "dasanyuan", Behind: "dragon-tiles"),
            DaSiXi => new("SanYuanSiXiSpine", "daxiaosixi", AudioPath.TianhuNew, Skin: "dasixi", Behind: "wind-tiles"),
            TianHu => new("TianDiHuSpine", "animation", AudioPath.TianhuNew, Heaven, Skin: "tianhu", Behind: "heaven"),
            DiHu => new("TianDiHuSpine", "animation", AudioPath.TianhuNew, Heaven, Skin: "dihu", Behind: "earth"),
            HunYaoJiu => OnEnds("terminals-honours", "animation2"),
            CZ_quandaiyao => OnEnds("ends-in-sets", "animation2"),
            CZ_sanfengke => OnEnds("three-times-winds", "animation2"),
            QingYaoJiu => OnEnds("terminals"),
            XueLiuQingYaojiu => OnEnds("ends"),
            ShiSanYao => OnEnds("orphans"),
            CZ_QuanShuang or CZ_QuanDan or CZ_HunDan or CZ_HunShuang => new(
                "YiSeSpine",
                "animation",
                AudioPath.FanNew,
                Behind: "one-suit-mixed",
                BehindSound: AudioPath.QingyiseNew
            ),
            HaoHuaQiXiaoDui or XueLiuDragonSeven or XueLiuYoungDragon or HunYiSeHaoHuaQiXiaoDui or QingYiSeHaoHuaQiXiaoDui or JiangLqd =>
                OnDragon("dragon"),
            ShuangHaoHuaQiXiaoDui
            or HunYiSeShuangHhqxd
            or QingYiSeShuangHhqxd
            or JiangShuangLqd
            or XL_DoubleDragon
            or XL_YoungDoubleDragon
            or CZ_yiseshuanglonghui => OnDragon("dragon-2"),
            SanHaoHuaQiXiaoDui or JiangSanLqd or XL_ThreeDragon or XL_YoungThreeDragon => OnDragon("dragon-3"),
            CZ_qinglong => OnDragon("dragon-jade"),
            HunYiShe
            or QingYiShe
            or ZiYiSe
            or XueLiuPureOneSuit
            or CZ_lvyise
            or XueLiuBigFish
            or XueLiuGeneralBigFish
            or XueLiuPureBigFish
            or CZ_huajingoudiao
            or CZ_hongzhongjingoudiao
            or CZ_sananke
            or CZ_sanlianke
            or CZ_silianke
            or CZ_sianke
            or CZ_WuXingBaGua
            or CZ_LiangSeSanLian
            or CZ_LiangSeSiLian => new("FanSpine", "texiao-01", Length: Plain),
            JiHu
            or PingHu
            or DanDiao
            or XueLiuCommon
            or CZ_queyimen
            or CZ_wuzi
            or CZ_laoshaofu
            or CZ_lianliu
            or CZ_xixiangfeng
            or CZ_shuangtongke
            or CZ_siguiyi
            or CZ_shuanganke
            or CZ_jianke
            or CZ_YaoJiuKe
            or CZ_YiBanGao
            or CZ_KanZhang
            or CZ_BianZhang
            or Duanyaojiu => new("FanSpine", "texiao-01", AudioPath.FanNew, 1.5f, Height: 0, Behind: "applause"),
            ShiBaLuoHan or XueLiuAllKong or XueLiuPureAllKong => new("FanSpine", "texiao-02", AudioPath.FanNew, Plain, Height: -140),
            JiuBaoLianDeng => new("FanSpine", "texiao-02", Length: Plain, Height: 0),
            CZ_shierjinchai or CZ_JiangShiBaLuoHan => new("FanSpine", "texiao-02", AudioPath.FanNew, Plain, Height: 0),
            _ => new("FanSpine", "texiao-02", AudioPath.FanNew, Plain, Height: 0, Behind: "acclaim"),
        };

    // The tiles behind a title are a hand that has the pattern in every game where it counts.

    static TitleLook OnTriplets(string tiles) => new("PengHuSpine", "animation", AudioPath.PengpenghuNew, Delay: 0, Behind: tiles);

    static TitleLook OnPairs(string tiles) => new("QiDuiSpine", "animation", AudioPath.QiduiNew, Delay: 0, Behind: tiles);

    static TitleLook OnEnds(string tiles, string clip = "animation") =>
        new("YaoJiuSpine", clip, AudioPath.Shisanyao, Delay: 0, Behind: tiles);

    /// <summary>Seven pairs with four of a kind: the title enters with one dragon per four of a kind.</summary>
    static TitleLook OnDragon(string clip) =>
        new("DragonSpine", "animation", Length: Dragon, Behind: clip, BehindSound: AudioPath.HaohuaqiduiNew);
}
