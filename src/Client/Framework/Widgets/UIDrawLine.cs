/*
 * Gathers pointer positions from press to release and hands the whole list to the line at each
 * drag step.
 */
using System.Numerics;

namespace Lumora.Client.Framework;

/// <summary>A line that follows the finger and vanishes when it is lifted.</summary>
public sealed class UIDrawLine : Component
{
    /// <summary>Line width in design units.</summary>
    const float Width = 6;

    readonly List<Vector2> linePos = [];

    public Line line = null!;

    public void Init() => line.StartWidth = line.EndWidth = Width;

    [CalledByPatches]
    public void OnPointerDown()
    {
        line.Clear();
        linePos.Clear();
        // Only stored, not drawn: a press without a drag shows no line.
        linePos.Add(InputConvert(Stage.Host.Input.Pointer));
    }

    [CalledByPatches]
    public void OnDrag()
    {
        linePos.Add(InputConvert(Stage.Host.Input.Pointer));
        DrawLine();
    }

    /// <summary>
    /// The points stay in linePos until the next press clears them.
    /// </summary>
    [CalledByPatches]
    public void OnPointerUp() => line.Clear();

    public void DrawLine() => line.SetPoints(linePos);

    /// <summary>
    /// Goes from screen pixels to the interface plane, then into the line's own coordinates.
    /// </summary>
    public Vector2 InputConvert(Vector2 pixels) => line.Transform.ToFlat(Stage.Single<FlatWorld>().ToPlane(pixels));

    protected override void OnStart() => Init();
}
