using System.Numerics;
using Lumora.Engine.World;
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>The large 3D tiles: their way from the table to the players' cards, and the light that runs from a winning one.</summary>
public sealed partial class KaimaView
{
    /// <summary>The horses leave the table before it darkens, and are in their slots before the first ones turn.</summary>
    const float FlightTime = 0.7f,
        LaterArrival = 0.04f;

    /// <summary>From the window's camera to a card of full size, and how far below the screen's middle the tiles lie.</summary>
    const float EyeDistance = 3720,
        RowDrop = 34;

    /// <summary>A tile's width on an unscaled card, and the angle that turns a lying tile towards the camera.</summary>
    const float TileSize = 100,
        TileTilt = -80;

    /// <summary>The window's own camera, which draws the four groups over the players' cards.</summary>
    public SolidView myCamera = null!;
    public KaimaHorseGroup3D HorseGroupFront = null!,
        HorseGroupRight = null!,
        HorseGroupTop = null!,
        HorseGroupLeft = null!;

    /// <summary>Holds the lights that run from the horses.</summary>
    public Transform trails = null!;

    /// <summary>The groups by <see cref="Direction"/>, less one.</summary>
    KaimaHorseGroup3D[] Groups => [HorseGroupFront, HorseGroupRight, HorseGroupTop, HorseGroupLeft];

    /// <summary>Whatever the window's height, the tiles cover their slots.</summary>
    void FitCamera() => myCamera.FieldOfView = 360 / MathF.PI * MathF.Atan(myCamera.Transform.Height / 2 / EyeDistance);

    /// <summary>Returns the tiles to the table's pool.</summary>
    void ClearGroups()
    {
        foreach (var group in Groups)
            group.Clear();
    }

    /// <summary>
    /// The tiles leave their corner of the table for their slots. Those that do not lie there grow in their slots as the panel appears, and
    /// so do all when the player was away.
    /// </summary>
    void BringTiles(KaimaHorseGroup3D group, KaimaHorseGroup3D? corner, int order, bool returned)
    {
        if (returned)
            corner?.Clear();
        Matrix4x4[] starts = [];
        if (corner is { Object.Active: true } && View is GameView3D table)
            starts =
            [
                .. corner.Tiles.Select(tile =>
                    table.cameras.SeenBy(myCamera.FieldOfView, group.Transform.LocalPosition.Z, tile.Transform.World)
                ),
            ];
        var seconds = FlightTime + order * LaterArrival;
        var bend = new Vector3(0, 0, -2 * order * KaimaHorseGroup3D.TileWidth); // the groups cross, one before the other
        foreach (var (i, tile) in group.Tiles.Index())
            if (i < starts.Length)
                PlayArrival(
                    Stage
                        .Tweens.Sequence()
                        .AppendInterval(VeilFrom)
                        .Append(TileTravel.Later(tile, () => starts[i] * myCamera.Transform.World, seconds, 0, bend))
                );
            else
            {
                var size = tile.Transform.LocalScale.X;
                tile.Transform.LocalScale = default;
                PlayArrival(Stage.Tweens.Sequence().AppendInterval(CardsFrom).Append(Tween.Scale(tile.Transform, size, AnimationTime)));
            }
        PlayArrival(Stage.Tweens.Sequence().AppendInterval(VeilFrom).Set(() => corner?.Clear()));
    }

    /// <summary>Light runs from the horses that have won something to the portrait of whom they pay.</summary>
    void SendLight(IEnumerable<HorseCaption> horses, Direction owner)
    {
        if (Overlay is not { } overlay)
            return;
        foreach (var horse in horses)
        {
            var trail = new SceneObject("trail", trails) { Layer = LayerTag.Effect }.AddComponent<EffectModel>();
            trail.Clip = "horse-pays";
            trail.Spot = OnScreen(overlay.seats.MiddleOf(owner));
            trail.Sources = [OnScreen(horse.frame.Transform.Position)];
        }
    }

    /// <summary>A place on the screen as fractions of its width and height, from the upper left corner.</summary>
    Vector2 OnScreen(Vector3 place)
    {
        var at = trails.ToLocal(place);
        return new(0.5f + at.X / trails.Width, 0.5f - at.Y / trails.Height);
    }

    /// <summary>Places a group in front of the camera so that its tiles cover the slots of the card centred at x.</summary>
    void LayGroup(KaimaHorseGroup3D group, int tiles, float x, float scale)
    {
        var unit = KaimaHorseGroup3D.TileWidth / TileSize;
        group.Transform.LocalPosition = new(x * unit, -RowDrop / scale * unit, EyeDistance / scale * unit);
        group.Transform.LocalRotation = new(TileTilt, 0, 0);
        group.LayRow(tiles, SeatHorses.TilePitch * unit);
    }
}
