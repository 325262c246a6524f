namespace Lumora.Client.Economy;

/// <summary>The recharge agreement as a window of its own.</summary>
public sealed class PayLegalWindow : BaseWindow
{
    public Text contentTxt = null!;

    public override void Open(object?[] data)
    {
        base.Open(data);
        contentTxt.Value = Resources.Load<string>("File/payLegal") ?? "";
        if (App.WindowManager.IsShow(WindowConst.NewResult))
            this.Sort(true, 12, WindowSorting.TopLayer);
        else
            this.Sort(App.WindowManager.IsShow(WindowConst.ShopWindow), 9);
    }
}
