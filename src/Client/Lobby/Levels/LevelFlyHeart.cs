using System.Numerics;

namespace Lumora.Client.Lobby;

/// <summary>The point of stamina that a level costs, flying from the lobby's heart to the start button.</summary>
public sealed class LevelFlyHeart : BaseBehaviour
{
    [SetByCode]
    public Vector3 startPos = new(0, 100, 0),
        endPos;

    public void ShowEffect(Action? callback)
    {
        ClearSequences();
        var image = Object.GetComponent<Image>()!;
        (Transform.LocalPosition, Transform.LocalScale, image.Alpha) = (startPos, Vector3.One, 0);
        AddSequence(
            Stage
                .Tweens.Sequence()
                .Append(Tween.Fade(image, 1, 0.2f))
                .Append(Tween.MoveLocal(Transform, endPos, 0.25f))
                .Append(Tween.Fade(image, 0, 0.2f))
                .Join(Tween.Scale(Transform, new Vector3(1.27f, 1.27f, 1), 0.2f))
                .AppendCallback(() => callback?.Invoke())
        );
    }
}
