using System.Collections;
using System.Numerics;
using Lumora.Engine.World;
using static Lumora.Client.Table.SkinLibrary;

namespace Lumora.Client.Economy;

/// <summary>Sets up the small 3D scenes of the previews in the <see cref="SolidView"/> on its object: a desk, a room, a tile, or an effect on a tile.</summary>
public sealed class SkinStage : Component
{
    /// <summary>The tile that shows a back or an effect: the green dragon.</summary>
    const int SampleTile = 36;
    const float DegreesPerUnit = -0.5f,
        FieldOfView = 30,
        TileWidth = 0.069f,
        TileThickness = 0.0428f,
        EffectSeconds = 1.5f;

    /// <summary>A room has one wall, behind the desk. Further round, a wide screen would show where it ends.</summary>
    const float RoomTurn = 18;

    /// <summary>A view whose width over height is below this zooms out, so that the scene keeps its sides. 0 never does.</summary>
    public float minAspect;

    /// <summary>The tiles that lie on a desk, by kind.</summary>
    static readonly int[] hand = [2, 3, 4, 12, 13, 14, 21, 21, 23, 24, 25, 35, 35],
        river = [31, 36, 11, 9, 37];
    static readonly Vector3 FaceUp = new(-90, 180, 0),
        FaceDown = new(90, 0, 0);

    Transform? rotateObj;
    float turnLimit,
        zoom = 1;
    Routine? loop;

    /// <summary>The tile back item that the scene's tiles are made of.</summary>
    int backId;

    static NewSkinMgr Skins => NewSkinMgr.Instance;
    SolidView View => field ??= Object.GetComponent<SolidView>()!;

    protected override void OnLateFrame()
    {
        if (minAspect <= 0 || Transform.Height <= 0)
            return;
        var fitting = MathF.Min(1, Transform.Width / Transform.Height / minAspect);
        if (fitting != zoom)
            Zoom(fitting);
    }

    public void Clear()
    {
        StopRoutine(loop);
        rotateObj = null;
        App.DisplayUtils.RemoveAllChild(Transform);
    }

    /// <param name="inRoom">Seen from further away, with its room, and turned by dragging.</param>
    public void ShowDesk(int id, bool inRoom)
    {
        // The lotus desk is shown with the tiles of its suit.
        var back = id == NewSkinMgr.HehuaDeskId ? NewSkinMgr.HehuaBackId : PlayerInfoMgr.Instance.loginData.userInfo.cd;
        var desk = inRoom ? Desk(id, new(0, -0.52f, 5.2f), lookDown: 24, back) : Desk(id, new(0, 0.14f, 4.1f), lookDown: 46, back);
        rotateObj = inRoom ? desk : null;
        turnLimit = RoomTurn;
        const float scale = 1.7f;
        const int farWall = 12,
            sideWall = 8;
        var lying = TileThickness * scale / 2;
        // The player's hand, some discards, and the walls on the other three sides.
        Line(hand.Length, i => Tile(desk, hand[i], new(Step(i, hand.Length), 0.075f, -0.82f), new(-35, 180, 0), scale));
        Line(river.Length, i => Tile(desk, river[i], new(Step(i, river.Length), lying, -0.42f), FaceUp, scale));
        Line(farWall, i => Tile(desk, 0, new(Step(i, farWall), lying, 0.8f), FaceDown, scale));
        foreach (var side in (int[])[-1, 1])
            Line(sideWall, i => Tile(desk, 0, new(side * 0.98f, lying, Step(i, sideWall)), FaceDown with { Y = 90 }, scale));

        static float Step(int i, int count) => (i - (count - 1) / 2f) * TileWidth * scale;
        static void Line(int count, Action<int> lay)
        {
            for (var i = 0; i < count; i++)
                lay(i);
        }
    }

    /// <summary>The room of a desk item, without the desk.</summary>
    public void ShowRoom(int id)
    {
        Clear();
        Room(id, Place("Tilt", Transform, new(-3.4f, -0.5f, 6.6f), new(-4, 0, 0)));
    }

