namespace Lumora.Client.Economy;

/// <summary>What a paid revive pack gives and costs.</summary>
public sealed record GameRescurrectionCoinData(long gold, int price, bool isBean, int jinzhongzhaoNum);
