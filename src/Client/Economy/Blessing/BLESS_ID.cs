namespace Lumora.Client.Economy;

/// <summary>The blessings: hand washing, incense, Guan Gong, the God of Wealth, the tangerine tree, and the God of Wealth of the result windows.</summary>
public enum BLESS_ID
{
    洗手 = 606,
    香炉 = 607,
    关公 = 608,
    财神 = 610,
    年桔 = 611,
    结算财神 = 618,
}
