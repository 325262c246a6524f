namespace Lumora.TableServer.Rules;

/// <summary>What came of debts that were settled together.</summary>
/// <param name="Paid">The part of each debt that was paid.</param>
/// <param name="WinCapped">The seats that won less because of what they brought.</param>
/// <param name="Broke">The seats that have nothing left and still owe something.</param>
public sealed record Settlement(long[] Paid, bool[] WinCapped, bool[] Broke);
