using System.Numerics;

namespace Lumora.Client.Table;

/// <summary>
/// One side of the wall: 18 places for stacks of two, of which a centred run is in use. Draws switch tiles off; the next round
/// makes the stacks whole again. Each stack is made when it is first needed and stays with the scene.
/// </summary>
public sealed class BaseCardWall3D : BaseBehaviour
{
    const int Places = 18;
    const float Scale = 1.1025f,
        FromMiddle = 0.756f;

    /// <summary>The upper tile of a stack, which is drawn first.</summary>
    public const string Upper = "Tile1";
    const string Lower = "Tile2";

    readonly Dictionary<int, SceneObject> pairList = [];
    Sequence? showSeq;

    public Direction direction;

    /// <summary>The stacks in use, in the order in which they are drawn.</summary>
    public readonly List<SceneObject> realIndexMap = [];

    float Turn =>
        direction switch
        {
            Direction.Right => 270,
            Direction.Top => 180,
            Direction.Left => 90,
            _ => 0,
        };

    public void SetAvailablePairCnt(int num)
    {
        var first = (Places - num) / 2 + 1;
        HidePair(1, Places, true);
        HidePair(first, first + num - 1, false);
        realIndexMap.Clear();
        for (var k = first; k < first + num; k++)
            realIndexMap.Add(pairList[k]);
    }

    public void HidePair(int start, int end, bool hide)
    {
        for (var k = start; k <= end; k++)
        {
            if (!pairList.TryGetValue(k, out var pair))
            {
                if (hide)
                    continue;
                pairList[k] = pair = CreatePair(k);
            }
            pair.SetActive(!hide);
            if (!hide)
                ShowTiles(pair);
        }
    }

    public void ShowAllCards()
    {
        foreach (var pair in pairList.Values)
            pair.SetActive(true);
    }

    public void ShowAllPairChild()
    {
        foreach (var pair in pairList.Values)
            ShowTiles(pair);
    }

    /// <summary>Everything stands where it belongs, at once.</summary>
    public void Reset()
    {
        showSeq?.Kill();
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
            .AppendCallback(() =>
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

    static void ShowTiles(SceneObject pair)
    {
        for (var i = 0; i < pair.Transform.ChildCount; i++)
            pair.Transform.Child(i).Object.SetActive(true);
    }

    Vector3 GetPairPos(int k) =>
        GameUtils.GetDirctionDelta(direction, -(k - Places / 2f - 0.5f) * Scale * CardManager.GetCardSize(false).X, FromMiddle);

    SceneObject CreatePair(int k)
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
