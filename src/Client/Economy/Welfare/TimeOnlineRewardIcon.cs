namespace Lumora.Client.Economy;

/// <summary>Keeps the red point of the lobby's online-reward button in step with the clock.</summary>
public sealed class TimeOnlineRewardIcon : BaseBehaviour
{
    const float CheckInterval = 2;

    public SceneObject redPoint = null!;

    protected override void OnCreate()
    {
        Listen(EventConst.UpdateOnlineRewardData, _ => CheckPoint());
        CheckPoint();
        // A sequence keeps running while the lobby hides the button; a coroutine would be stopped.
        Stage.Tweens.Sequence().AppendInterval(CheckInterval).AppendCallback(CheckPoint).Loop().Owner = this;
    }

    public void CheckPoint() => redPoint.SetActive(TimedOnlineRewardMgr.Instance.CheckCanGetAward());
}
