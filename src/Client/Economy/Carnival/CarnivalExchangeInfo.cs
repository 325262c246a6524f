namespace Lumora.Client.Economy;

/// <summary>The answer to a prize-code check.</summary>
public sealed class CarnivalExchangeInfo
{
    public int errCode;

    /// <summary>Wrong codes entered in a row.</summary>
    public int errNum;

    /// <summary>Until when further checks are blocked, in Unix milliseconds.</summary>
    public long errorTimestemp;
    public CarnivalExchangeRecord? record;
}