    /// <summary>Magnifies the picture about its middle.</summary>
    void Zoom(float factor)
    {
        zoom = factor;
        View.FieldOfView = 2 * float.RadiansToDegrees(MathF.Atan(MathF.Tan(float.DegreesToRadians(FieldOfView / 2)) / factor));
        Stage.MarkChanged();
    }

    public void ShowCardBack(int id)
    {
        Clear();
        backId = id;
        View.Skin = Skins.GetMahjongPrefab(id).Skin;
        rotateObj = Place("Turntable", Transform, new(0, 0, 0.27f), new(0, 18, 0));
        turnLimit = float.PositiveInfinity;
        Tile(rotateObj, SampleTile, default, new(20, 0, -20), 1).Object.Layer = WorldLayer.OwnHand;
    }

    /// <summary>Plays an effect on a tile of the worn desk, again and again.</summary>
    public void ShowEffect(string bundle, string path, float distance)
    {
        var spot = new Vector3(0, 0, -0.62f);
        var desk = Desk(
            UserClothMgr.Instance.GetCurDeskClothData()?.id ?? 0,
            new(0, -0.06f * distance, distance),
            lookDown: 42,
            ClothDefaultId.CardBack
        );
        desk.LocalPosition = -spot;
        Tile(desk, SampleTile, spot with { Y = TileThickness / 2 }, FaceUp, 1);
        var effect = Place("Effect", desk, spot, default).Object.AddComponent<EffectModel>();
        effect.Clip = Load<EffectPrefab>(bundle, path)!.Clip;
        loop = StartRoutine(ParticleLoop(effect.Object));
    }

    /// <summary>Rotates the preview about the vertical axis by a horizontal pointer movement.</summary>
    public void Turn(float movement) =>
        rotateObj?.LocalRotation = new(0, Math.Clamp(rotateObj.LocalRotation.Y + movement * DegreesPerUnit, -turnLimit, turnLimit), 0);

    /// <summary>An effect starts again when its object is switched on.</summary>
    static IEnumerator ParticleLoop(SceneObject particleNode)
    {
        var duration = Wait.Seconds(EffectSeconds);
        while (true)
        {
            yield return duration;
            particleNode.SetActive(false);
            yield return null;
            particleNode.SetActive(true);
        }
    }

    Transform Desk(int id, Vector3 at, float lookDown, int back)
    {
        Clear();
        var tilt = Place("Tilt", Transform, at, new(-lookDown, 0, 0));
        var desk = Load<DeskPrefab>(Skins.GetMahjongDeskABName(id), Skins.GetMahjongDeskPath(id))!.Instantiate(tilt);
        desk.floor.Object.SetActive(false);
        desk.SetDeskClothInPreview(id, Skins.GetMahjongDeskTypeBySkin(id));
        backId = back;
        desk.Model.Skin = Skins.GetMahjongPrefab(back).Skin;
        Room(id, desk.Transform);
        return desk.Transform;
    }

    static void Room(int id, Transform parent) =>
        Load<RoomPrefab>(Skins.GetMahjongDeskABName(id), Skins.GetMahjongDeskScenePath(id))!.Instantiate(parent);

    Transform Tile(Transform parent, int card, Vector3 at, Vector3 turn, float scale)
    {
        var tile = Place("Tile", parent, at, turn);
        tile.LocalScale = new(scale);
        var model = tile.Object.AddComponent<TileModel>();
        model.Card = Skins.GetMahjongMesh(backId, card).Card;
        model.Tint = Skins.GetMahjongMaterial(backId, MahjongCardMaterialType.Default)!.Tint;
        return tile;
    }

    static Transform Place(string name, Transform parent, Vector3 at, Vector3 turn)
    {
        var made = new SceneObject(name, parent).Transform;
        made.LocalPosition = at;
        made.LocalRotation = turn;
        return made;
    }
}
