/*
 * Switches one seat's shield by the count the server pushes, or off at once when ClearJinZhongZhao
 * is raised. A count below 1 hides it only after HideDelay.
 */
namespace Lumora.Client.Table;

/// <summary>The golden shield over a player's picture, as long as the player holds one in this round.</summary>
public sealed class AvatarSpine : BaseBehaviour
{
    const float HideDelay = 1;

    public Direction direction;
    public Figure shield = null!;

    Sequence? hiding;

    protected override void OnCreate()
    {
        Listen(SocketMsg.PushJinZhongZhaoInfo, OnPushJinZhongZhaoInfo);
        Listen(EventConst.ClearJinZhongZhao, _ => Show(false));
    }

    void OnPushJinZhongZhaoInfo(object? body)
    {
        if (body is not PbMessage { PushJinZhongZhaoInfo: { } info } || TableNow.Model?.GetPlayerRelativeDirection(info.Uid) != direction)
            return;
        // Drops a hide that is still waiting; otherwise it would switch off a shield shown again
        // within that second.
        hiding?.Kill();
        if (info.Count >= 1)
            Show(true);
        else
            AddSequence(hiding = Stage.Tweens.Sequence().AppendInterval(HideDelay).Set(() => Show(false)));
    }

    void Show(bool visible) => shield.Object.SetActive(visible);
}
