namespace Lumora.Client.Helpers;

/// <summary>Table actions and notices; 0 is a pass. Meld kinds have their own numbers in <see cref="FuuroType"/>.</summary>
public enum ActionType
{
    Unknown = 0,
    Chii = 1,
    Pon = 2,
    MinKong = 3,
    Ron = 4,
    AnKong = 5,
    KaKong = 6,
    Tumo = 8,
    Order = 9,
    GenZhuang = 10,
    BaoTing = 11,
    Put = 20,
    ActionMap = 21,
    Ting = 22,
    Trust = 23,
    Offline = 24,
    Reload = 25,
    Diband = 26,
    Kansel = 27,
    RedDragon = 28,
    UpdatePoint = 29,
    ShortCard = 30,
    AutoPut = 31,
    RepBaoTing = 32,
    CHANGECARD = 35,
    GhostKong = 36,
    LianHu = 37,
}
