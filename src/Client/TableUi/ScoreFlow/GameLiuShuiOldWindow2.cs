namespace Lumora.Client.TableUi;

/// <summary>The score flow of a Guangdong coin round: the result, then the kongs.</summary>
public sealed class GameLiuShuiOldWindow2 : GameLiuShuiOldWindow
{
    protected override void ShowLiuShui(GameModel model)
    {
        if (GameUtils.GetPlayType(PlayerInfoMgr.Instance.GetGameType()) != PlayType.AreaSc)
            panel.Show(model.liushuiTotalMoney, model.liushuiInfo, model.liushuiInfoGoldLabels, model.liushuiInfoGold);
    }
}
