using System.Numerics;

namespace Lumora.Client.Table;

/// <summary>The right seat's melds on the flat table: each is nearer, so larger and in front of the earlier ones.</summary>
public class RightFuuroView : LeftFuuroView
{
    static readonly Vector2[] places = [new(10, -45), new(26, -147), new(43, -252), new(60, -362)];

    public override void AddFuuro(Bean_Card_FuuroCardInfo fuuro, bool isNeedAction) =>
        AppendScaled(fuuro, isNeedAction, 0.91f + 0.03f * fuuroList.Count);

    public override Vector2 GetPos(int index) => places.ElementAtOrDefault(index);
}
