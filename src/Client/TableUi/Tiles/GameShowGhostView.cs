using System.Numerics;
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>Turns up the round's wild tiles, then flies them to the overlay's wild-tile row.</summary>
public sealed class GameShowGhostView : BaseWindow
{
    const float TurnTime = 0.3f,
        LoneTurnTime = 0.5f,
        HoldTime = 1,
        FlightTime = 0.5f;

    /// <summary>How far right of the middle the first wild tile lies, alone or with a second one.</summary>
    const float LoneX = 150,
        FirstX = 100;

    /// <summary>Without an indicator the heading stands above the middle, and the tile below it.</summary>
    const float HeadingY = 70,
        LoneY = -50;

    public Image mbkg = null!,
        fbkg = null!,
        loneBand = null!,
        dbkg = null!,
        dui = null!;
    public ShowCardItem ghostCard0 = null!,
        ghostCard1 = null!,
        ghostTipsCard = null!;

    /// <summary>The scale of a tile that is still to be turned.</summary>
    static readonly Vector3 flat = new(0, 1, 1);

    int ghostCount;

    public override void Open(object?[] data)
    {
        base.Open(data);
        ClearSequences();
        if (Model?.wallInfo is not { GhostList: { Count: > 0 } wild } wall)
        {
            overFly();
            return;
        }
        // The table's edge has room for two.
        ghostCount = Math.Min(wild.Count, 2);
        Lay(ghostCard0, wild[0]);
        Lay(ghostCard1, wild[ghostCount - 1]);
        App.DisplayUtils.SetLocalPosX(ghostCard0.Transform, ghostCount == 1 ? LoneX : FirstX);
        App.DisplayUtils.SetLocalPosX(dui.Transform, (ghostCard0.Transform.LocalPosition.X + ghostTipsCard.Transform.LocalPosition.X) / 2);
        if (Room?.category != (int)GameType.TypeHongZhong && wall.GhostTipInfo is { } indicator)
            TurnIndicator(indicator.Cid);
        else if (Room?.category == (int)GameType.TypeHongZhongMj)
            overFly();
        else
            TurnAlone();

        static void Lay(ShowCardItem tile, int cid)
        {
            tile.SetCardInfo(new() { Cid = cid });
            tile.Transform.LocalScale = flat;
            tile.Object.SetActive(false);
        }
    }

    /// <summary>Turns the indicator tile first, then the wild tiles.</summary>
    void TurnIndicator(int cid)
    {
        Show(mbkg, fbkg, dui);
        dbkg.Object.SetActive(false);
        ghostTipsCard.SetCardInfo(new() { Cid = cid });
        var wild = Stage
            .Tweens.Sequence()
            .Append(Turn(ghostTipsCard))
            .Join(Turn(dui))
            .Set(() => dbkg.Object.SetActive(true))
            .Append(Turn(ghostCard0));
        if (ghostCount > 1)
            wild.Join(Turn(ghostCard1));
        AddSequence(wild.AppendInterval(HoldTime).AppendCallback(startConfirmGhost));
    }

    /// <summary>Turns a wild tile that no indicator has chosen.</summary>
    void TurnAlone()
    {
        foreach (var other in (Component[])[dui, ghostTipsCard, fbkg])
            other.Object.SetActive(false);
        Show(mbkg, loneBand, dbkg);
        dbkg.Transform.LocalPosition = new(0, HeadingY, 0);
        ghostCard0.Transform.LocalPosition = new(0, LoneY, 0);
        AddSequence(
            Stage.Tweens.Sequence().Append(Widen(ghostCard0, LoneTurnTime)).AppendInterval(HoldTime).AppendCallback(startConfirmGhost)
        );
    }

    static Tween Turn(Component tile) => Widen(tile, TurnTime).With(Eases.InOutBounce);

    static Tween Widen(Component tile, float time)
    {
        tile.Transform.LocalScale = flat;
        tile.Object.SetActive(true);
        return Tween.Scale(tile.Transform, Vector3.One, time);
    }

    static void Show(params ReadOnlySpan<Image> images)
    {
        foreach (var image in images)
            image.Object.SetActive(true);
    }

    /// <summary>Marks the wild tiles in the local hand and starts their flight.</summary>
    void startConfirmGhost()
    {
        MarkHand();
        foreach (var other in (Component[])[mbkg, dbkg, fbkg, loneBand, dui, ghostTipsCard])
            other.Object.SetActive(false);
        var flight = Stage.Tweens.Sequence();
        Fly(ghostCard0, 0);
        if (ghostCount > 1)
            Fly(ghostCard1, 1);
        AddSequence(flight.AppendCallback(overFly));

        void Fly(ShowCardItem tile, int slot)
        {
            tile.Object.SetActive(true);
            var goal = Overlay?.wildTiles.ghostCards.ElementAtOrDefault(slot)?.Transform.Position ?? tile.Transform.Position;
            flight
                .Join(Tween.Move(tile.Transform, goal, FlightTime).With(Eases.InSine))
                .Join(Tween.Scale(tile.Transform, new Vector3(0.5f, 0.5f, 0), FlightTime).With(Eases.InSine));
        }
    }

    void overFly() => App.WindowManager.Close(WindowConst.ShowGhost);

    public override void OnCloseBkg() { }

    /// <summary>Hands the wild tiles to the overlay, also when a win with the dealt hand closes the window early.</summary>
    public override void Close(object?[] data)
    {
        base.Close(data);
        ghostCard0.Object.SetActive(false);
        ghostCard1.Object.SetActive(false);
        App.ControllerManager.ApplyFunc(ControllerConst.Game, GameConst.ShowDealerTip);
        if (Overlay is not { } overlay || Model?.wallInfo is not { } wall)
            return;
        MarkHand();
        overlay.wildTiles.DisplayGhostCard(wall.GhostList);
        overlay.wallCount.Show(wall.RemainCardNum);
        View?.LayHorses();
    }

    static void MarkHand()
    {
        GameUtils.showFrontHandGhost = true;
        View?.GetIFrontHandView()?.UpdateHandCardGhost();
    }
}
