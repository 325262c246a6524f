namespace Lumora.Client.Table;

/// <summary>Fills the walls, hands and rivers of a scene with sample tiles, to check their layout without a server.</summary>
[CalledByPatches]
public sealed class GameBuilder3D : Component
{
    const int Pairs = 14;

    public BaseCardWall? frontCardWall,
        leftCardWall,
        rightCardWall,
        topCardWall;

    /// <summary>In the order Front, Right, Top, Left; any other count leaves the seats unmapped.</summary>
    public BaseHandView[] handCardViews = [];
    public BaseCardRiverView[] riverViews = [];

    int sid = 1;

    public void Test()
    {
        foreach (var wall in (BaseCardWall?[])[topCardWall, leftCardWall, rightCardWall, frontCardWall])
            wall?.SetAvailablePairCnt(Pairs);
    }

    /// <summary>Every seat draws a tile, and every river gets one.</summary>
    public void Test2()
    {
        var cid = Stage.Current.Random.Next(1, 10);
        if (handCardViews is [var front, var right, var top, var left])
        {
            foreach (var hand in (BaseHandView[])[left, right, top])
                hand.DoPickup(new Push_Desk_NewPickupCardOthersInfo());
            (front as IFrontHandView)?.DoPickup(
                new()
                {
                    BeanCardHandCardInfo = new() { Cid = cid, Sid = sid },
                }
            );
        }
        sid++;
        foreach (var river in riverViews)
            river.NewRiverCard(new() { Cid = cid, Sid = sid });
    }
}
