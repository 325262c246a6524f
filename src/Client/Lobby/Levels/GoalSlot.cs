namespace Lumora.Client.Lobby;

/// <summary>One goal in a window: its icon, its words and, after a lost level, whether it was reached.</summary>
public sealed class GoalSlot : Component
{
    public Image Image1 = null!,
        Image2 = null!;
    public Text Text = null!;

    public void Show(LevelTarget goal, float x, bool? reached = null)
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
