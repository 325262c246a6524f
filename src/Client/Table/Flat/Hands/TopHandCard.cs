using System.Numerics;

namespace Lumora.Client.Table;

/// <summary>A standing tile of the opposite seat on the flat table, seen from behind.</summary>
public sealed class TopHandCard : BaseHandCard
{
    const float tileWidth = 36;

    public Image tile = null!;

    public static float GetCardX(int cardIndex) => 468 - tileWidth * cardIndex;

    /// <summary>Takes the picture for a place of the row, 0 to 13; the two halves of the row mirror each other.</summary>
    [CalledByPatches]
    public void Init(int index)
    {
        const int Half = 7;
        var place = index is >= 0 and < 2 * Half ? index : 0;
        tile.Sprite = $"newmj_body_opposite_stand_0{(place < Half ? Half - place : place - Half + 1)}";
        tile.Transform.LocalScale = new(place < Half ? -1 : 1, 1, 1);
    }

    public override Vector3 GetPos() => new(GetCardX(index), 0, 0);
}
