using System.Numerics;

namespace Lumora.Client.Table;

/// <summary>A tile of a hand on the flat table. Those of the side seats know their place in the row's perspective.</summary>
public class BaseHandCard : BaseBehaviour
{
    public string skinName { get; private set; } = "";
    protected int index { get; private set; }
    protected int totalCardCount { get; private set; }

    public void Init(int index, int totalCardCount) => (this.index, this.totalCardCount) = (index, totalCardCount);

    public void SetTotalCardCount(int count) => totalCardCount = count;

    /// <summary>Copies the look of a tile template in assets/ui/parts; a name without a template leaves the look as it is.</summary>
    [CalledByPatches]
    public void SetSkinName(string str)
    {
        if (str == skinName)
            return;
        skinName = str;
        if (!Templates.Has($"parts/{str}"))
            return;
        var skin = Templates.Instantiate($"parts/{str}");
        GameUtils.CopyProperty(Transform, skin.Transform, false);
        skin.DestroyNow();
    }

    public virtual float GetScale() => 1;

    public virtual Vector3 GetPos() => Vector3.Zero;
}
