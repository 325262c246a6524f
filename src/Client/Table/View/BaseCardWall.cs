namespace Lumora.Client.Table;

/// <summary>
/// One side of the wall: 18 places for stacks of two, of which a centred run is in use. Draws switch tiles off; the next round
/// makes the stacks whole again.
/// </summary>
public abstract class BaseCardWall : BaseBehaviour
{
    /// <summary>The upper tile of a stack, which is drawn first.</summary>
    public const string Upper = "Tile1";
    public const string Lower = "Tile2";
    protected const int Places = 18;

    protected readonly Dictionary<int, SceneObject> pairList = [];

    public Direction direction;

    /// <summary>The stacks in use, in the order in which they are drawn.</summary>
    public readonly List<SceneObject> realIndexMap = [];

    public void SetAvailablePairCnt(int num)
    {
        var first = (Places - num) / 2 + 1;
        HideAll();
        HidePair(first, first + num - 1, hide: false);
        realIndexMap.Clear();
        for (var k = first; k < first + num; k++)
            realIndexMap.Add(pairList[k]);
    }

    public void HideAll() => HidePair(1, Places, hide: true);

    /// <summary>Hides or shows the stacks of these places, the last one included.</summary>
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

    public void ShowAllPairChild()
    {
        foreach (var pair in pairList.Values)
            ShowTiles(pair);
    }

    /// <summary>Ends the wall's animation, on a table that has one.</summary>
    public virtual void Reset() { }

    protected abstract SceneObject CreatePair(int k);

    static void ShowTiles(SceneObject pair)
    {
        for (var i = 0; i < pair.Transform.ChildCount; i++)
            pair.Transform.Child(i).Object.SetActive(true);
    }
}
