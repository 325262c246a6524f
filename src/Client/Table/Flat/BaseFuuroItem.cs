using System.Numerics;

namespace Lumora.Client.Table;

/// <summary>
/// One meld, drawn as pictures. <c>tile1</c>, <c>tile2</c> and <c>tile4</c> lie in a row; <c>tile3</c> is the fourth tile of a kong.
/// Each of them has three children: the body, the face and the back. The 3D table's melds inherit only the record and its order.
/// </summary>
public class BaseFuuroItem : BaseBehaviour
{
    public SceneObject tile1 = null!,
        tile2 = null!,
        tile3 = null!,
        tile4 = null!;
    public SceneObject? directionMark;

    /// <summary>See <see cref="TileLook"/>. The side seats have theirs from the template.</summary>
    public string look = TileLook.Straight;

    public bool showInResult { get; private set; }
    public string skinName { get; private set; } = "";
    public Bean_Card_FuuroCardInfo? fuuroInfo { get; private set; }
    public bool isNeedAction { get; private set; }
    public int index { get; private set; }

    /// <summary>The neighbour who discarded the claimed tile; otherwise unknown.</summary>
    public Direction fromDir { get; private set; }

    static GameController? Logic => App.ControllerManager.GetController<GameController>(ControllerConst.Game);

    /// <param name="fuuro">The meld. A chow's tiles are sorted in place.</param>
    /// <param name="isNeedAction">Animate it as a new meld.</param>
    /// <param name="index">Its place among the seat's melds.</param>
    /// <param name="showInResult">It lies in a window, so without perspective.</param>
    public virtual void SetFuuroInfo(Bean_Card_FuuroCardInfo fuuro, bool isNeedAction = false, int index = 0, bool showInResult = true)
    {
        (fuuroInfo, this.isNeedAction, this.index, this.showInResult) = (fuuro, isNeedAction, index, showInResult);
        fromDir = GetFromDirection();
        SetMaskVisible(false); // a pong that has grown to a kong is no longer marked
        Refresh();
    }

    public bool IsPongOf(int cid) => fuuroInfo is { Type: (int)FuuroType.Pong, CardList: [var first, ..] } && first.Cid == cid;

    public virtual void SetMaskVisible(bool visible)
    {
        foreach (var image in Object.GetComponentsInChildren<Image>(inactive: true))
            image.Colour = visible ? TileLook.Highlight : Colour.White;
    }

    /// <summary>The fourth tile was robbed for a win.</summary>
    public virtual void HideKaKongCard()
    {
        tile3.SetActive(false);
        Log.Debug("qiangganghu : BaseFuuroItem3D.HideKaKongCard   5  ");
    }

    public void SetSkinName(string str) => (skinName, look) = (str, showInResult ? TileLook.Straight : "Prefabs/Card/Fuuro/" + str);

    /// <summary>The look of its place in a row across the table. A hand has room for four melds; any more repeat the last look.</summary>
    protected string SkinOfPlace(string prefix) => prefix + Math.Min(index + 1, 4);

    public virtual void Refresh()
    {
        if (fuuroInfo is not { CardList: [_, ..] tiles, Type: >= (int)FuuroType.Chii and <= (int)FuuroType.KaKong } meld)
            return;
        var type = (FuuroType)meld.Type;
        var isRun = type == FuuroType.Chii && tiles.Count >= 3;
        if (isRun)
            SortCardList();
        var closed = FaceDownPlaces(type);
        SetTile(tile1, closed[0], tiles[0].Cid, index);
        SetTile(tile2, closed[1], tiles[isRun ? 1 : 0].Cid, index);
        SetTile(tile3, closed[2], tiles[0].Cid, index);
        SetTile(tile4, closed[3], tiles[isRun ? 2 : 0].Cid, index);
        tile3.SetActive(type is not (FuuroType.Chii or FuuroType.Pong));
        if (isNeedAction)
            ShowGangEffect(tile2.Transform.LocalPosition.X + GetDeltaForEffect().X, Transform.LocalPosition.Y + GetDeltaForEffect().Y);
        if (directionMark == null)
            return;
        InitDirectionMarkPos();
        CheckFuuroDirection(directionMark, meld);
    }

    /// <summary>Which of the four places lie face down; the third is the top tile of a kong.</summary>
    protected static IReadOnlyList<bool> FaceDownPlaces(FuuroType type) =>
        type switch
        {
            FuuroType.AnKong => [true, true, false, true],
            FuuroType.MinKong or FuuroType.KaKong when Logic?.GetFuuroShowArray((int)type) is { Count: 4 } given => given,
            _ => [false, false, false, false],
        };

    public virtual void SetTile(SceneObject obj, bool closed, int cid, int index)
    {
        var (body, face, back) = (obj.Transform.Child(0).Object, obj.Transform.Child(1).Object, obj.Transform.Child(2).Object);
        body.SetActive(!closed);
        face.SetActive(!closed);
        back.SetActive(closed);
        body.GetComponent<Image>()!.Sprite = TileLook.Body(look);
        back.GetComponent<Image>()!.Sprite = TileLook.Back(look);
        if (!closed)
            face.GetComponent<Image>()!.Sprite = TileLook.Face(look, cid);
    }

    /// <summary>Whether a mark points to the seat that the claimed tile came from. No game shows it.</summary>
    public bool IsShowDirection() => false;

    /// <summary>Where <see cref="ShowGangEffect"/> would draw, seen from the meld's second tile.</summary>
    public Vector2 GetDeltaForEffect() => new(28, 75);

    /// <summary>Hook for an effect over a new meld; the table's call effects make it unnecessary.</summary>
    protected virtual void ShowGangEffect(float x, float y) { }

    protected virtual void InitDirectionMarkPos() { }

    /// <summary>Highest tile first; some games then lay the claimed tile in the middle.</summary>
    protected void SortCardList()
    {
        var tiles = fuuroInfo!.CardList;
        var sorted = tiles.OrderByDescending(tile => tile.Cid).ToArray();
        if (sorted.Length == 3 && Logic?.GetShowChiInCenter() == true)
        {
            var claimed = Math.Max(0, Array.FindIndex(sorted, tile => tile.Sid == fuuroInfo.PutdownSid));
            (sorted[1], sorted[claimed]) = (sorted[claimed], sorted[1]);
        }
        for (var i = 0; i < sorted.Length; i++)
            tiles[i] = sorted[i];
    }

    Direction GetFromDirection() =>
        fuuroInfo is { } meld
        && meld.PutdownUid != meld.Uid
        && TableNow.Model?.GetPlayerRelativeDirection(meld.PutdownUid, meld.Uid) is { } seat and (Direction.Left or Direction.Right)
            ? seat
            : Direction.Unknown;

    void CheckFuuroDirection(SceneObject mark, Bean_Card_FuuroCardInfo meld)
    {
        var seat = TableNow.Model?.GetPlayerRelativeDirection(meld.PutdownUid) ?? Direction.Unknown;
        mark.SetActive(IsShowDirection() && seat != Direction.Unknown && meld.PutdownUid != meld.Uid);
        mark.Transform.LocalRotation = new(0, 0, getRotationByDireciton(seat));
    }

    static float getRotationByDireciton(Direction dir) =>
        dir switch
        {
            Direction.Front => 180,
            Direction.Right => 90,
            Direction.Left => 270,
            _ => 0,
        };
}
