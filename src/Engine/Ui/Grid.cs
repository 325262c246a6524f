/*
 * Places children in cells of one shared size, filling each row from the left before starting the
 * next. ContentSize reports the room that cells, gaps and padding need, while Arrange positions
 * the children in the room the transform has. Both call Cell first and Across second, because the
 * column count depends on the cell's width.
 */
using System.Numerics;

namespace Lumora.Engine.Ui;

/// <summary>Lays the children out in equal cells, row by row.</summary>
public sealed class Grid : LayoutGroup
{
    int columns;
    float cellWidth,
        cellHeight,
        gapY = -1;

    /// <summary>Cells per row; 0 for as many as fit.</summary>
    public int Columns
    {
        get => columns;
        set => Rearrange(ref columns, value);
    }

    /// <summary>0 takes the size of the largest child.</summary>
    public float CellWidth
    {
        get => cellWidth;
        set => Rearrange(ref cellWidth, value);
    }
    public float CellHeight
    {
        get => cellHeight;
        set => Rearrange(ref cellHeight, value);
    }

    /// <summary>Gap between rows; below 0 the same as between columns.</summary>
    public float GapY
    {
        get => gapY;
        set => Rearrange(ref gapY, value);
    }

    internal override Vector2 ContentSize(IReadOnlyList<Transform> members)
    {
        var cell = Cell(members);
        var across = Across(members, cell);
        // Rounds up so that a part-filled row counts: 7 children in 3 columns give (7 + 2) / 3 = 3
        // rows.
        var rows = (members.Count + across - 1) / across;
        return new(
            Padding.Left + Padding.Right + Length(Math.Min(across, Math.Max(1, members.Count)), cell.X, Gap),
            Padding.Top + Padding.Bottom + Length(rows, cell.Y, Down)
        );
    }

    internal override void Arrange(IReadOnlyList<Transform> members)
    {
        var cell = Cell(members);
        var across = Across(members, cell);
        var rows = (members.Count + across - 1) / across;
        var free =
            Transform.Size
            - new Vector2(
                Padding.Left + Padding.Right + Length(across, cell.X, Gap),
                Padding.Top + Padding.Bottom + Length(rows, cell.Y, Down)
            );
        // A grid as wide as its content has no room for the columns that its only row leaves empty.
        var start = new Vector2(Padding.Left + Math.Max(0, free.X) * Share(Align), Padding.Top + free.Y * Share(Pack));
        for (var i = 0; i < members.Count; i++)
        {
            var size = new Vector2(cellWidth > 0 ? cellWidth : members[i].Size.X, cellHeight > 0 ? cellHeight : members[i].Size.Y);
            // Tells a child's Fit which sides the grid has fixed, so that its Apply doesn't
            // overwrite them with measured ones.
            members[i].Object.GetComponent<Fit>()?.Hold(cellWidth > 0, cellHeight > 0);
            // With three columns, index 4 lands in column 1 of row 1; a child 60 wide in a cell of
            // 100 moves in by 20 to stand centred.
            var place = start + new Vector2(i % across * (cell.X + Gap), i / across * (cell.Y + Down)) + (cell - size) / 2;
            Put(members[i], place.X, place.Y, size.X, size.Y);
        }
    }

    float Down => gapY < 0 ? Gap : gapY;

    static float Length(int count, float cell, float gap) => count <= 0 ? 0 : count * (cell + gap) - gap;

    Vector2 Cell(IReadOnlyList<Transform> members)
    {
        var cell = new Vector2(cellWidth, cellHeight);
        foreach (var child in members)
        {
            if (cellWidth <= 0)
                cell.X = MathF.Max(cell.X, child.Size.X);
            if (cellHeight <= 0)
                cell.Y = MathF.Max(cell.Y, child.Size.Y);
        }
        return cell;
    }

    int Across(IReadOnlyList<Transform> members, Vector2 cell)
    {
        if (columns > 0)
            return columns;
        var room = Transform.Size.X - Padding.Left - Padding.Right;
        // The result is at least 1 because the callers divide by it. Adding one Gap makes up for
        // the last cell having none after it, and 0.01 absorbs float rounding: room 292, cells of
        // 92 and gaps of 8 give 300.01 / 100, so 3 columns.
        return room <= 0 || cell.X <= 0 ? Math.Max(1, members.Count) : Math.Max(1, (int)((room + Gap + 0.01f) / (cell.X + Gap)));
    }
}
