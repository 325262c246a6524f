using System.Numerics;
using Google.Protobuf.Collections;
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.Table;

/// <summary>What the 3D and the flat local hand share: masks, the exchange of tiles, warnings at a draw.</summary>
public class FrontHandViewAbility : BaseBehaviour
{
    const long SoundGap = 100;

    /// <summary>For so many seconds the exchanged tiles stand out of the hand.</summary>
    internal const float ExchangedTime = 1;

    /// <summary>With so few tiles left in the wall, a player who is not ready is warned.</summary>
    const int NearEnd = 20,
        NearEndOfCrazy = 15;

    static readonly string[] blockingWindows =
    [
        WindowConst.ChatWindow,
        WindowConst.GameMenuWindow,
        WindowConst.BlessWindow,
        WindowConst.BlessPlayWindow,
    ];

    IFrontHandView view = null!;
    ScmjFrontHandCardViewAb? scmjAb;
    long lastSoundTime;

    /// <summary>The kind that the panel of waiting tiles was opened for.</summary>
    int tingCardCid = -1;

    /// <summary>The kinds of the hand that lies open after the round.</summary>
    public readonly List<int> winCards = [];

    public void Init(IFrontHandView owner)
    {
        view = owner;
        if (GameUtils.GetPlayType(PlayerInfoMgr.Instance.GetGameType()) == PlayType.AreaSc)
            InitScmjAb();
    }

    public void InitScmjAb()
    {
        if (scmjAb != null)
            return;
        scmjAb = Object.AddComponent<ScmjFrontHandCardViewAb>();
        scmjAb.Init(this);
    }

    public virtual ScmjFrontHandCardViewAb? GetScmjAb() => scmjAb;

    public IFrontHandView GetIFrontHandView() => view;

    internal IFrontCard? GetCardObj(int sid) => view.GetCardObj(sid);

    internal void ResetAllCardPosY() => view.ResetAllCardPosY();

    /// <summary>The height of a tile that is not raised.</summary>
    [CalledByPatches]
    public float GetCardBaseY() => view is FrontHandView3D hand ? hand.GetCardBaseY() : 0;

    public void DoPutdown(int sid) => view.DoPutdown(sid, 0, 0);

    public void OrderHandCardCenter() => view.OrderHandCardCenter();

    internal void SortNow() => view.SortNow();

    // ---- the raised tile (the Sichuan family tracks its own) ----

    public bool CheckHandleUpCard() => scmjAb != null;

    public IFrontCard? UpCard
    {
        get => scmjAb?.UpCard;
        set
        {
            if (scmjAb != null)
                scmjAb.UpCard = value;
        }
    }

    /// <summary>The raised tile has left the hand; another of its kind must open the panel and the highlights again.</summary>
    public void SetUpCardNull()
    {
        tingCardCid = -1;
        scmjAb?.SetUpCardNull();
    }

    public void OnTouchStart() => scmjAb?.OnTouchStart();

    public void OnTouchEnded() => scmjAb?.OnTouchEnded();

    /// <summary>Opens the ready-hand panel for the raised tile and marks its kind in the rivers.</summary>
    public void ShowRaised(IFrontCard? upCard)
    {
        if (upCard == null)
        {
            tingCardCid = -1;
            App.ViewManager.Close(ViewConst.CardTing);
            Overlay?.matchTask.ShowClose();
            App.MessageCenter.Dispatch(EventConst.SelectCard);
            return;
        }
        if (IsCoinMatch || IsFriendRoom)
        {
            if (upCard.GetCardCid() == tingCardCid)
                return;
            tingCardCid = upCard.GetCardCid();
            App.ViewManager.Open(ViewConst.CardTing, tingCardCid);
        }
        App.MessageCenter.Dispatch(EventConst.SelectCard, upCard.GetCardInfo());
    }

    /// <summary>True while a window that blocks touches on the hand is open.</summary>
    public static bool IsUnderWindow => blockingWindows.Any(App.WindowManager.IsShow);

    /// <summary>The point lies on the ready-hand panel or its button.</summary>
    public static bool CheckTouchTing(Vector2 point) =>
        Touches(point, App.ViewManager.GetView<CardTingPanel>(ViewConst.CardTing)?.bg1) || Touches(point, Overlay?.readyHandButton.Ting);

    /// <summary>The point lies on the badge of the table's task.</summary>
    public static bool CheckTouchMatchTask(Vector2 point) => Touches(point, Overlay?.matchTask.Object);

    /// <summary>The point is on a question or a window, other than the exchange window, whose tiles are chosen in the hand.</summary>
    public bool CheckTouchWindow(Vector2 point)
    {
        var world = Stage.Single<FlatWorld>();
        var hit = world.HitTest(world.ToPlane(point));
        return hit?.GetComponentInParents<HostQuestion>() != null
            || hit?.GetComponentInParents<BaseWindow>() is not (null or ScmjChangeCardWindow);
    }

