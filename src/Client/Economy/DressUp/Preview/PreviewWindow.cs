namespace Lumora.Client.Economy;

/// <summary>A desk over the whole screen: its picture, or with an item id the 3D desk in its room, which dragging turns.</summary>
public sealed class PreviewWindow : BaseWindow
{
    public AsyncImage img = null!;
    public SkinStage root3D = null!;
    public EventTrigger touchArea = null!;

    SceneObject? hiddenShop;

    public override void InitUI()
    {
        base.InitUI();
        touchArea.Add(PointerKind.Drag, drag => root3D.Turn(drag.Delta.X));
    }

    /// <param name="data">The picture's address and, optionally, the desk's item id.</param>
    public override void Open(object?[] data)
    {
        base.Open(data);
        var id = Args(data).Optional(1, 0);
        hiddenShop = App.WindowManager.GetWindowObject(NewSkinMgr.NewSkinWindow.MainWindow);
        hiddenShop?.SetActive(false);
        root3D.Object.SetActive(id != 0);
        touchArea.Object.SetActive(id != 0);
        img.Object.SetActive(id == 0);
        if (id != 0)
            root3D.ShowDesk(id, inRoom: true);
        else
            img.SetAsyncUrl(Args(data).Optional(0, ""));
    }

    public override void Close(object?[] data)
    {
        base.Close(data);
        if (hiddenShop.IsAlive())
            hiddenShop!.SetActive(true);
        hiddenShop = null;
    }
}
