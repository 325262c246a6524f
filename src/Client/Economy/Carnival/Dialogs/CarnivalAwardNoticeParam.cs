namespace Lumora.Client.Economy;

/// <summary>Golden beans won, and the membership that can be earned on top.</summary>
public sealed class CarnivalAwardNoticeParam
{
    /// <summary>Beans.</summary>
    public long curNum;

    /// <summary>Tasks are open that earn <see cref="levelupNum"/> days of membership.</summary>
    public bool canLevelup;
    public long levelupNum;
}
