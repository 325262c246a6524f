namespace Lumora.Client.TableUi;

/// <summary>The pattern list at the left edge of a crazy table.</summary>
public sealed class CzmjFanWindow : FanListWindow
{
    public override void Open(object?[] data)
    {
        base.Open(data);
        App.DisplayUtils.SetLocalPosX(Group, -PanelWidth);
        InitList();
    }
}
