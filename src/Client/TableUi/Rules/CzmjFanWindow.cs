namespace Lumora.Client.TableUi;

/// <summary>The pattern list at the left edge of a crazy table.</summary>
public sealed class CzmjFanWindow : FanListWindow
{
    /// <summary>On a long screen the panel is this much wider, and its list starts this much further from the edge.</summary>
    const float LongExtra = 80;

    public Transform Bg = null!;

    public override void InitUI()
    {
        base.InitUI();
        FitScreen();
        this.WhenResized(FitScreen);
    }

    public override void Open(object?[] data)
    {
        base.Open(data);
        App.DisplayUtils.SetLocalPosX(Group, -PanelWidth);
        InitList();
    }

    void FitScreen()
    {
        var growth = PanelWidth + (App.DeviceManager.GetIsLongDevice() ? LongExtra : 0) - Bg.Width;
        Bg.Width += growth;
        Bg.AnchoredPosition = Bg.AnchoredPosition with { X = Bg.AnchoredPosition.X + growth * Bg.Pivot.X };
        // The list stretches with the panel, so it gives the growth back on its left side.
        var list = scroll.Transform;
        list.SizeDelta = list.SizeDelta with { X = list.SizeDelta.X - growth };
        list.AnchoredPosition = list.AnchoredPosition with { X = list.AnchoredPosition.X + growth * (1 - list.Pivot.X) };
    }
}
