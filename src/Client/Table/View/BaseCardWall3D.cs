using System.Numerics;

namespace Lumora.Client.Table;

/// <summary>One side of the 3D wall. Each stack is made when it is first needed and stays with the scene.</summary>
public sealed class BaseCardWall3D : BaseCardWall
{
    /// <summary>The size of its tiles, and how far the side stands from the table's middle.</summary>
    const float Scale = 1.1025f,
        FromMiddle = 0.756f;

    Sequence? showSeq;

    /// <summary>Stands the side in its place at once.</summary>
    public override void Reset() => showSeq?.Complete();

    /// <summary>The table lifts the side through its cloth, one stack after the other.</summary>
    public void ShowWallAction(float moveTime)
    {
        Reset();
        Lift(true);
        Rise(0);
        showSeq = Stage.Tweens.Sequence().AppendInterval(moveTime);
        showSeq.Append(Tween.Value(this, () => 0, Rise, 1, 2 * moveTime).With(Eases.Linear));
        AddSequence(showSeq.Set(() => Lift(false)));
    }

    /// <summary>Places the stacks as they are at that part of the rise.</summary>
    void Rise(float part)
    {
        // By which part of the rise each next stack is later, and how deep it begins: a little more than two tiles.
        const float next = 0.025f,
            depth = 2.1f;
        var height = depth * Scale * CardManager.GetCardSize(false).Z;
        foreach (var (k, pair) in pairList)
        {
            var risen = Eases.OutSine(Math.Clamp((part - k * next) / (1 - Places * next), 0, 1));
            pair.Transform.LocalPosition = GetPairPos(k) with { Y = (risen - 1) * height };
        }
    }

    /// <summary>Marks the tiles as moving, or at rest.</summary>
    void Lift(bool moving)
    {
        foreach (var tile in Object.GetComponentsInChildren<BaseCard3D>(inactive: true))
            tile.Held = tile.Dim = moving;
    }

    public void ShowAllCards()
    {
        foreach (var pair in pairList.Values)
            pair.SetActive(true);
    }

    Vector3 GetPairPos(int k) =>
        GameUtils.GetDirctionDelta(direction, -(k - Places / 2f - 0.5f) * Scale * CardManager.GetCardSize(false).X, FromMiddle);

    protected override SceneObject CreatePair(int k)
    {
        var pair = new SceneObject($"Pair{k}", Transform);
        pair.Transform.LocalPosition = GetPairPos(k);
        for (var level = 0; level < 2; level++)
        {
            var tile = CardManager.Instance.BuildCard3d(false);
            tile.Object.Name = level == 0 ? Lower : Upper;
            tile.Transform.SetParent(pair.Transform);
            tile.Transform.LocalScale = new(Scale);
            tile.Transform.LocalPosition = new(0, (level + 0.5f) * Scale * CardManager.GetCardSize(false).Z, 0);
            tile.Transform.LocalRotation = new(90, Hand3D.Lying(direction), 0);
            tile.SetLayer(LayerTag.Card);
        }
        return pair;
    }
}
