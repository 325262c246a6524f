namespace Protocol;

/// <summary>
/// Game type ids (a room record's category). A sub game type is the game type times 100000 plus a variant number. Ids from 888 on are
/// lobby entries, not real game types.
/// </summary>
public enum GameType
{
    TypeNone = 0,
    Type100 = 1, // 100张
    TypeTuiDaoHu = 2, // 推倒胡
    TypeHongZhong = 3, // 红中王
    TypeTwo = 4, // 二人麻将
    TypeJiPingHu = 5, // 鸡平胡
    TypeChaoShan = 6, // 潮汕麻将
    TypeZhanJiang = 7, // 湛江麻将
    TypeJiHu = 8, // 广东鸡胡
    TypeBaiDaJiHu = 9, // 百搭鸡胡
    TypeZhuoJi = 11, // 贵阳捉鸡
    TypeThreeDingGuai = 12, // 三丁拐
    TypeTwoDingGuai = 13, // 二丁拐
    TypeZhuoPaiTuiDaoHu = 14, // 做牌推倒胡
    TypeXueLiuChengHe = 15, // 血流麻将
    TypeXueZhanDaoDi = 16, // 血战到底
    TypeZhuanZhuan = 17, // 转转麻将
    TypeHuiZhouZhuangGuiPai = 18, // 惠州庄-鬼牌
    TypeHuiZhouZhuangBuHua = 19, // 惠州庄-补花
    TypeShaoGuan = 20, // 韶关麻将
    TypeQingYuan100 = 21, // 清远100张
    TypeHongZhongMj = 22, // 红中麻将
    TypePuNing = 23, // 普宁麻将
    TypeJieYang = 24, // 揭阳麻将
    TypeHongZhongBao = 25, // 梅州红中宝
    TYPE_MAOMING = 26, // 茂名麻将
    TYPE_SHANWEI = 27, // 汕尾麻将
    TYPE_CHAOZHOU = 28, // 潮州门清
    TYPE_CRAZYMJ = 29, // 无限胡
    TYPE_GUOHU100 = 30, // 过胡100张
    TypeHZTuiDaoHu = 31, // 红中推倒胡
    TYPE_CRAZYMJ_BUXIPAI = 32, // 无限胡不洗牌
    TYPE_HONGZHONGXUELIU = 35, // 红中血流
    TYPE_HONGZHONGXUELIU_BXP = 36, // 红中不洗牌
    TypeCreateRoom = 888,
    TypeMoreGame = 889,
    TypeJoinRoom = 891,
    TypeBuYu = 892,
    TypeClub = 893,
    TypeFriendRoom = 984,
}
