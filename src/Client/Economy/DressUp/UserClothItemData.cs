namespace Lumora.Client.Economy;

/// <summary>A dress-up item with the player's state of it.</summary>
public sealed class UserClothItemData(JsonNode? row) : ClothData(row)
{
    /// <summary>The player may wear it now.</summary>
    public bool canUse;

    /// <summary>It is worn; of a suit, every member is.</summary>
    public bool isUse;

    /// <summary>Highlighted in the dress-up panel.</summary>
    public bool choose;

    /// <summary>End of ownership in Unix seconds; negative for ever, 0 never owned.</summary>
    public long unLockTime;

    public void Reset() => (canUse, isUse, choose, unLockTime) = (false, false, false, 0);

    public bool IsDefault() => id != ClothDefaultId.Suit && id == ClothDefaultId.GetDefaultId(type);

    [CalledByPatches]
    public int GetSortScore() => (IsDefault() ? 4 : 0) + (isUse ? 2 : 0) + (canUse ? 1 : 0);

    /// <summary>Seconds of ownership left on the server's clock; 0 when it is over or has no end.</summary>
    public long SecondsLeft => Math.Max(0, unLockTime - UserClothMgr.Now);

    public override int CompareTo(ClothData? other) => base.CompareTo(other) is not 0 and var order ? order : other!.id.CompareTo(id);
}
