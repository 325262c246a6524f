/*
 * Builds a tree of badge counters from dotted paths and finds its nodes by the same paths.
 * Features set counts and callbacks through it, while RedPointNode does the counting and
 * notifying. InitRedPointTreeNode must have run before a path can be found.
 */
namespace Lumora.Client.Framework;

/// <summary>A tree of counters: a feature sets a leaf, and the button above shows the sum. Every login builds it again.</summary>
public sealed class RedPointManager : MonoSingleton<RedPointManager>
{
    public delegate void OnPointNumChnage(RedPointNode node);

    static readonly string[] redPointTreeList =
    [
        RedPointConst.NewHall,
        RedPointConst.Noble,
        RedPointConst.NobleEntrance,
        RedPointConst.NobleReward,
    ];

    RedPointNode rootNode = new(RedPointConst.NewHall, null);

    public override void Init() => InitRedPointTreeNode();

    public void InitRedPointTreeNode()
    {
        // The new root drops the counts and callbacks of the old tree, so callbacks must be set
        // again afterwards.
        rootNode = new(RedPointConst.NewHall, null);
        foreach (var path in redPointTreeList)
        {
            var steps = path.Split('.');
            if (steps[0] != rootNode.nodeName)
                continue;
            var node = rootNode;
            foreach (var step in steps.Skip(1))
            {
                // Paths share their common steps: "NewHall.Noble" creates Noble, and
                // "NewHall.Noble.Entrance" then only adds Entrance below it.
                if (!node.dicChilds.TryGetValue(step, out var child))
                    node.dicChilds[step] = child = new(step, node);
                node = child;
            }
        }
    }

    public void SetRedPointNodeCallBack(string strNode, OnPointNumChnage callBack, Action? initAcition = null)
    {
        var steps = strNode.Split('.');
        if (steps.Length == 1 && steps[0] != RedPointConst.NewHall)
        {
            Log.Debug($"Get Wrong Root Node is {steps[0]}");
            return;
        }
        // Runs before the lookup, hence even for an unknown path, and a count it sets does not yet
        // reach the new callback.
        initAcition?.Invoke();
        // A node holds one callback, so this replaces any earlier one.
        if (Walk(steps, "Does Not Contains Child Node: ") is { } node)
            node.numChnageFunc = callBack;
    }

    /// <summary>
    /// Only a leaf takes the number; a node with children logs an error and keeps its sum.
    /// </summary>
    public void SetRedPointNum(string strNode, int rpNum) => GetRedPointNode(strNode)?.SetRedPointNum(rpNum);

    /// <summary>
    /// An unknown path reads as 0, just like a badge with nothing to show.
    /// </summary>
    public int GetRedPointNum(string strNode) => GetRedPointNode(strNode)?.pointNum ?? 0;

    public RedPointNode? GetRedPointNode(string strNode)
    {
        var steps = strNode.Split('.');
        if (steps.Length == 1 && steps[0] != RedPointConst.NewHall)
            Log.Debug($"Get Wrong Root Node! current is {steps[0]}");
        return Walk(steps, "Does not Contains Child Node :");
    }

    /// <summary>The first path segment is the root, which cannot be addressed itself.</summary>
    RedPointNode? Walk(string[] steps, string complaint)
    {
        if (steps.Length < 2)
            return null;
        var node = rootNode;
        // Follows the names below the root and gives up at the first unknown one, so a partial
        // match never returns a node.
        foreach (var step in steps.Skip(1))
            if (node.dicChilds.TryGetValue(step, out var child))
                node = child;
            else
            {
                Log.Debug(complaint + step);
                return null;
            }
        return node;
    }
}
