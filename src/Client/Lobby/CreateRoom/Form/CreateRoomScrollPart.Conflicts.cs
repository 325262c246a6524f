using System.Numerics;
using static Lumora.Client.Lobby.RuleType;

namespace Lumora.Client.Lobby;

/// <summary>What one option does to others: it disables them, or rearranges the patterns.</summary>
public sealed partial class CreateRoomScrollPart
{
    readonly List<CreateRoomCheckBox> ChaoShanBoxs = [];

    /// <summary>Of several options that disable the same one, the one that changed last decides.</summary>
    void InitConflict()
    {
        foreach (var option in RoomOption.OfferedIn((int)gameType))
        foreach (var (source, value) in option.OffWhile)
            Wire(source, value, option.Key);
        foreach (var (pattern, source, value) in PatternConflicts())
            Wire(source, value, pattern);

        void Wire(string source, int value, string target)
        {
            if (GetConfig(target) is { } blocked)
                GetConfig(source)?.SetConflictConfig(blocked, [value]);
        }
    }

    /// <summary>The options that disable patterns; where patterns add up, combinations are hidden instead. A pattern's key is its number.</summary>
    IEnumerable<(string Pattern, string Option, int Value)> PatternConflicts() =>
        from pattern in Pattern.All
        from off in pattern.OffWhileIn((int)gameType)
        where off.Option != FanComb
        select ($"{pattern.Id}", off.Option, off.Value);

    /// <summary>No option may enable a pattern while another still objects.</summary>
    void InitMultiConflict()
    {
        foreach (var conflicts in PatternConflicts().GroupBy(conflict => conflict.Pattern))
        {
            var known = conflicts.Where(conflict => GetConfig(conflict.Option) != null).ToList();
            GetConfig(conflicts.Key)
                ?.SetCheckList([.. known.Select(conflict => GetConfig(conflict.Option)!)], [.. known.Select(conflict => conflict.Value)]);
        }
    }

    /// <summary>Shows the patterns that count, two in a row, and moves everything below them to follow.</summary>
    void onFanComb(int value)
    {
        if (ChaoShanBoxs.Count == 0)
            return;
        var first = ChaoShanBoxs[0].Transform.AnchoredPosition;
        var below = first.Y;
        var shown = value == 0 ? ChaoShanBoxs : [.. ChaoShanBoxs.Where(box => !PatternOf(box).IsCombination).OrderBy(PlaceInSum)];
        for (var i = 0; i < ChaoShanBoxs.Count; i++)
        {
            var box = ChaoShanBoxs[i];
            var cell = shown.IndexOf(box);
            box.Object.SetActive(cell >= 0);
            if (cell < 0)
                continue;
            box.Transform.AnchoredPosition = first + new Vector2(cell % 2 * FanColumnWidth, -(cell / 2) * gapY);
            below = box.Transform.AnchoredPosition.Y - gapY;
        }

        var next = ChaoShanBoxs[^1].Transform.SiblingIndex + 1;
        if (next >= Transform.ChildCount)
            return;
        var shift = below - Transform.Child(next).AnchoredPosition.Y;
        for (var i = next; i < Transform.ChildCount; i++)
            Transform.Child(i).AnchoredPosition += new Vector2(0, shift);
        nowPosY += shift;
        minTitlePos += shift;
        HeightChanged?.Invoke();
    }

    static Pattern PatternOf(CreateRoomCheckBox box) => Pattern.Find(int.Parse(box.GetSource()))!;

    int PlaceInSum(CreateRoomCheckBox box)
    {
        var first = RoomFormLayout.Of((int)gameType)!.FirstOfSum.ToList();
        return first.IndexOf(PatternOf(box).Id) is >= 0 and var place ? place : first.Count;
    }
}
