using System.Numerics;

namespace Lumora.Client.TableUi;

/// <summary>The background of an animated bubble skin: a base layer and, for types 1 and 2, a blinking one.</summary>
public sealed class ChatBubbleBg : BaseBehaviour
{
    /// <summary>The base, and the layer that blinks.</summary>
    public Image[] bgs = [];

    /// <summary>1: a larger layer that blinks slowly; 2: a smaller one that blinks fast; any other: none.</summary>
    public int type;

    public void SetSize(Vector2 size)
    {
        bgs[0].Transform.SizeDelta = size;
        if (type is 1 or 2)
            bgs[1].Transform.SizeDelta = size + (type == 1 ? new Vector2(22, 11) : new Vector2(-14, -14));
    }

    protected override void OnEnable()
    {
        if (type is not (1 or 2))
            return;
        var seconds = type == 1 ? 2 : 0.5f;
        bgs[1].Alpha = 1;
        // It fades out slowly, and is back almost at once.
        AddSequence(
            Stage.Tweens.Play(Tween.Fade(bgs[1], 0, seconds)).Append(Tween.Fade(bgs[1], 1, seconds / 255)).AppendInterval(seconds).Loop()
        );
    }

    protected override void OnDisable() => ClearSequences();
}
