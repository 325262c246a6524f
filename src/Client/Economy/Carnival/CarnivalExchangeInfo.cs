namespace Lumora.Client.Economy;

/// <summary>The answer to a prize-code check.</summary>
public sealed class CarnivalExchangeInfo
{
    /// <summary>A <see cref="CarnivalErrorCode"/>; 0 for none.</summary>
    public int errCode;

    /// <summary>Wrong codes entered in a row.</summary>
    public int errNum;

    /// <summary>Until when further checks are blocked, in Unix milliseconds.</summary>
    public long errorTimestemp;

    /// <summary>What the player has won; null for nothing.</summary>
    public CarnivalExchangeRecord? record;
}
