using System.Numerics;
using Google.Protobuf.Collections;
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.Table;

/// <summary>
/// The local player's hand: a row of standing tiles in front of the camera, the drawn one set apart. It has its own view space, 7.2
/// units high on any screen, and shows the table model's own tile map.
/// </summary>
public sealed partial class FrontHandView3D : BaseHandView3D, IFrontHandView
{
    public const float ViewHeight = 7.2f;

    /// <summary>How much farther right the drawn tile stands, in tiles; and the length of a full row with it.</summary>
    const float Apart = 0.25f,
        Slots = 14 + Apart;

    /// <summary>The part of the design's width that a full row takes.</summary>
    const float RowShare = 0.98f;

    /// <summary>How far the tiles tilt, in degrees, and how far a raised one rises.</summary>
    const float Tilt = 14,
        MoveUp = 0.03f;

    /// <summary>Seconds for which the dealt tiles are seen unsorted, and in which they slide to their slots.</summary>
    const float SortDelay = 1,
        SlideTime = 0.35f;

    static readonly Vector3 size = CardManager.GetCardSize(false),
        rotation = new(Tilt, 180, 0);

    readonly Dictionary<int, BaseCard3D> handCardObjList = [];

    /// <summary>The tiles from left to right, the drawn one last.</summary>
    readonly List<BaseCard3D> row = [];

    MapField<int, Bean_Card_HandCardInfo> handCards = [];

    /// <summary>The tile drawn last: it stays apart until the discard, whatever is sorted meanwhile.</summary>
    Bean_Card_HandCardInfo? maxCardInfo;
    Routine? sorting;
    Sequence? pickSeq;
    FrontHandViewAbility ability = null!;

    /// <summary>Where the hand lies open when the round is over; it stands at the table's middle.</summary>
    public Transform openCardRoot = null!;

    public bool ShowShortTip { get; set; }

    /// <summary>Tiles move into place; touches wait.</summary>
    int playWaitTimes;
    bool isDealing;

    /// <summary>Lifts the row above a long iPhone's home bar, in scene units.</summary>
    float bottomGap;

    protected override void OnCreate()
    {
        base.OnCreate();
        ability = Object.AddComponent<FrontHandViewAbility>();
        ability.Init(this);
        Measure();
        CreateDragCard();
        Listen(EventConst.HIDE_DRAG_CARD, _ => HideDragCard());
        this.WhenResized(OnResized);
    }

    internal override IEnumerable<PlaceInHand> PlacesOf(Bean_Card_FuuroCardInfo meld) =>
        TilesOf(meld, row).Take(GameView.TilesFromHand((FuuroType)meld.Type)).Select(PlaceOf);

    /// <summary>A dragged tile is where the player has let it go.</summary>
    internal override PlaceInHand? PlaceOf(int sid, int index)
    {
        if (GetCardObj(sid) is not { } card)
            return null;
        var isDragged = dragCard.Object.ActiveSelf && dragCard.GetCardInfo()?.Sid == sid;
        return PlaceOf(isDragged ? dragCard : card);
    }

    static PlaceInHand PlaceOf(BaseCard3D tile) => new(tile.Transform.World, Table3D?.cameras);

    // ---- positions ----

    /// <summary>The row takes the same share of the design's width on every screen.</summary>
    void Measure()
    {
        var screen = App.DeviceManager;
        var width = screen.GetMatchWidthOrHeight() != 0 ? GlobalConst.DesignScreenWidth : screen.GetScreenWidth();
        Transform.LocalScale = new(width * RowShare * ViewHeight / screen.GetScreenHeight() / (size.X * Slots));
        var hasHomeBar = screen.GetIsLongDevice() && screen.GetRunningPlatform() == RunningPlatform.Ios;
        bottomGap = hasHomeBar ? ExtraHeightForLongDevice / screen.GetScreenHeight() * ViewHeight : 0;
    }

    void OnResized()
    {
        leaving?.Complete();
        Measure();
        meldsMeasured = -1;
        Place();
        // After a chow or pong the last tile stands apart without having been drawn.
        if (HandSize.HasExtraTile(row.Count))
        {
            SperateRightCard();
            EndInsert();
        }
    }

