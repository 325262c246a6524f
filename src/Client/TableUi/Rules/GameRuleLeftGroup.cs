/*
 * Lists the games of the rule window in the fixed order of defaultTypes, without those that the
 * gray-scale or availability check refuses. The base column gets the games from ListGames and has
 * each tab drawn by Draw, while the window selects a game through Init.
 */
namespace Lumora.Client.TableUi;

/// <summary>The games of the rule window: all that this player may play.</summary>
public sealed class GameRuleLeftGroup : GameColumn<GameRuleLeftItem>
{
    static readonly GameType[] defaultTypes =
    [
        GameType.Type100,
        GameType.TypeTuiDaoHu,
        GameType.TypeHongZhong,
        GameType.TypeZhuoPaiTuiDaoHu,
        GameType.TYPE_CRAZYMJ,
        GameType.TYPE_CRAZYMJ_BUXIPAI,
        GameType.TYPE_HONGZHONGXUELIU,
        GameType.TYPE_HONGZHONGXUELIU_BXP,
        GameType.TypeBaiDaJiHu,
        GameType.TypeChaoShan,
        GameType.TypeTwo,
        GameType.TypeHuiZhouZhuangBuHua,
        GameType.TypeHuiZhouZhuangGuiPai,
        GameType.TypeXueLiuChengHe,
        GameType.TypeXueZhanDaoDi,
        GameType.TYPE_GUOHU100,
        GameType.TypeHZTuiDaoHu,
    ];

    /// <summary>Selects a game and scrolls to it; false when it is not listed.</summary>
    public bool Init(GameType type)
    {
        // A game that is not listed leaves showIndex as it was, and the column is redrawn all the
        // same.
        var found = IndexOf(type);
        if (found >= 0)
            showIndex = found;
        scrollerGroup.AnchoredPosition = new(0, SelectedDepth);
        UpdateUI();
        return found >= 0;
    }

    protected override GameType[] ListGames() =>
        Array.FindAll(defaultTypes, type => !GameUtils.IsGameTypeNotBelongToGrayScaleTest(type) && GameUtils.IsAvailableGameType(type));

    /// <summary>
    /// The tab after the selected one is told so, because it leaves out its line: with showIndex 3,
    /// that is tab 4.
    /// </summary>
    protected override void Draw(GameRuleLeftItem tab, GameType type, int index) =>
        tab.Show(type, index == showIndex, index == showIndex + 1);
}
