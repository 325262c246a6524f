/*
 * Redraws one row of the ladder from the CarnivalTaskItem held in data, deriving both the state
 * word and its colour from the task's status.
 */
namespace Lumora.Client.Economy;

/// <summary>A row of the task window.</summary>
public sealed class CarnivalTaskRender : BaseScrollerListRender
{
    public Text index = null!,
        taskName = null!,
        progress = null!,
        num = null!,
        state = null!;

    public override void DataChanged()
    {
        var task = (CarnivalTaskItem)data!;
        index.Value = $"{task.index}";
        taskName.Value = $"完成{HighlightedOnDark($"{task.total}场")}对局";
        progress.Value = $"{HighlightedOnDark(task.progress)}/{task.total}";
        num.Value = $"x{task.awardNum}天";
        // The enum member's name is itself the text on screen, so renaming a STATUS member changes
        // what the player reads.
        state.Value = $"{task.status}";
        var meaning = task.status switch
        {
            CarnivalTaskItem.STATUS.进行中 => Meaning.Highlight,
            CarnivalTaskItem.STATUS.已领取 => Meaning.Done,
            _ => Meaning.Waiting,
        };
        state.Colour = meaning.OnDark();
    }
}
