namespace Lumora.Client.Economy;

/// <summary>Introduces the game that the carnival's tasks advertise, and starts it.</summary>
public sealed class CarnivalCardRuleWindow : BaseWindow
{
    const string Area = "3";

    public override void Open(object?[] data)
    {
        base.Open(data);
        CarnivalUtils.LogTask(Area, "1");
    }

    void OnClickRule() => App.WindowManager.Open(WindowConst.GameRuleWindow, (int)GameType.TYPE_CRAZYMJ_BUXIPAI);

    void OnClickStart()
    {
        QuickStartNewMgr.Instance.isGetMiniConfig = true;
        CarnivalUtils.QuickStart();
        CarnivalUtils.LogTask(Area, "2");
    }

    public override void OnClickClose()
    {
        base.OnClickClose();
        CarnivalUtils.LogTask(Area, "3");
    }
}
