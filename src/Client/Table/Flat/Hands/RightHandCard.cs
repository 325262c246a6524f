using System.Numerics;

namespace Lumora.Client.Table;

/// <summary>A standing tile of the right seat on the flat table; the row starts at the near end.</summary>
public sealed class RightHandCard : LeftHandCard
{
    public override int GetShowIndex() => index;

    public override Vector3 GetPos() => new(-6 * Depth(Slot) - 2, 32 * Depth(Slot) + 30, 0);
}
