using System.Numerics;

namespace Lumora.Client.Table;

/// <summary>A seat's melds, in a row along its edge of the table.</summary>
public sealed class BaseFuuroView3D : BaseFuuroView
{
    /// <summary>Half the width of a meld, and of one whose claimed tile lies sideways.</summary>
    const float HalfStraight = 0.1365f,
        HalfSideways = 0.1508f;

    const float Gap = 0.03f,
        SlideTime = 0.2f;

    /// <summary>The fourth tile of a kong that somebody won on. An arm may still be about to lay it.</summary>
    SceneObject? robbed;

    public override void AddFuuro(Bean_Card_FuuroCardInfo fuuro, bool isNeedAction)
    {
        var made = new SceneObject("Fuuro", Transform) { Layer = LayerTag.Card }.AddComponent<BaseFuuroItem3D>();
        made.SetFuuroInfo(fuuro, isNeedAction, fuuroList.Count, showInResult: false);
        fuuroList.Add(made);
        made.Transform.LocalPosition = GameUtils.GetDirctionDelta(direction, -GetDistance(), 0);
        made.Transform.LocalRotation = new(0, Hand3D.Lying(direction), 0);
        AddFuuroAction(isNeedAction, fuuro, made);
    }

    /// <summary>Where the row ends, in the world.</summary>
    public Vector3 GetLeftEdge()
    {
        var half = fuuroList.Count > 0 && Group(^1).HasSidewaysTile ? HalfSideways : HalfStraight;
        return Transform.ToWorld(
            GameUtils.GetDirctionDelta(direction, -GetDistance() - half, 0) with
            {
                Y = CardManager.GetCardSize(true).Z / 2,
            }
        );
    }

    /// <summary>The fourth tile was robbed for a win. What is left of a concealed kong is in the hand again.</summary>
    public override void HideKaKongCard(int cid)
    {
        Log.Debug($"qiangganghu : BaseFuuroView3D.HideKaKongCard   3  cid : {cid}");
        if (
            fuuroList.Find(group =>
                group.fuuroInfo is { Type: (int)FuuroType.KaKong or (int)FuuroType.AnKong, CardList: [var first, ..] } && first.Cid == cid
            )
            is not BaseFuuroItem3D kong
        )
            return;
        Log.Debug($"qiangganghu : BaseFuuroView3D.HideKaKongCard   4  cid : {cid}");
        if (kong.fuuroInfo!.Type == (int)FuuroType.AnKong)
        {
            (robbed = kong.Object).SetActive(false);
            return;
        }
        robbed = kong.GetKaKongCard()?.Object;
        kong.HideKaKongCard();
    }

    public override void Clear()
    {
        ClearSequences();
        robbed = null;
        foreach (var group in fuuroList.Cast<BaseFuuroItem3D>())
        {
            group.Clear();
            group.Transform.SetParent(null);
            group.Object.Destroy();
        }
        fuuroList.Clear();
    }

    BaseFuuroItem3D Group(Index place) => (BaseFuuroItem3D)fuuroList[place];

    /// <summary>From the first group's middle to the last one's.</summary>
    float GetDistance()
    {
        var way = 0f;
        for (var i = 1; i < fuuroList.Count; i++)
            way += Half(Group(i - 1)) + Gap + Half(Group(i));
        return way;

        static float Half(BaseFuuroItem3D group) => group.HasSidewaysTile ? HalfSideways : HalfStraight;
    }

    /// <summary>Brings a new meld in by the arm or with a short slide. Returns the seconds that takes.</summary>
    public float AddFuuroAction(bool isNeedAction, Bean_Card_FuuroCardInfo fuuro, BaseFuuroItem3D made)
    {
        if (!isNeedAction || Table is not { } table)
            return 0;
        var origin = table.OriginOf(fuuro, direction);
        if (Arm is not { } arm)
        {
            AddSequence(made.Gather(origin, SlideTime));
            return SlideTime;
        }
        var time = arm.AddFuuro(direction, fuuro, made.Transform.Position, origin);
        ShowAfter(made.Object, time);
        return time;
    }

    public override void AddKaKongAction(SceneObject item, Bean_Card_FuuroCardInfo fuuro)
    {
        if (item.GetComponent<BaseFuuroItem3D>()?.GetKaKongCard() is not { } tile || Table is not { } table)
            return;
        PlaceInHand? stood = table.OriginOf(fuuro, direction).Hand is [var first, ..] ? first : null;
        if (Arm is { } arm)
            ShowAfter(tile.Object, arm.AddKaKongAction(direction, fuuro, tile.Transform.Position, stood));
        else if (stood is { } place)
            AddSequence(Stage.Tweens.Play(place.Bring(tile, SlideTime)));
    }

    static GameView3D? Table => App.ViewManager.GetView<GameView3D>(ViewConst.Game);

    Hand3D? Arm => App.LocalStorage.GetBool(LocalStorageKey.HandOn) ? Table?.handController.GetHand(direction) : null;

    /// <summary>Hides the object while the arm carries a copy of it.</summary>
    void ShowAfter(SceneObject hidden, float seconds)
    {
        hidden.SetActive(false);
        AddSequence(Stage.Tweens.Sequence().AppendInterval(seconds).Set(() => hidden.SetActive(hidden != robbed)));
    }
}
