using System.Numerics;
using Google.Protobuf.Collections;
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.Table;

/// <summary>The local player's hand on the flat table: a sorted row of faces, the drawn tile a little apart.</summary>
public sealed partial class FrontHandView : FlatHandView, IFrontHandView
{
    /// <summary>How far the drawn tile stands apart, and how far a raised one stands out of the row.</summary>
    const float cardGap = 12,
        cardMoveUp = 30;

    /// <summary>The row of the hand laid open: the place of its first tile, and how far each lies from the next.</summary>
    const float OpenX = 320,
        OpenY = -30,
        OpenStep = 44;

    /// <summary>The tiles from left to right, the drawn one last.</summary>
    readonly List<FrontHandCard> row = [];

    /// <summary>The tile that stands apart at the right end.</summary>
    Bean_Card_HandCardInfo? maxCardInfo;

    /// <summary>
    /// Needed because a claimed tile may have left the wall long ago, so wall order alone cannot show that nothing was drawn.
    /// </summary>
    bool meldedSinceDraw;
    FrontHandViewAbility ability = null!;

    /// <summary>The row's height in the template.</summary>
    float placedY;

    public bool ShowShortTip { get; set; }
    public IReadOnlyList<IFrontCard> Cards => row;
    public override int ShownCount => row.Count + openHandCards.Count;

    public override ViewConst GetViewKey() => ViewConst.FrontHandView;

    protected override void OnCreate()
    {
        base.OnCreate();
        ability = Object.AddComponent<FrontHandViewAbility>();
        ability.Init(this);
        Listen(EventConst.HIDE_DRAG_CARD, _ => HideDragCard());
        placedY = Transform.LocalPosition.Y;
        FitScreen();
        this.WhenResized(FitScreen);
    }

    void FitScreen()
    {
        var screen = App.DeviceManager;
        var y =
            placedY
            + (screen.GetIsLongDevice() ? ExtraHeightForLongDevice : 0)
            - (screen.GetScreenHeight() - GlobalConst.DesignScreenHeight) / 2f;
        Transform.LocalPosition = Transform.LocalPosition with { Y = y };
    }

    // ---- order ----

    static float GetCardX(int slot) => CardManager.GetTileWidth() * slot;

    static List<FrontHandCard> Ordered(IEnumerable<FrontHandCard> cards, int missingSuit) =>
        [.. cards.OrderBy(card => HandOrder.Key(Info(card), missingSuit))];

    static Bean_Card_HandCardInfo Info(FrontHandCard card) => card.GetCardInfo()!;

    /// <param name="cards">What it holds.</param>
    /// <param name="isAni">Changes nothing: this row is put in order at once.</param>
    public void ResetHandCard(MapField<int, Bean_Card_HandCardInfo> cards, bool isAni)
    {
        StopSorting();
        handCards = cards;
        // An exchange may return different tiles from those given away; trust the map.
        foreach (var card in row.Where(card => !cards.ContainsKey(Info(card).Sid)).ToArray())
            Remove(card);
        foreach (var tile in cards.Values.Where(tile => Find(tile.Sid) == null))
            AddTile(tile);
        Arrange(HandSize.HasExtraTile(cards.Count) && maxCardInfo != null ? Find(maxCardInfo.Sid) : null);
    }

    public override void OrderHandCard()
    {
        var waits = HandSize.HasExtraTile(handCards.Count);
        var drew = waits && !meldedSinceDraw && Model?.licenceInfo?.LicenceOwner?.LicenceType == (int)ActionType.Order;
        maxCardInfo = drew ? NewestAfterMelds() : null;
        ShowShortTip = handCards.Values.Any(tile => HandOrder.IsMissing(tile, HandOrder.MissingSuit));
        Arrange(
            maxCardInfo != null ? Find(maxCardInfo.Sid)
            : waits ? Ordered(row, 0).LastOrDefault()
            : null
        );
    }

    /// <summary>The most recently drawn tile; none if a melded tile was drawn later, as after a claim.</summary>
    Bean_Card_HandCardInfo? NewestAfterMelds()
    {
        var melded =
            Model?.fuuroInfo.GetValueOrDefault(GameContext.Uid)?.SelectMany(meld => meld.CardList).Max(tile => (int?)tile.Wid) ?? 0;
        return handCards.Values.Where(tile => tile.Wid > melded).MaxBy(tile => tile.Wid);
    }

    public void OrderHandCardCenter()
    {
        Arrange(null, missingSuit: 0);
        foreach (var card in row)
            card.Transform.LocalPosition += new Vector3((GlobalConst.DesignScreenWidth - GetCardX(row.Count)) / 2, 0, 0);
    }

    /// <summary>Every layout of this hand sets the drawn tile apart already.</summary>
    public void SperateRightCard() { }

