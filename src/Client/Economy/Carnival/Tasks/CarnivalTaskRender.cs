namespace Lumora.Client.Economy;

/// <summary>A row of the task window.</summary>
public sealed class CarnivalTaskRender : BaseScrollerListRender
{
    public Text index = null!,
        taskName = null!,
        progress = null!,
        num = null!,
        state = null!;

    Colour? activeColour;

    public override void DataChanged()
    {
        var task = (CarnivalTaskItem)data!;
        index.Value = $"{task.index}";
        taskName.Value = $"完成<color=#ffee99>{task.total}场</color>对局";
        progress.Value = $"<color=#ffee99>{task.progress}</color>/{task.total}";
        num.Value = $"x{task.awardNum}天";
        state.Value = $"{task.status}";
        activeColour ??= state.Colour;
        state.Colour =
            task.status == CarnivalTaskItem.STATUS.进行中 ? activeColour.Value : App.DisplayUtils.GetColor(CarnivalUtils.DimColour);
    }
}
