using System.Numerics;
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>
/// In some games red dragons or flowers are laid aside for points. Knows which, has each seat count its own, and shows the local player a
/// large sign for his, with a light that runs from it to the count.
/// </summary>
public sealed class LaidAsideTiles : OverlayElement
{
    /// <summary>Seconds of the sign's steps: it pops up, stays, and shrinks a little before its light leaves.</summary>
    const float PopTime = 0.1f,
        StayTime = 1,
        ShrinkTime = 0.05f,
        TrailDelay = 0.15f,
        TrailTime = 0.3f;

    /// <summary>How large the sign gets, and what it shrinks to.</summary>
    const float FullScale = 2,
        ShrunkScale = 1.8f;

    /// <summary>The sign for red dragons, and the one for a flower.</summary>
    public ArtNumber hongzhong = null!;
    public SceneObject hua = null!;

    /// <summary>A burst, a shine, and the trail that runs from the sign to the seat.</summary>
    public Figure hzfd = null!,
        hzsx = null!,
        hzlz = null!;

    Sequence? announcement;

    static bool CountsDragons => Room?.category == (int)GameType.TypeHongZhong;
    static bool CountsFlowers => Room?.category == (int)GameType.TypeHuiZhouZhuangBuHua;

    /// <summary>Whether the game being played lays a discard of this kind aside.</summary>
    public static bool IsLaidAside(int cid) => CountsDragons ? cid == TileKind.RedDragon : CountsFlowers && TileKind.IsFlower(cid);

    public override void Reset()
    {
        foreach (var seat in Overlay.seats.All)
            seat.HideLaidAside();
        HideSign();
    }

    /// <summary>Shows what the model says.</summary>
    /// <param name="announce">With the sign for the local player's.</param>
    public void Restore(bool announce)
    {
        if (Model is not { redDragonCountMap: { } counts } table)
            return;
        foreach (var (uid, count) in counts)
        {
            var seat = table.GetPlayerRelativeDirection(uid);
            Count(seat, count);
            if (announce && uid == GameContext.Uid)
                Announce(seat, count);
        }
    }

    void Count(Direction direction, int count)
    {
        if (Overlay.seats.At(direction) is not { } seat)
            return;
        if (CountsDragons)
            seat.ShowDragons(count);
        else if (CountsFlowers)
            seat.ShowFlowers(count);
    }

    /// <summary>Counts a discard that is laid aside.</summary>
    /// <param name="seat">Whose.</param>
    /// <param name="cid">Which tile.</param>
    /// <param name="hand">The player's hand, with the counts.</param>
    public void Add(Direction seat, int cid, Bean_Card_HandCardLineInfo? hand)
    {
        if (!IsLaidAside(cid))
            return;
        if (seat == Direction.Front)
            Announce(seat, 1);
        // A recording counts flowers in the field of the red dragons.
        Count(seat, (CountsDragons || IsReplay ? hand?.RedDragonCnt : hand?.FlowerCount) ?? 0);
    }

    /// <summary>A discard of a replay.</summary>
    public void DoPutDown(Push_Desk_NewPutdownCardInfo push)
    {
        if (push.BeanCardRiverCardInfo is not { } tile || Model?.GetPlayerRelativeDirection(tile.Uid) is not { } seat)
            return;
        Add(seat, tile.Cid, push.BeanCardHandCardLineInfo);
        if (GameUtils.IsCrazyMjType(Room?.category ?? 0) && TileKind.IsFlower(tile.Cid))
            View?.PlayActionTip(seat, ActionType.GhostKong, delayTime: 0, scale: 1);
    }

    /// <summary>Shows the sign near the seat, then sends the light to the seat's count.</summary>
    public void Announce(Direction direction, int count)
    {
        if (IsLevel || count < 1 || Overlay.seats.At(direction) is not { } seat)
            return;
        HideSign();
        var sign = CountsFlowers ? hua.Transform : hongzhong.Transform;
        hongzhong.SetText($"红中+{count}");
        var (w, h) = (App.DeviceManager.GetScreenWidth(), App.DeviceManager.GetScreenHeight());
        var place = direction switch
        {
            Direction.Front => new(0, -h / 6, 0),
            Direction.Right => new(w / 4, h / 6, 0),
            Direction.Top => new(0, h / 3, 0),
            _ => new Vector3(-w / 4, h / 6, 0),
        };
        sign.LocalPosition = place;
        sign.LocalScale = Vector3.One;
        sign.Object.SetActive(true);
        Flash(hzfd, place, 1.5f);
        var goal = (CountsFlowers ? seat.hua : seat.hongzhong).Transform;
        announcement = Stage
            .Tweens.Sequence()
            .Append(Tween.Scale(sign, FullScale, PopTime))
            .AppendInterval(StayTime)
            .AppendCallback(() => Flash(hzsx, place, 1))
            .Append(Tween.Scale(sign, ShrunkScale, ShrinkTime))
            .Set(() => sign.Object.SetActive(false))
            .AppendInterval(TrailDelay)
            .AppendCallback(() => Flash(hzlz, place, 1))
            .Append(
                new Tween(
                    hzlz.Transform,
                    TrailTime,
                    () =>
                    {
                        // The count's position is only known now.
                        var (from, to) = (hzlz.Transform.Position, goal.Position);
                        return p => hzlz.Transform.Position = Vector3.Lerp(from, to, p);
                    }
                )
            )
            .AppendCallback(() =>
            {
                hzlz.Object.SetActive(false);
                Flash(hzfd, Transform.ToLocal(goal.Position), 1);
            })
            .AppendInterval(hzfd.Length)
            .Set(HideSign);
        AddSequence(announcement);

        static void Flash(Figure light, Vector3 place, float scale)
        {
            light.Object.SetActive(true);
            light.Transform.LocalPosition = place;
            light.Transform.LocalScale = new(scale, scale, 1);
            light.Play("animation");
        }
    }

    void HideSign()
    {
        announcement?.Kill();
        foreach (var part in (SceneObject[])[hongzhong.Object, hua, hzfd.Object, hzsx.Object, hzlz.Object])
            part.SetActive(false);
    }
}
