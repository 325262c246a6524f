namespace Lumora.Client.Lobby;

/// <summary>One goal in a window: its icon, its words and, after a lost level, whether it was reached.</summary>
public sealed class GoalSlot : Component
{
    public Image Image1 = null!,
        Image2 = null!;
    public Text Text = null!;

    /// <summary>Shows the goals side by side, around the middle of the slots' parent.</summary>
    /// <param name="slots">The slots; those that are left over are hidden.</param>
    /// <param name="goals">The goals.</param>
    /// <param name="spacing">From one to the next.</param>
    /// <param name="done">After a lost level, what was reached of them.</param>
    public static void ShowAll(GoalSlot[] slots, List<LevelTarget> goals, float spacing, List<LevelTarget>? done = null)
    {
        var last = Math.Min(goals.Count, slots.Length) - 1;
        foreach (var (i, slot) in slots.Index())
        {
            slot.Object.SetActive(i <= last);
            if (i <= last)
                slot.Show(goals[i], spacing * (i - last / 2f), done == null ? null : LevelInfo.IsReached(goals[i], done));
        }
    }

    void Show(LevelTarget goal, float x, bool? reached)
    {
        App.DisplayUtils.SetLocalPosX(Transform, x);
        Image1.Sprite = LevelManager.GetLosMark(goal.targetType);
        Text.Value = LevelInfo.GetTargetString(goal);
        Text.FontSize = Text.Value.Length switch
        {
            6 => 16,
            5 => 18,
            _ => 22,
        };
        Image2.Object.SetActive(reached != null);
        Image2.Sprite = reached == true ? "SettlementIcon_15" : "SettlementIcon_16";
    }
}
