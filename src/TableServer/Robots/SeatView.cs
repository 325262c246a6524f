using Lumora.TableServer.Rules;

namespace Lumora.TableServer.Robots;

/// <summary>What a robot may know: its own hand, how many copies of each kind it has not seen, and the length of the wall.</summary>
public sealed record SeatView(Holding Hand, IReadOnlyList<int> Unseen, int WallLeft, int Players);