    /// <summary>The middle of a tile that is not raised. Between the row and the screen's lower edge there is a narrow gap.</summary>
    internal float GetCardBaseY()
    {
        const float gap = 0.025f; // in tile heights
        return size.Y * (0.5f + gap) + (bottomGap - ViewHeight / 2) / Transform.LocalScale.X;
    }

    /// <summary>The middle of a slot.</summary>
    Vector3 GetSlot(float slot) => new((slot + 0.5f - Slots / 2) * size.X + GetFrontFuuroDelta(), GetCardBaseY(), 0);

    /// <summary>How many melds <see cref="meldOffset"/> was worked out for; -1 for none yet.</summary>
    int meldsMeasured = -1;
    float meldOffset;

    /// <summary>How far the player's melds move the row to the right.</summary>
    float GetFrontFuuroDelta()
    {
        if (Table3D is not { } table || table.fuuroViewMap.GetValueOrDefault(Direction.Front) is not BaseFuuroView3D melds)
            return 0;
        if (melds.FuuroList.Count != meldsMeasured)
        {
            meldsMeasured = melds.FuuroList.Count;
            meldOffset = meldsMeasured == 0 ? 0 : OffsetBeside(melds, table.cameras);
        }
        return meldOffset;
    }

    /// <summary>Each meld has taken three tiles out of the row. What is left stands in the middle between the screen's left edge and the melds.</summary>
    float OffsetBeside(BaseFuuroView3D melds, DeskCameraController cameras)
    {
        const float tileWidth = GlobalConst.DesignScreenWidth / Slots;
        var screen = App.DeviceManager;
        var end = cameras.mainCamera.WorldToScreen(melds.GetLeftEdge()).X * screen.GetScreenWidth() / Stage.Host.Screen.Width;
        var covered = (GlobalConst.DesignScreenWidth + screen.GetScreenWidth()) / 2f - end;
        var offset = (3 * melds.FuuroList.Count - covered / tileWidth) / 2 * size.X;
        // A long screen has room to the left of the row.
        return screen.GetIsLongDevice() ? offset - size.X / 2 : MathF.Max(0, offset);
    }

    /// <summary>Moves every tile to its slot.</summary>
    void Place()
    {
        // A kong may come while the drawn tile still falls, or a claim before the gap of a discard has closed.
        EndPick();
        EndInsert();
        for (var i = 0; i < row.Count; i++)
        {
            EndRise(row[i]);
            row[i].Transform.LocalPosition = GetSlot(
                i == row.Count - 1 && maxCardInfo != null && row[i].GetCardInfo()?.Sid == maxCardInfo.Sid ? i + Apart : i
            );
            row[i].SetMissing(IsMissing(row[i].GetCardInfo()));
        }
        SetHeight(upCard, MoveUp);
        ability.GetScmjAb()?.RaiseChosen();
    }

    // ---- deal ----

    public void RandomHandCard(MapField<int, Bean_Card_HandCardInfo> cards, bool isShuffled, bool isAni)
    {
        Clear();
        handCards = cards;
        maxCardInfo = FrontHandViewAbility.DrawnTile(cards);
        var dealt = cards.Values.Where(tile => tile != maxCardInfo).ToArray();
        Stage.Current.Random.Shuffle(dealt);
        foreach (var tile in dealt)
            AddTile(tile).Transform.LocalPosition = GetSlot(row.Count - 1);
        if (maxCardInfo != null)
            AddTile(maxCardInfo).Transform.LocalPosition = GetSlot(row.Count - 1 + Apart);
        if (isAni && Table3D is { } table)
            Deal(table.deal, isShuffled);
        else
            EndDeal(isShuffled);
    }

    void Deal(WallDeal wall, bool isShuffled)
    {
        isDealing = true;
        playWaitTimes++;
        var deal = wall.Bring(direction, row);
        AddSequence(deal.AppendCallback(() => EndDeal(isShuffled)));
        App.SocketMessageHandler.LockByTime(deal.Length);
    }

    void EndDeal(bool isShuffled)
    {
        if (isDealing)
            playWaitTimes--;
        isDealing = false;
        if (maxCardInfo != null)
            DoPickupInner(maxCardInfo);
        View?.ShowTingMark(); // on a slow machine the advice has come before the last tile
        if (!isShuffled)
        {
            ResetHandCard(handCards, false);
            return;
        }
        StopSorting();
        playWaitTimes++;
        sorting = InvokeLater(() => ResetHandCard(handCards, true), SortDelay);
    }

