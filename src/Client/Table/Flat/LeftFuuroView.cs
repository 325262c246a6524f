using System.Numerics;

namespace Lumora.Client.Table;

/// <summary>The left seat's melds on the flat table: each is farther away, so smaller and behind the earlier ones.</summary>
public class LeftFuuroView : BaseFuuroView
{
    static readonly Vector2[] places = [new(0, 0), new(19, 110), new(38, 215), new(57, 317)];

    public override void AddFuuro(Bean_Card_FuuroCardInfo fuuro, bool isNeedAction) =>
        AppendScaled(fuuro, isNeedAction, 1 - 0.03f * fuuroList.Count).SetAsFirst();

    public virtual Vector2 GetPos(int index) => places.ElementAtOrDefault(index);

    protected Transform AppendScaled(Bean_Card_FuuroCardInfo fuuro, bool isNeedAction, float scale)
    {
        var group = AppendGroup(fuuro, isNeedAction, 0);
        group.LocalPosition = new(GetPos(fuuroList.Count - 1), 0);
        group.LocalScale = new(scale, scale, 1);
        return group;
    }
}
