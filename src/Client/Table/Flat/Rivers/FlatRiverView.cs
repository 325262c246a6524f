using System.Numerics;
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.Table;

/// <summary>A river of the flat table. Its template holds the lines or slots that the tiles go under.</summary>
public abstract class FlatRiverView : BaseCardRiverView
{
    public Transform[] rows = null!;

    /// <summary>One tile; its first child is the body and its second the face.</summary>
    public Template riverItem = null!;

    /// <summary>Number of tiles per line.</summary>
    public abstract int GetMaxLine();

    /// <summary>Number of lines; further lines are stacked on top of the first.</summary>
    public abstract int GetMaxCol();

    protected static int GetPlayerNum() => Model?.GetPlayerNums() ?? 0;

    protected override void ShowPaoEffect(SceneObject paoCard)
    {
        if (View is { } table)
            FlatEffect.PlayOnce("cardEff", table.Transform, GetPaoPos(table.Transform, paoCard));
    }

    /// <summary>The effect is a tall picture whose flash lies at its foot.</summary>
    public override Vector3 GetPaoPos(Transform target, SceneObject paoCard) =>
        target.ToLocal(paoCard.Transform.Position)
        + direction switch
        {
            Direction.Front => new Vector3(-2, 64, 0),
            Direction.Right => new(0, 67, 0),
            Direction.Top => new(0, 66, 0),
            Direction.Left => new(-2, 66, 0),
            _ => new(0, 60, 0),
        };
}
