using Lumora.Engine.World;

namespace Lumora.Client.Table;

public enum MahjongCardType
{
    Default,
    Hehua,
    Crown,
    Heart,
    Ytjl,
}

public enum MahjongDeskType
{
    Default,
    Hehua,
}

public enum ChuPaiEffectType
{
    Default,
    Hehua,
}

public enum HuPaiEffectType
{
    Default,
    Hehua,
}

/// <summary>What the player's dress-up makes of the table: tile backs, desk, and the effects of a discard and a win.</summary>
public sealed class AdornManager : MonoSingleton<AdornManager>
{
    ChuPaiEffectType chuPai;
    HuPaiEffectType huPai;

    public MahjongCardType CurrentMahjongType { get; private set; }
    public MahjongDeskType CurrentMahjongDeskType { get; private set; }

    /// <summary>The clip that plays where a tile lands.</summary>
    public string ChuPaiEffect => chuPai == ChuPaiEffectType.Hehua ? "lotus-land" : "land";

    /// <summary>The clip over a winning tile.</summary>
    public string HuPaiEffect => huPai == HuPaiEffectType.Hehua ? "lotus-win" : "tile-win";

    public TileSkin Skin =>
        CurrentMahjongType switch
        {
            MahjongCardType.Hehua => TileSkin.Lotus,
            MahjongCardType.Crown => TileSkin.Crown,
            MahjongCardType.Heart => TileSkin.Heart,
            MahjongCardType.Ytjl => TileSkin.Night,
            _ => TileSkin.Jade,
        };

    public void SetMahjongCard(MahjongCardType type) => CurrentMahjongType = type;

    public void SetMahjongDesk(MahjongDeskType type)
    {
        if (Enum.IsDefined(type))
            CurrentMahjongDeskType = type;
    }

    public void SetChuPaiEffect(ChuPaiEffectType type)
    {
        AssetBundleMgr.Instance.UnLoadAsset(AssetBundleName.EffectChuPai, ChuPaiEffect);
        if (Enum.IsDefined(type))
            chuPai = type;
        App.ViewManager.GetView<GameView3D>(ViewConst.Game)?.SetChuPaiEffect();
    }

    public void SetHuPaiEffect(HuPaiEffectType type)
    {
        if (Enum.IsDefined(type))
            huPai = type;
    }

    /// <summary>The cloth by the name that the wardrobe gives its material.</summary>
    public string Cloth(string material) =>
        CurrentMahjongDeskType == MahjongDeskType.Hehua
            ? "sea"
            : material switch
            {
                "desk_000" => "bamboo",
                "desk_001" => "lattice",
                "desk_002" => "plum",
                _ => "clouds",
            };
}

public enum ThemeType
{
    OldTheme,
    NewTheme,
    Unknown,
}

/// <summary>Which of the layouts the table uses. There is one.</summary>
public sealed class ThemeManager : Singleton<ThemeManager>
{
    public ThemeType GetCurTheme() => ThemeType.NewTheme;

    public void CheckNowTheme() { }
}
