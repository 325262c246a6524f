using System.Numerics;

namespace Lumora.Client.Table;

/// <summary>A standing tile of the opposite seat, seen from behind.</summary>
public sealed class TopHandCard : BaseHandCard
{
    const float tileWidth = 36;

    public static float GetCardX(int cardIndex) => 468 - tileWidth * cardIndex;

    public override Vector3 GetPos() => new(GetCardX(index), 0, 0);
}
