namespace Lumora.Client.Table;

/// <summary>A meld of the opposite seat on the flat table, in the perspective of its place.</summary>
public class TopFuuroItem : BaseFuuroItem
{
    public override void Refresh()
    {
        SetSkinName(SkinOfPlace("TopFuuroItem"));
        base.Refresh();
    }
}
