namespace Lumora.Client.Economy;

/// <summary>Not built yet.</summary>
public sealed class BlessItemData
{
    /// <summary>The server's last answer about the player's blessings.</summary>
    public static Res_Home_PlayerPrayInfo? curInfo => null;
}
