namespace Lumora.Client.Economy;

/// <summary>The bonus that the server offers after a coin round: part of a loss back, or the winnings again.</summary>
public sealed class CaiShenJiangLinInfo
{
    /// <summary>The result windows use <see cref="gold"/> and <see cref="multi"/> only for type 1.</summary>
    public int type;
    public long gold;
    public int multi;
    public bool isTest;

    /// <summary>Only sent with a paid offer; a <see cref="multi2"/> above 0 hides the bonus button.</summary>
    public int pid,
        cost,
        multi2;
}
