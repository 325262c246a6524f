using System.Numerics;

namespace Lumora.Engine.Ui;

/// <summary>
/// The root of a UI tree. The outermost canvas spans the screen: 720 units high, or 1280 wide in a window narrower than the design.
/// A nested canvas changes the drawing order when it overrides the sorting.
/// </summary>
public sealed class Canvas : Component
{
    bool overrideSorting;
    int sortingOrder;
    string sortingLayer = "Default";
    bool inWorld,
        fitted;
    Vector2 ownSize;

    /// <summary>Sorts this canvas and all below it apart from its surroundings. The outermost canvas always sorts.</summary>
    public bool OverrideSorting
    {
        get => overrideSorting;
        set => Change(ref overrideSorting, value);
    }

    public int SortingOrder
    {
        get => sortingOrder;
        set => Change(ref sortingOrder, value);
    }

    /// <summary>"Default" or "UI"; "UI" is drawn on top regardless of the sorting order.</summary>
    public string SortingLayer
    {
        get => sortingLayer;
        set => Change(ref sortingLayer, value);
    }

    /// <summary>Places the canvas in the 3D world: it keeps its own size and is projected through the camera.</summary>
    public bool InWorld
    {
        get => inWorld;
        set
        {
            if (value && !inWorld && fitted)
                Transform.SizeDelta = ownSize;
            inWorld = value;
            Stage.MarkChanged();
        }
    }

    /// <summary>True when no ancestor has a canvas.</summary>
    public bool IsRoot => Transform.Parent?.Object.GetComponentInParents<Canvas>() == null;

    /// <summary>
    /// Of two canvases that sort, the one with the greater key is drawn on top. The layer counts before the order, which may be negative. The
    /// lowest 16 bits stay free for the order within a canvas.
    /// </summary>
    public long SortKey => ((long)(sortingLayer == "Default" ? 0 : 1) << 40) + ((long)sortingOrder + (1 << 20) << 16);

    protected override void OnEnable()
    {
        ownSize = Transform.SizeDelta;
        fitted = true;
        Stage.Single<FlatWorld>().Fit(this);
    }

    protected override void OnDisable() => Stage.Single<FlatWorld>().Forget(this);
}
