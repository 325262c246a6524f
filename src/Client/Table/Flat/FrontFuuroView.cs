namespace Lumora.Client.Table;

/// <summary>The local seat's melds on the flat table, from right to left.</summary>
public class FrontFuuroView : BaseFuuroView
{
    public override void NewFuuro(Bean_Card_FuuroCardInfo fuuro, bool isNeedAction)
    {
        // The kong keeps the perspective of its pong's place.
        var place = PlaceOfPong(fuuro);
        if (place >= 0)
            fuuroList[place].SetFuuroInfo(fuuro, isNeedAction, place, showInResult: false);
        else
            AddFuuro(fuuro, isNeedAction);
    }

    public override void AddFuuro(Bean_Card_FuuroCardInfo fuuro, bool isNeedAction)
    {
        var place = fuuroList.Count;
        AppendGroup(fuuro, isNeedAction, place).LocalPosition = new(-184 * place, 0, 0);
    }
}
