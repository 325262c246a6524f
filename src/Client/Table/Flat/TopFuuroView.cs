namespace Lumora.Client.Table;

/// <summary>The opposite seat's melds on the flat table, from left to right.</summary>
public class TopFuuroView : FrontFuuroView
{
    public override void AddFuuro(Bean_Card_FuuroCardInfo fuuro, bool isNeedAction)
    {
        var place = fuuroList.Count;
        var group = AppendGroup(fuuro, isNeedAction, place);
        group.LocalPosition = new(118 * place, 0, 0);
        group.LocalScale = new(0.75f, 0.75f, 1);
    }
}
