using System.Numerics;

namespace Lumora.Client.Table;

/// <summary>One side of the flat table's wall. Its 18 stacks are made with it.</summary>
public sealed class FlatCardWall : BaseCardWall
{
    public Template pair = null!;

    /// <summary>Offset between two stacks; stack numbers run clockwise around the table.</summary>
    public float stepX,
        stepY;

    protected override void OnCreate()
    {
        HidePair(1, Places, hide: false);
        HideAll();
    }

    protected override SceneObject CreatePair(int k)
    {
        var made = pair.Instantiate(Transform);
        made.Name = $"Pair{k}";
        made.Transform.LocalPosition = new Vector3(stepX, stepY, 0) * (k - (Places + 1) / 2f);
        if (stepY > 0)
            made.Transform.SetAsFirst(); // a nearer stack hides the front of the one behind it
        return made;
    }
}
