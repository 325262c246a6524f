namespace Lumora.Client.Economy;

/// <summary>Which table skin an item id stands for; <see cref="SkinAssets"/> has the assets of each. Unknown ids give the default.</summary>
public sealed partial class NewSkinMgr
{
    /// <summary>The lotus desk, the only desk item with a model and a room of its own.</summary>
    public const int HehuaDeskId = 301001;

    /// <summary>The tile back of the same suit.</summary>
    public const int HehuaBackId = 901001;

    /// <summary>The effects of a discard and of a win that belong to it too.</summary>
    const int HehuaOutEffectId = 1001001,
        HehuaHuEffectId = 1101001;

    /// <summary>Hands the player's choices to the table.</summary>
    public void SetRoomSkin()
    {
        var user = PlayerInfoMgr.Instance.loginData.userInfo;
        var table = App.AdornManager;
        table.SetMahjongCard(GetMahjongCardTypeBySkin(user.cd));
        table.SetMahjongDesk(GetMahjongDeskTypeBySkin(user.tc));
        table.SetChuPaiEffect(GetChuPaiEffectTypeBySkin(user.eo));
        table.SetHuPaiEffect(GetHuPaiEffectTypeBySkin(user.eh));
    }

    public MahjongCardType GetMahjongCardTypeBySkin(int id) =>
        id switch
        {
            HehuaBackId => MahjongCardType.Hehua,
            901002 => MahjongCardType.Crown,
            901003 => MahjongCardType.Heart,
            901004 => MahjongCardType.Ytjl,
            _ => MahjongCardType.Default,
        };

    public MahjongDeskType GetMahjongDeskTypeBySkin(int id) => id == HehuaDeskId ? MahjongDeskType.Hehua : MahjongDeskType.Default;

    public ChuPaiEffectType GetChuPaiEffectTypeBySkin(int id) => id == HehuaOutEffectId ? ChuPaiEffectType.Hehua : ChuPaiEffectType.Default;

    public HuPaiEffectType GetHuPaiEffectTypeBySkin(int id) => id == HehuaHuEffectId ? HuPaiEffectType.Hehua : HuPaiEffectType.Default;
}
