using System.Numerics;
using static Lumora.Client.Lobby.RuleType;

namespace Lumora.Client.Lobby;

/// <summary>What one option does to others: it disables them, or rearranges the patterns.</summary>
public sealed partial class CreateRoomScrollPart
{
    readonly List<CreateRoomCheckBox> ChaoShanBoxs = [];

    void InitConflict()
    {
        foreach (var (target, source, value) in Conflicts())
            if (GetConfig(target) is { } blocked)
                GetConfig(source)?.SetConflictConfig(blocked, [value]);
    }

    /// <summary>
    /// What disables an option, or a pattern, whose key is its number. Where patterns add up, combinations are hidden instead.
    /// </summary>
    IEnumerable<(string Target, string Option, int Value)> Conflicts()
    {
        var options =
            from option in RoomOption.OfferedIn((int)gameType)
            from off in option.OffWhile
            select (option.Key, off.Option, off.Value);
        var patterns =
            from pattern in Pattern.All
            from off in pattern.OffWhileIn((int)gameType)
            where off.Option != FanComb
            select ($"{pattern.Id}", off.Option, off.Value);
        return options.Concat(patterns);
    }

    /// <summary>No option may enable another, or a pattern, while a third still objects.</summary>
    void InitMultiConflict()
    {
        foreach (var conflicts in Conflicts().GroupBy(conflict => conflict.Target))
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
