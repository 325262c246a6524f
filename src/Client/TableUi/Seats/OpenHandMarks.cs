using System.Numerics;
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>Marks who plays with the hand open: a frame round each such portrait, and a tag at the local player's.</summary>
public sealed class OpenHandMarks : OverlayElement
{
    /// <summary>At the portrait's upper left corner.</summary>
    static readonly Vector2 tagPlace = new(-13, 38);

    /// <summary>The tag.</summary>
    public SceneObject MingPaiIcon = null!;

    /// <summary>Brings the marks back after a reload, which alone fills the map of open hands.</summary>
    public override void Open()
    {
        var restored =
            Model is { MingPaiHandCardMaps: { } hands } table
            && table.MingPaiDirList.Contains(Direction.Front)
            && hands.ContainsKey(Direction.Front);
        Show(restored ? Model!.MingPaiDirList : []);
    }

    public override void Reset()
    {
        Show([]);
        MingPaiIcon.SetActive(Model?.MingPaiDirList.Contains(Direction.Front) == true);
    }

    public override void FitScreen() =>
        MingPaiIcon.Transform.AnchoredPosition = Overlay.seats.frontIcon.Transform.AnchoredPosition + tagPlace;

    public void Show(IReadOnlyList<Direction> seats)
    {
        foreach (var direction in GameUtils.GetDirectionArray())
            if (seats.Contains(direction))
                Overlay.seats.At(direction)?.openHand.ShowFrame();
            else
                Overlay.seats.At(direction)?.openHand.HideFrame();
        MingPaiIcon.SetActive(seats.Contains(Direction.Front));
    }
}
