namespace Lumora.Client.Framework;

/// <summary>A counter of the tree. That of a leaf is set, any other is the sum of those below it.</summary>
public sealed class RedPointNode(string nodeName, RedPointNode? parent)
{
    public readonly string nodeName = nodeName;
    public readonly Dictionary<string, RedPointNode> dicChilds = [];
    public RedPointManager.OnPointNumChnage? numChnageFunc;

    public int pointNum { get; private set; }

    public void SetRedPointNum(int rpNum)
    {
        if (dicChilds.Count > 0)
        {
            Log.Error("Only Can Set Leaf Node");
            return;
        }
        pointNum = rpNum;
        NotifyPointNumChange();
        parent?.ChangePredPointNum();
    }

    void ChangePredPointNum()
    {
        var sum = dicChilds.Values.Sum(child => child.pointNum);
        if (sum == pointNum)
            return;
        pointNum = sum;
        NotifyPointNumChange();
    }

    void NotifyPointNumChange() => numChnageFunc?.Invoke(this);
}
