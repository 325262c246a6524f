namespace Lumora.Client.Economy;

/// <summary>Not built yet.</summary>
public sealed class NobleModel : BaseModel
{
    /// <summary>A new rank is still to be celebrated.</summary>
    public bool IsAnimationNeedDisplay;

    public int GetPrivilegeMulti(int privilegeID) => 1;

    public override bool IsModelReady() => false;

    public int GetCurrentLevel() => 0;

    public string GetNobleImgNameByLevel(int level) => $"noble-{level}";
}
