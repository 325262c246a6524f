using System.Numerics;

namespace Lumora.Client.Table;

/// <summary>One side of the 3D wall. Each stack is made when it is first needed and stays with the scene.</summary>
public sealed class BaseCardWall3D : BaseCardWall
{
    const float Scale = 1.1025f,
        FromMiddle = 0.756f;

    Sequence? showSeq;

    float Turn =>
        direction switch
        {
            Direction.Right => 270,
            Direction.Top => 180,
            Direction.Left => 90,
            _ => 0,
        };

    public void ShowAllCards()
    {
        foreach (var pair in pairList.Values)
            pair.SetActive(true);
    }

    /// <summary>Puts all stacks in their final positions at once.</summary>
    public override void Reset()
    {
        showSeq?.Complete();
        foreach (var (k, pair) in pairList)
            pair.Transform.LocalPosition = GetPairPos(k);
    }

    /// <summary>Hidden at first, the stacks slide out from the middle of the table.</summary>
    public void ShowWallAction(float moveTime)
    {
        Reset();
        var inward = GameUtils.GetDirctionDelta(direction, 0, -CardManager.GetCardSize(true).Y);
        var rising = pairList.Where(entry => entry.Value.ActiveSelf).ToArray();
        foreach (var (_, pair) in rising)
            pair.SetActive(false);
        showSeq = Stage
            .Tweens.Sequence()
            .AppendInterval(moveTime)
            .Set(() =>
            {
                foreach (var (_, pair) in rising)
                    pair.SetActive(true);
            });
        showSeq.Append(
            Tween.Value(
                this,
                () => 1,
                left =>
                {
                    foreach (var (k, pair) in rising)
                        pair.Transform.LocalPosition = GetPairPos(k) + inward * left;
                },
                0,
                moveTime
            )
        );
        AddSequence(showSeq);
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
            tile.Transform.LocalRotation = new(90, Turn, 0);
            tile.SetLayer(LayerTag.Card);
        }
        return pair;
    }
}