    static bool Touches(Vector2 point, SceneObject? panel) =>
        panel is { Destroyed: false, Active: true } && App.DisplayUtils.CheckTouchUIRect(point, panel);

    /// <summary>Plays at most once in 100 ms, however fast the finger slides.</summary>
    public void PlaySelectSound()
    {
        var now = GameUtils.GetTimestamp();
        if (now - lastSoundTime <= SoundGap)
            return;
        App.AudioManager.PlaySound(AudioPath.Paihuadong);
        lastSoundTime = now;
    }

    // ---- masks ----

    public virtual void HideTingMark() => view.HideAllTingArrow();

    /// <summary>Masks every tile or none; with a list its kinds get the opposite.</summary>
    public void ShowCardMask(bool flag, int[] expectCardIds)
    {
        foreach (var card in view.Cards)
            card.MaskCard(flag != expectCardIds.Contains(card.GetCardCid()));
    }

    /// <summary>Greys the missing suit while a kong is offered.</summary>
    public void ShowShortCardMask()
    {
        if (Model?.GetPartnerInfo(GameContext.Uid) is not { ShortCard: not 0 } own)
            return;
        foreach (var card in view.Cards)
            if (card.GetCardInfo()?.Type == own.ShortCard)
                card.MaskCard(true);
    }

    /// <summary>After the player has won, only the drawn tile can be discarded.</summary>
    public virtual void MaskAllCard()
    {
        if (!GameUtils.IsCrazyMj())
            foreach (var card in view.Cards)
                card.MaskCard(true);
        if (!HandSize.HasExtraTile(view.GetCardCount()))
            return;
        if (view.Cards.MaxBy(card => card.GetCardInfo()?.Wid) is not { } drawn)
            return;
        var rules = App.ControllerManager.GetController<GameController>(ControllerConst.Game)?.GetCompt() as ScmjGameControllerCompt;
        if (rules?.GetQueArr()?.Contains(drawn.GetCardCid()) != true)
            drawn.MaskCard(false);
    }

    // ---- tiles in and out ----

    /// <summary>The tile of a hand that its player has just drawn, which stands apart until the discard; null without one.</summary>
    public static Bean_Card_HandCardInfo? DrawnTile(MapField<int, Bean_Card_HandCardInfo> hand) =>
        HandSize.HasExtraTile(hand.Count) && Model?.HasClaimed(GameContext.Uid) != true ? hand.Values.MaxBy(tile => tile.Wid) : null;

    public virtual void RemoveCards(IEnumerable<int> sids)
    {
        int[] given = [.. sids];
        (view as FrontHandView3D)?.Give(given);
        foreach (var sid in given)
            DoPutdown(sid);
        scmjAb?.SetChooseCardNum(1);
        OrderHandCardCenter();
    }

    /// <summary>The exchanged tiles join the hand and stand out for a moment.</summary>
    public virtual void ChangeCard(Bean_Card_HandCardLineInfo handCard, IEnumerable<int> newSids)
    {
        var received = newSids.Where(handCard.HandCardMap.ContainsKey).ToArray();
        foreach (var sid in received)
            view.DoPickupInner(handCard.HandCardMap[sid]);
        view.ResetHandCard(handCard.HandCardMap, true);
        scmjAb?.SetChooseCards(received);
        AddSequence(Stage.Tweens.Sequence().AppendInterval(ExchangedTime).Set(ResetAllCardPosY));
    }

    /// <summary>Called when a tile joins the hand.</summary>
    public void DoPickupInner(Bean_Card_HandCardInfo card)
    {
        if (scmjAb == null || Model is not { } model)
            return;
        if (model.GetPartnerInfo(GameContext.Uid) is { ShortCard: not 0 } own && own.ShortCard == card.Type)
            view.ShowShortTip = true;
        InvokeLater(WarnNearEnd, 0); // the model counts the wall's tiles after the draw has been shown
    }

    /// <summary>Sichuan games warn a player who is not ready as the wall runs out.</summary>
    void WarnNearEnd()
    {
        if (Model is not { wallInfo: { } wall } model || Overlay?.readyHandButton.Ting is not { Active: false })
            return;
        var round = (model.roundInfo?.BattleId, model.roundInfo?.RoundId);
        var category = model.homeInfo?.Category ?? 0;
        var crazy = GameUtils.IsCrazyMjType(category);
        if (model.NotReadyWarning == round || wall.RemainCardNum > (crazy ? NearEndOfCrazy : NearEnd))
            return;
        Overlay?.notices.Say(
            NoticeRank.Round,
            crazy
                ? $"对局结束后，未听牌将会赔付{(GameUtils.IsBeanType(category) ? "金豆" : "金币")}给听牌未胡玩家"
                : $"只剩{wall.RemainCardNum}张牌，未听牌会被查大叫",
            () => Overlay?.readyHandButton.Ting is { Active: false }
        );
        model.NotReadyWarning = round;
    }

    public void Clear()
    {
        scmjAb?.Clear();
        winCards.Clear();
        tingCardCid = -1;
        ClearSequences();
    }
}
