/*
 * Gives names to the pattern numbers in the server's messages. Each member states its value, so
 * members can be moved or inserted without shifting others, but changing a value breaks the match
 * with the server. The numbering has gaps, and a number from a gap still casts to this enum
 * without an error, so code that switches on it needs a default branch.
 */
namespace Lumora.Client.Helpers;

/// <summary>The scoring patterns by the numbers that the server reports.</summary>
public enum YakuType
{
    /// <summary>
    /// None is also what an unset YakuType field holds, because 0 is the default of an enum.
    /// </summary>
    None = 0, JiHu = 1, PingHu = 2, SiGuiHu = 3, PengHu = 4, HunYiShe = 5, QiXiaoDui = 6, QingYiShe = 7, HunPeng = 8,
    HaoHuaQiXiaoDui = 9, XiaoSanYuan = 10, XiaoSiXi = 11, QingPeng = 12, HunYaoJiu = 13, DaSanYuan = 14, DaSiXi = 15,
    ZiYiSe = 16, QingYaoJiu = 17, ShuangHaoHuaQiXiaoDui = 18, SanHaoHuaQiXiaoDui = 19, ShiBaLuoHan = 20, TianHu = 21,
    DiHu = 22, ShiSanYao = 23, QingLongBei = 24, LongQiDui = 25, QingQiDui = 26, QingDanDiao = 27, QiDaDui = 28, QiDui = 29,
    /// <summary>
    /// 32 has no name; the XueLiu names start at 33 and run to 47.
    /// </summary>
    DanDiao = 30, DaDuiZi = 31, XueLiuCommon = 33, XueLiuAllPong = 34, XueLiuPureOneSuit = 35, XueLiuSevenPairs = 36,
    XueLiuBigFish = 37, XueLiuDragonSeven = 38, XueLiuPurePong = 39, XueLiuJiangDui = 40, XueLiuYoungSeven = 41,
    /// <summary>
    /// These are separate from the similar names without the prefix: XueLiuQingYaojiu is 42 and
    /// QingYaoJiu 17, so a test for one does not cover the other.
    /// </summary>
    XueLiuQingYaojiu = 42, XueLiuGeneralBigFish = 43, XueLiuPureBigFish = 44, XueLiuYoungDragon = 45, XueLiuAllKong = 46,
    XueLiuPureAllKong = 47, BaHuaHu = 48, YaoJiuHu = 49, JiangJiangHu = 50, HunQiDui = 51, HunYaoJiuQiXiaoDui = 52,
    QingYaoJiuQiXiaoDui = 53, RenHu = 54, JiuBaoLianDeng = 55, HunYiSeHaoHuaQiXiaoDui = 56, ZiYiSeQiXiaoDui = 57,
    QingYiSeHaoHuaQiXiaoDui = 58, KanKanHu = 59, YaoJiuQiXiaoDui = 60, HunYiSeShuangHhqxd = 61, QingYiSeShuangHhqxd = 62,
    YaoJiuHhqxd = 63, JiangLqd = 64, JiangShuangLqd = 65, JiangSanLqd = 66, XL_DoubleDragon = 67, XL_ThreeDragon = 68,
    /// <summary>
    /// 72 to 76 have no name. The CZ_ names begin at 77 and run to 153.
    /// </summary>
    XL_YoungDoubleDragon = 69, XL_YoungThreeDragon = 70, JiangQiDui = 71, CZ_queyimen = 77, CZ_wuzi = 78, CZ_laoshaofu = 79,
    CZ_lianliu = 80, CZ_xixiangfeng = 81, CZ_duanyao = 82, CZ_shuangtongke = 83, CZ_siguiyi = 84, CZ_quandaiyao = 85,
    CZ_wumenqi = 86, CZ_sanjiegao = 87, CZ_santongshunn = 88, CZ_xiaoyuwu = 89, CZ_dayuwu = 90, CZ_sananke = 91,
    CZ_santongke = 92, CZ_quandaiwu = 93, CZ_yisesanbugao = 94, CZ_hualong = 95, CZ_quanxiao = 96, CZ_quanzhong = 97,
    CZ_quanda = 98, CZ_quanshuangke = 99, CZ_qinglong = 100, CZ_sanlianke = 101, CZ_sanfengke = 102, CZ_huajingoudiao = 103,
    CZ_shierjinchai = 104, CZ_yisesibugao = 105, CZ_silianke = 106, CZ_sianke = 107, CZ_yiseshuanglonghui = 108,
    CZ_lvyise = 109, CZ_lianqidui = 110, CZ_shuanganke = 111, CZ_shuangminggang = 112, CZ_shuangjianke = 113,
    CZ_shuangangang = 114, CZ_jianke = 115, CZ_sansesanbugao = 116, CZ_TianTing = 117, CZ_WuXingBaGua = 118,
    CZ_TuiBuDao = 119, CZ_BuQiuRen = 120, CZ_QuanShuang = 121, CZ_QuanDan = 122, CZ_YaoJiuKe = 123, CZ_YiBanGao = 124,
    CZ_KanZhang = 125, CZ_BianZhang = 126, CZ_HunDan = 127, CZ_HunShuang = 128, CZ_LiangSeSanLian = 129,
    CZ_LiangSeSiLian = 130, CZ_YinYangLiangYi = 131, CZ_FuJiaTianXia = 132, CZ_ZiQiDongLai = 133, CZ_YouFengLaiYi = 134,
    CZ_FengHuaXueYue = 135, CZ_JueZhang = 136, CZ_JiangShiBaLuoHan = 137, CZ_hongzhongjingoudiao = 138, CZ_QishouJiao = 139,
    /// <summary>
    /// 143 and 144 have no name.
    /// </summary>
    CZ_SanHuaJuDing = 140, CZ_WuGuoFengDeng = 141, CZ_HuaQianYueXia = 142, CZ_SanSeSiJieGao = 145, CZ_HunSanJie = 146,
    CZ_BaiFaBaiZhong = 147, CZ_ZouNanChuangBei = 148, CZ_WuWenDongXi = 149, CZ_XiBeiDaBiaoKe = 150, CZ_QiXingLanYue = 151,
    /// <summary>
    /// From here the numbers jump to six digits, and 100001 is left out. Duanyaojiu is a different
    /// entry from CZ_duanyao, which is 82.
    /// </summary>
    CZ_QiChiZhuLian = 152, CZ_KongQueNanFei = 153, Duanyaojiu = 100000, Haidilaoyue = 100002, Gangshangkaihua = 100003,
    /// <summary>
    /// Daiyaojiu has seven digits, one more than its neighbours: 1000001, not the unnamed 100001.
    /// </summary>
    Miaoshouhuichun = 100004, Fengding = 100005, Daiyaojiu = 1000001,
}