    public bool IsDealing => isDealing || sorting != null;

    /// <summary>Sorts the hand at once, because the player has to make a choice.</summary>
    public float SortNow()
    {
        if (sorting == null)
            return 0;
        ResetHandCard(handCards, true);
        return SlideTime;
    }

    void StopSorting()
    {
        if (sorting == null)
            return;
        sorting.Stop();
        sorting = null;
        playWaitTimes--;
    }

    // ---- order ----

    static List<int> Ordered(IEnumerable<Bean_Card_HandCardInfo> tiles) =>
        [.. tiles.OrderBy(tile => HandOrder.Key(tile, HandOrder.MissingSuit)).Select(tile => tile.Sid)];

    /// <summary>The tile is of the player's missing suit.</summary>
    static bool IsMissing(Bean_Card_HandCardInfo? tile) => tile != null && HandOrder.IsMissing(tile, HandOrder.MissingSuit);

    public void ResetHandCard(MapField<int, Bean_Card_HandCardInfo> cards, bool isAni)
    {
        StopSorting();
        handCards = cards;
        selectCard = null;
        // Exchanged tiles arrive like drawn ones; only a hand with an extra tile really has a drawn tile.
        if (!HandSize.HasExtraTile(cards.Count))
            maxCardInfo = null;
        // An exchange may return different tiles from those given away; trust the map.
        foreach (var sid in handCardObjList.Keys.Except(cards.Keys).ToArray())
            RemoveCardObjBySid(sid);
        foreach (var sid in cards.Keys.Except(handCardObjList.Keys).ToArray())
            AddTile(cards[sid]);
        Arrange(Ordered(cards.Values.Where(tile => tile.Sid != maxCardInfo?.Sid)), maxCardInfo?.Sid ?? 0, isAni);
    }

    public override void OrderHandCard()
    {
        selectCard = null;
        Arrange(Ordered(handCards.Values), 0, true);
    }

    public void OrderHandCardCenter() => OrderHandCard();

    /// <summary>Puts the tiles into this order.</summary>
    /// <param name="order">The ids of all tiles but the one that stands apart.</param>
    /// <param name="apart">The id of that one; 0 for none.</param>
    /// <param name="isAni">Let them slide there.</param>
    void Arrange(List<int> order, int apart, bool isAni)
    {
        var before = row.ToDictionary(card => card, card => card.Transform.LocalPosition.X);
        row.Clear();
        foreach (var sid in order.Append(apart))
            if (handCardObjList.TryGetValue(sid, out var card))
                row.Add(card);
        Place();
        if (!isAni)
            return;
        var passed = new List<(float To, int Lane)>();
        foreach (var card in row.Where(before.ContainsKey).OrderBy(card => before[card]))
        {
            var to = card.Transform.LocalPosition.X;
            var lane = passed.Where(other => other.To > to).Select(other => other.Lane + 1).DefaultIfEmpty().Max();
            passed.Add((to, lane));
            Slide(card, before[card], lane);
        }
    }

    /// <summary>Lets a tile come to its slot from another one.</summary>
    /// <param name="card">Stands in its slot already.</param>
    /// <param name="from">Where it comes from.</param>
    /// <param name="lane">How many tiles deep it moves before the row: those that pass each other need different lanes.</param>
    void Slide(BaseCard3D card, float from, int lane = 0)
    {
        var t = card.Transform;
        var to = t.LocalPosition.X;
        if (MathF.Abs(to - from) < 1e-4f)
            return;
        Go(0);
        Insert(card, Stage.Tweens.Play(new Tween(t, SlideTime, () => Go).With(Eases.InOutSine)));

        // An arc: in the lane half-way, and in the row at both ends.
        void Go(float way) =>
            t.LocalPosition = t.LocalPosition with { X = float.Lerp(from, to, way), Z = -lane * size.Z * 4 * way * (1 - way) };
    }

    public void SperateRightCard()
    {
        if (row.Count == 0 || pickSeq != null)
            return; // a drawn tile is on its way there
        var (last, from) = (row[^1], row[^1].Transform.LocalPosition);
        EndInsert(last);
        last.Transform.LocalPosition = GetSlot(row.Count - 1 + Apart) with { Y = from.Y };
        Slide(last, from.X);
    }

