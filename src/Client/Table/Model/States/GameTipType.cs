namespace Lumora.Client.Table;

/// <summary>The banners shown at a seat.</summary>
public enum GameTipType
{
    None,
    GenZhuang,
    JiuZhangLuoDi,
    ShiErZhangLuoDi,
    DianPao,
    YiPaoShuangXiang,
    YiPaoSanXiang,
    ChongFengJi,
    WuGuChongFengJi,
    ChongFengZeRenJi,
    WuGuZeRenJi,
    TianTing,
}
