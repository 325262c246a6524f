using System.Numerics;

namespace Lumora.Client.Table;

/// <summary>
/// A 3D river: three rows in front of the seat. In a very long round they grow as far as the walls allow. Only then the next layer begins on
/// top.
/// </summary>
public sealed class BaseRiverView3D : BaseCardRiverView
{
    const int RowOfTwo = 12;

    /// <summary>The places of one layer, by row and column. Between two players there is room for longer rows.</summary>
    static readonly (int Row, int Column)[] places = Places([6, 6, 9], 10),
        placesOfTwo = Places([RowOfTwo, RowOfTwo, RowOfTwo], 13);

    /// <summary>How far above a tile its flat effect plays, in canvas units.</summary>
    const float EffectLift = 60;

    bool firstLiesApart;

    protected override BaseRiverItem AddRiverCardItem(Bean_Card_RiverCardInfo info, int index, bool apart)
    {
        if (index == 0)
            firstLiesApart = apart;
        Log.Debug($"yyyy :: AddRiverCardItem :: index {index}");
        var card = CardManager.Instance.BuildCard3d(true);
        card.Transform.SetParent(Transform);
        card.Transform.LocalRotation = GetCardRotation(apart ? Direction.Front : direction);
        card.Transform.LocalPosition = apart ? PlaceApart : GetCardPos(index - (firstLiesApart ? 1 : 0));
        card.SetLayer(LayerTag.Card);
        return new BaseRiverItem3D(card, info);
    }

    protected override void ShowPaoEffect(SceneObject paoCard) =>
        App.ViewManager.GetView<GameView3D>(ViewConst.Game)?.Add3DPaoEffect(paoCard.Transform.Position);

    /// <summary>Measured from the middle of the screen, a little above the tile.</summary>
    public override Vector3 GetPaoPos(Transform target, SceneObject paoCard)
    {
        if (App.ViewManager.GetView<GameView3D>(ViewConst.Game) is not { } table)
            return Vector3.Zero;
        var part = table.cameras.PartOfPicture(paoCard.Transform.Position);
        return new(
            (part.X - 0.5f) * App.DeviceManager.GetScreenWidth(),
            (0.5f - part.Y) * App.DeviceManager.GetScreenHeight() + EffectLift,
            0
        );
    }

    /// <summary>The spot for the indicator tile: clear of all rivers, opposite the cloth's labels.</summary>
    internal static Vector3 PlaceApart =>
        (GameUtils.GetPlayerCount() == 2 ? new Vector3(-0.5f, 0, 0) : new(-0.36f, 0, -0.5f)) with
        {
            Y = CardManager.GetCardSize(true).Z / 2,
        };

    /// <summary>The rows one after the other, then column by column what lies beyond their ends.</summary>
    static (int Row, int Column)[] Places(int[] rows, int longest) =>
        [
            .. rows.SelectMany((length, row) => Enumerable.Range(0, length).Select(column => (row, column))),
            .. Enumerable
                .Range(0, longest)
                .SelectMany(column => rows.Index().Where(row => row.Item <= column).Select(row => (row.Index, column))),
        ];

    static Vector3 GetCardRotation(Direction direction) =>
        new(
            270,
            0,
            direction switch
            {
                Direction.Right => 90,
                Direction.Left => 270,
                _ => 180,
            }
        );

    Vector3 GetCardPos(int index)
    {
        var size = CardManager.GetCardSize(true);
        var forTwo = GameUtils.GetPlayerCount() == 2;
        var layout = forTwo ? placesOfTwo : places;
        // The first tile's place, from the table's middle.
        var (along, outward) = direction switch
        {
            Direction.Front => (-0.18f, 0.3114f),
            Direction.Top => (-0.175f, 0.292f),
            _ => (-0.1590363f, 0.2932068f),
        };
        if (forTwo)
            along = -size.X * (RowOfTwo / 2f - 0.5f);
        var (layer, rest) = Math.DivRem(index, layout.Length);
        var (row, column) = layout[rest];
        return GameUtils.GetDirctionDelta(direction, along + size.X * column, outward + size.Y * row) with { Y = (layer + 0.5f) * size.Z };
    }
}