    // ---- tiles in and out ----

    BaseCard3D AddTile(Bean_Card_HandCardInfo tile)
    {
        var card = CardManager.Instance.BuildCard3d(false);
        card.Transform.SetParent(Transform);
        card.Transform.LocalScale = Vector3.One;
        card.Transform.LocalRotation = rotation;
        card.SetCardInfo(tile);
        card.SetMissing(IsMissing(tile));
        card.SetFire(burns);
        card.SetLayer(LayerTag.Hand);
        if (handCardObjList.Remove(tile.Sid, out var before))
        {
            row.Remove(before);
            CardManager.Instance.RecycleCard3D(before);
        }
        handCardObjList[tile.Sid] = card;
        row.Add(card);
        return card;
    }

    /// <summary>Removes the tile from the hand and from the table model.</summary>
    public override void DoPutdown(int sid, float time, int outIndex)
    {
        maxCardInfo = null;
        handCards.Remove(sid);
        if (Model is { } model)
        {
            model.IsPutDown = true;
            model.handCardMap?.GetValueOrDefault(GameContext.Uid)?.HandCardMap.Remove(sid);
        }
        RemoveCardObjBySid(sid);
        App.ViewManager.Close(ViewConst.CardTing);
    }

    public override void DoPutdownByCid(int cid, int nums)
    {
        foreach (var sid in handCards.Keys.Where(sid => App.CommonUtils.SidToCid(sid) == cid).Take(nums).ToArray())
            DoPutdown(sid, 0, 0);
    }

    public void RemoveCardObjBySid(int sid)
    {
        if (!handCardObjList.Remove(sid, out var card))
            return;
        StopHover();
        HideDragCard(); // the player may still hold the tile, or another one
        EndRise(card);
        if (upCard == card)
        {
            upCard = null;
            ability.SetUpCardNull();
        }
        row.Remove(card);
        CardManager.Instance.RecycleCard3D(card);
    }

    public override void Clear()
    {
        EndPick();
        StopHover();
        foreach (var motion in rising.Values)
            motion.Kill();
        rising.Clear();
        ability.Clear();
        (upCard, selectCard) = (null, null);
        discard.Forget();
        StopSorting();
        (playWaitTimes, isDealing) = (0, false);
        meldsMeasured = -1; // those of another round may end elsewhere
        HideDragCard();
        foreach (var card in handCardObjList.Values)
            CardManager.Instance.RecycleCard3D(card);
        handCardObjList.Clear();
        row.Clear();
        handCards = [];
        base.Clear();
    }

    // ---- queries ----

    public FrontHandViewAbility GetViewAb() => ability;

    public MapField<int, Bean_Card_HandCardInfo> GetHandCards() => handCards;

    public override int GetCardCount() => handCards.Count;

    public ITingCard? GetCardBySid(int sid) => handCardObjList.GetValueOrDefault(sid);

    internal BaseCard3D? GetCardObj(int sid) => handCardObjList.GetValueOrDefault(sid);

    internal IEnumerable<BaseCard3D> Cards => handCardObjList.Values;

    IReadOnlyList<IFrontCard> IFrontHandView.Cards => row;

    IFrontCard? IFrontHandView.UpCard => UpCard;

    IFrontCard? IFrontHandView.SelectCard => selectCard;

    IFrontCard? IFrontHandView.GetCardObj(int sid) => GetCardObj(sid);

    public IFrontCard? GetLastCard() => row.Count > 0 ? row[^1] : null;

    /// <summary>The tile's position in the hand's view space; 0 without it.</summary>
    [CalledByPatches]
    public float GetDeltaMovePutDown(int sid) => GetCardObj(sid)?.Transform.LocalPosition.X ?? 0;

    public void HideAllTingArrow()
    {
        foreach (var card in Cards)
            card.SetTingArrowVisible(false);
    }

    public void UpdateHandCardGhost()
    {
        foreach (var card in Cards)
            card.CheckGhostFlag();
    }

    protected override Transform GetOpenCardRoot() => openCardRoot;

    protected override void Laid(Bean_Card_HandCardInfo tile) => ability.winCards.Add(tile.Cid);
}
