namespace Lumora.Client.Economy;

/// <summary>The bonus that the server offers after a coin round: part of a loss back, or the winnings again.</summary>
public sealed class CaiShenJiangLinInfo
{
    /// <summary>The result windows use <see cref="gold"/> and <see cref="multi"/> only for type 1.</summary>
    public int type;

    /// <summary>The bonus, in coins.</summary>
    public long gold;

    /// <summary>How many times the round's result it is.</summary>
    public int multi;

    /// <summary>Only sent with a paid offer. Above 0 it hides the bonus button.</summary>
    public int multi2;

    [CalledByPatches]
    public bool isTest;

    [CalledByPatches]
    public int pid,
        cost;
}