    void Arrange(FrontHandCard? apart, int? missingSuit = null)
    {
        EndInsert();
        selectCard = null;
        var order = Ordered(row.Where(card => card != apart), missingSuit ?? HandOrder.MissingSuit);
        row.Clear();
        row.AddRange(apart == null ? order : [.. order, apart]);
        for (var i = 0; i < row.Count; i++)
        {
            var place = row[i].Transform;
            place.LocalPosition = new(GetCardX(i) + (row[i] == apart ? cardGap : 0), row[i] == UpCard ? cardMoveUp : 0, 0);
            place.LocalRotation = Vector3.Zero;
            place.SetAsLast();
        }
        ability.GetScmjAb()?.RaiseChosen();
    }

    // ---- tiles in and out ----

    FrontHandCard? Find(int sid) => row.Find(card => Info(card).Sid == sid);

    FrontHandCard AddTile(Bean_Card_HandCardInfo tile)
    {
        var card = cardPrefab.Instantiate<FrontHandCard>(Transform);
        card.SetCardInfo(tile);
        card.SetGhostTag();
        card.Transform.LocalPosition = new(GetCardX(row.Count), 0, 0);
        row.Add(card);
        return card;
    }

    void Remove(FrontHandCard card)
    {
        if (UpCard == card)
        {
            upCard = null;
            ability.SetUpCardNull();
        }
        row.Remove(card);
        card.Object.DestroyNow();
    }

    public void DoPickup(Push_Desk_NewPickupCardInfo data)
    {
        if (data.BeanCardHandCardInfo is not { } drawn)
            return;
        DoPickupInner(drawn);
        View?.OnUpdateView();
    }

    public void DoPickupInner(Bean_Card_HandCardInfo card)
    {
        handCards[card.Sid] = card;
        meldedSinceDraw = false;
        if (HandSize.HasExtraTile(handCards.Count))
            maxCardInfo = card;
        (Find(card.Sid) ?? AddTile(card)).Transform.LocalPosition = new(GetCardX(handCards.Count - 1) + cardGap, 0, 0);
        App.MessageCenter.Dispatch(EventConst.SelectCard, card);
        ability.DoPickupInner(card);
    }

    public override void DeletFurroCard(Bean_Card_FuuroCardInfo fuuro) => meldedSinceDraw = true;

    public override void DoPutdown(int sid, float time, int outIndex)
    {
        maxCardInfo = null;
        handCards.Remove(sid);
        UpCard = null;
        Model?.handCardMap?.GetValueOrDefault(GameContext.Uid)?.HandCardMap.Remove(sid);
        if (Find(sid) is { } card)
            Remove(card);
    }

    public override void Clear()
    {
        // Lowering it also closes the ready-hand panel and clears the marks in the rivers.
        if (UpCard != null)
            UpCard = null;
        ability.Clear();
        ClearSequences();
        discard.Forget();
        HideDragCard();
        (upCard, selectCard, maxCardInfo) = (null, null, null);
        (dealing, sorting, inserting) = (null, null, null);
        meldedSinceDraw = false;
        row.Clear();
        handCards = [];
        base.Clear();
    }

    protected override void PlaceOpen(BaseOpenCard card, int slot, bool apart)
    {
        card.Transform.LocalPosition = new(OpenStep * slot + OpenX, OpenY, 0);
        if (slot >= Middle)
            card.Transform.SetAsFirst();
        ability.winCards.Add(card.cardInfo!.Cid);
    }

    // ---- queries ----

    public FrontHandViewAbility GetViewAb() => ability;

    public MapField<int, Bean_Card_HandCardInfo> GetHandCards() => handCards;

    public override int GetCardCount() => handCards.Count;

    public ITingCard? GetCardBySid(int sid) => Find(sid);

    public IFrontCard? GetCardObj(int sid) => Find(sid);

    /// <summary>Despite their names, both take a tile's sid and return the tile.</summary>
    [CalledByPatches]
    public FrontHandCard? GetCardByIndex(int sid) => Find(sid);

    /// <inheritdoc cref="GetCardByIndex"/>
    [CalledByPatches]
    public FrontHandCard? GetIndexBySid(int sid) => Find(sid);

    public IFrontCard? GetLastCard() => row.LastOrDefault();

    public override Vector3 GetCardPos(int sid, bool isGlobal) =>
        Find(sid) is not { } card ? Vector3.Zero
        : isGlobal ? card.Transform.Position
        : card.Transform.LocalPosition;

    public void HideAllTingArrow() => row.ForEach(card => card.SetTingArrowVisible(false));

    public void UpdateHandCardGhost() => row.ForEach(card => card.UpdateHandCardGhost());
}
