using System.Numerics;

namespace Lumora.Client.Table;

/// <summary>A standing tile of the left seat on the flat table; the row starts at the far end.</summary>
public class LeftHandCard : BaseHandCard
{
    /// <summary>The slot nearest to the local player, which the drawn tile takes.</summary>
    public const int NearestSlot = 13;

    const float scaleGap = 0.01f;

    /// <summary>The drawn tile stands half a tile apart.</summary>
    protected float Slot => HandSize.HasExtraTile(totalCardCount) && index == totalCardCount - 1 ? index + 0.5f : index;

    /// <summary>How far from the near end the n-th tile is, in tiles, when each is a little smaller than the last.</summary>
    public static float Depth(float n) => n - scaleGap * n * (n + 2) / 2;

    public static float ScaleAt(int n) => 1 - scaleGap * n;

    public virtual int GetShowIndex() => NearestSlot - index;

    public override float GetScale() => ScaleAt(GetShowIndex());

    public override Vector3 GetPos() => new(6.5f * Depth(NearestSlot - Slot) - 2, 32 * Depth(NearestSlot - Slot), 0);
}
