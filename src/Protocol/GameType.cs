namespace Protocol;

/// <summary>
/// Game type ids (a room record's category). A sub game type is the game type times 100000 plus a variant number. Ids from 888 on are
/// lobby entries, not real game types.
/// </summary>
public enum GameType
{
    TypeNone = 0,
    Type100 = 1,
    TypeTuiDaoHu = 2,
    TypeHongZhong = 3,
    TypeTwo = 4,
    TypeJiPingHu = 5,
    TypeChaoShan = 6,
    TypeZhanJiang = 7,
    TypeJiHu = 8,
    TypeBaiDaJiHu = 9,
    TypeZhuoJi = 11,
    TypeThreeDingGuai = 12,
    TypeTwoDingGuai = 13,
    TypeZhuoPaiTuiDaoHu = 14,
    TypeXueLiuChengHe = 15,
    TypeXueZhanDaoDi = 16,
    TypeZhuanZhuan = 17,
    TypeHuiZhouZhuangGuiPai = 18,
    TypeHuiZhouZhuangBuHua = 19,
    TypeShaoGuan = 20,
    TypeQingYuan100 = 21,
    TypeHongZhongMj = 22,
    TypePuNing = 23,
    TypeJieYang = 24,
    TypeHongZhongBao = 25,
    TYPE_MAOMING = 26,
    TYPE_SHANWEI = 27,
    TYPE_CHAOZHOU = 28,
    TYPE_CRAZYMJ = 29,
    TYPE_GUOHU100 = 30,
    TypeHZTuiDaoHu = 31,
    TYPE_CRAZYMJ_BUXIPAI = 32,
    TYPE_HONGZHONGXUELIU = 35,
    TYPE_HONGZHONGXUELIU_BXP = 36,
    TypeCreateRoom = 888,
    TypeMoreGame = 889,
    TypeJoinRoom = 891,
    TypeBuYu = 892,
    TypeClub = 893,
    TypeFriendRoom = 984,
}
