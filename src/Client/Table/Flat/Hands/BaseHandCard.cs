using System.Numerics;

namespace Lumora.Client.Table;

/// <summary>A tile of a hand on the flat table. Those of the side seats know their place in the row's perspective.</summary>
public class BaseHandCard : BaseBehaviour
{
    protected int index { get; private set; }
    protected int totalCardCount { get; private set; }

    public void Init(int index, int totalCardCount) => (this.index, this.totalCardCount) = (index, totalCardCount);

    public virtual float GetScale() => 1;

    public virtual Vector3 GetPos() => Vector3.Zero;
}
