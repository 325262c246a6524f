namespace Lumora.TableServer.Rules;

/// <summary>
/// A pattern of the crazy games, with its factor in game types 29 and 32 (<paramref name="Flowers"/>) and in 35 and 36
/// (<paramref name="Reds"/>); 0 where it does not exist. A pattern excludes those it replaces, even when it is replaced itself.
/// </summary>
public sealed record CrazyFan(int Id, int Flowers, int Reds, params int[] Replaces)
{
    public int Factor(int category) => category is 35 or 36 ? Reds : Flowers;

    public static readonly IReadOnlyList<CrazyFan> All =
    [
        new(33, 1, 1),
        // Melds and kongs
        new(34, 4, 4),
        new(37, 8, 8, 34),
        new(103, 16, 0, 34),
        new(138, 0, 16, 34),
        new(112, 4, 4),
        new(114, 8, 8),
        new(104, 16, 16, 112, 114),
        new(46, 88, 88, 34, 37, 103, 104, 112, 114, 138),
        // Concealed pongs
        new(111, 2, 2),
        new(91, 8, 8, 111),
        new(107, 32, 32, 34, 91, 111),
        // Seven pairs
        new(36, 4, 4),
        new(38, 8, 8),
        new(67, 16, 16),
        new(68, 32, 32),
        new(71, 16, 16, 36, 82),
        new(110, 88, 88, 35, 36),
        new(151, 88, 0, 16, 36),
        // Special hand shapes
        new(23, 64, 0),
        new(55, 88, 88, 35, 79, 80, 94, 100, 111, 124),
        // Pongs of one rank, then of ranks in a row
        new(83, 2, 2),
        new(92, 8, 0, 83),
        new(101, 8, 8, 129),
        new(129, 4, 4),
        new(87, 8, 0),
        new(106, 32, 32, 34, 101, 129),
        new(130, 16, 16, 34, 129),
        new(145, 32, 0, 34, 87, 129),
        new(99, 8, 8, 34, 82, 121),
        new(40, 16, 16, 34, 82),
        // Dragons and winds
        new(115, 2, 0),
        new(113, 4, 0, 115),
        new(10, 16, 0, 113, 115),
        new(14, 32, 0, 113, 115),
        new(148, 4, 0),
        new(149, 4, 0),
        new(150, 4, 0),
        new(153, 4, 0),
        new(102, 8, 0, 148, 149, 150, 153),
        new(11, 32, 0, 102, 148, 149, 150, 153),
        new(15, 64, 0, 34, 102, 148, 149, 150, 153),
        new(135, 64, 0, 34, 115),
        // Chows
        new(124, 2, 2),
        new(81, 2, 2),
        new(80, 2, 2),
        new(79, 2, 2),
        new(94, 4, 4),
        new(100, 8, 8, 79, 80),
        new(105, 16, 16, 80, 94),
        new(131, 16, 16, 81, 83),
        new(108, 64, 64, 35, 79, 81, 124, 131),
        // Suits
        new(77, 2, 0),
        new(78, 2, 0),
        new(5, 4, 0, 77),
        new(35, 8, 8, 77, 78),
        new(16, 32, 0, 5, 13, 34, 77, 85),
        new(86, 4, 0),
        // Terminals and ranks
        new(82, 2, 2),
        new(85, 4, 4),
        new(13, 16, 0, 34, 85),
        new(42, 32, 32, 34, 36, 78, 85),
        new(93, 8, 8, 82),
        new(89, 8, 8),
        new(90, 8, 8),
        new(96, 16, 16, 89),
        new(97, 16, 16, 82),
        new(98, 16, 16, 90),
        new(121, 8, 8),
        new(122, 8, 8),
        new(128, 4, 0),
        new(127, 4, 0),
        // Sets of tiles
        new(119, 4, 4),
        new(109, 32, 0, 5, 35, 77),
        // How it was won
        new(120, 2, 2),
        new(125, 2, 2),
        new(126, 2, 2),
        new(136, 4, 4),
        new(139, 8, 8),
        new(140, 4, 4),
        new(141, 16, 16),
        new(21, 64, 64),
        new(22, 32, 32),
    ];
}
