namespace Lumora.Client.TableUi;

/// <summary>The score flow of a coin round with several wins: one list of every payment.</summary>
public sealed class GameLiuShuiMultiHuWindow : GameLiuShuiOldWindow
{
    protected override void ShowLiuShui(GameModel model) => panel.Show(model.liushuiTotalMoney, [], [], model.liushuiInfo);
}
