namespace Lumora.Client.TableUi;

// The entry to the carnival's tasks, which only coin matches have.
public partial class GameUIView
{
    public CarnivalTaskIcon carnivalTaskIcon = null!;

    void OpenCarnivalTask() => carnivalTaskIcon.SetHasIcon(GameUtils.GetHomeType() == HomeType.GoldGame);

    public void ShowCarnivalTaskTips()
    {
        if (GameUtils.GetHomeType() == HomeType.GoldGame)
            carnivalTaskIcon.ShowTips();
    }
}
