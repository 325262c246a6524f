using System.Numerics;

namespace Lumora.Client.Table;

/// <summary>Label with the number of won tiles in a pile.</summary>
public sealed class CountTag : TilePlate
{
    static readonly Vector3 beforePile = new(0, 0.04f, -0.075f);

    Vector3 pile;

    public void Show(int count, Vector3 at)
    {
        (Label.Value, pile) = ($"共{count}张", at);
        Place();
    }

    public override void Place() => Place(pile + beforePile, new(45, 0, 0), pile.Z > 0 ? 0.0022f : 0.0016f);
}
