/*
 * Swings its transform between 10 and -10 in a loop of 0.9 seconds, which starts at the top.
 */
namespace Lumora.Client.Lobby;

/// <summary>The marker that bobs above the furthest level on the map.</summary>
public sealed class CurLevelIcon : BaseBehaviour
{
    public Transform itemRectTransform = null!;

    Sequence? moveSequence;

    public void StartEffect()
    {
        // The map calls this on each update, so a running bob must go on instead of jumping back
        // up.
        if (moveSequence is { IsActive: true })
            return;
        App.DisplayUtils.SetLocalPosY(itemRectTransform, 10);
        AddSequence(
            moveSequence = Stage
                .Tweens.Sequence()
                .Append(Tween.MoveLocalY(itemRectTransform, -10, 0.45f))
                .Append(Tween.MoveLocalY(itemRectTransform, 10, 0.45f))
                .Loop()
        );
    }
}
