/*
 * Reset shows the button in a coin match unless IsLevel holds; a press opens the single payment
 * list for crazy or AreaSc games and the other score-flow window for the rest.
 */
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>The score-flow button of a coin match.</summary>
public sealed class ScoreFlowButton : OverlayElement
{
    public override void Reset() => Object.SetActive(IsCoinMatch && !IsLevel);

    void OnLiuShui()
    {
        Statistic.LiuShuiBtnClick();
        if (GameUtils.IsCrazyMj() || GameUtils.GetPlayType(PlayerInfoMgr.Instance.GetGameType()) == PlayType.AreaSc)
            App.WindowManager.Open(WindowConst.GameLiuShuiMultiHuWindow);
        else
            App.WindowManager.Open(WindowConst.GameLiuShuiOld2);
    }
}
