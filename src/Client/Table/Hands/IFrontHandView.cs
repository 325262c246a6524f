using Google.Protobuf.Collections;

namespace Lumora.Client.Table;

/// <summary>The local player's hand, as used by the table view and the rules. The maps are keyed by tile id.</summary>
public interface IFrontHandView
{
    FrontHandViewAbility GetViewAb();

    /// <summary>Puts the row in order.</summary>
    void ResetHandCard(MapField<int, Bean_Card_HandCardInfo> handCards, bool isAni);

    /// <summary>Shows a whole hand, briefly unsorted as after a deal.</summary>
    void RandomHandCard(MapField<int, Bean_Card_HandCardInfo> handCards, bool isShuffled, bool isAni);

    /// <summary>The raised tile.</summary>
    IFrontCard? UpCard { get; }

    /// <summary>The tile that was released last: a second tap on it discards it.</summary>
    IFrontCard? SelectCard { get; }

    /// <summary>Raises a tile; none lowers the raised one.</summary>
    void SetUpCard(IFrontCard? card);
    void SetCanPlayCard(bool can);
    void HideDragCard();

    /// <summary>Sets the drawn tile a little apart.</summary>
    void SperateRightCard();
    MapField<int, Bean_Card_HandCardInfo> GetHandCards();
    int GetCardCount();
    IReadOnlyList<IFrontCard> Cards { get; }
    IFrontCard? GetCardObj(int sid);
    void DoPutdown(int sid, float time, int outIndex);

    /// <summary>Lowers every tile into the row.</summary>
    void ResetAllCardPosY();

    /// <summary>Ends the moment in which a dealt hand lies unsorted. Returns how many seconds its tiles still move.</summary>
    float SortNow();

    /// <summary>Tiles are still being dealt into it, or it has not been sorted yet.</summary>
    bool IsDealing { get; }

    ITingCard? GetCardBySid(int sid);
    IFrontCard? GetLastCard();
    void HideAllTingArrow();
    void UpdateHandCardGhost();

    /// <summary>Raises exactly these tiles.</summary>
    void SetUpCards(IEnumerable<int> sids);
    void OrderHandCardCenter();
    void OrderHandCard();

    void SetSelectCard(IFrontCard? card);
    float GetCardMoveUp();

    /// <summary>A draw that the server has announced.</summary>
    void DoPickup(Push_Desk_NewPickupCardInfo data);

    /// <summary>Adds a tile without a draw.</summary>
    void DoPickupInner(Bean_Card_HandCardInfo card);

    /// <summary>A tile of the missing suit has come into the hand.</summary>
    bool ShowShortTip { get; set; }
}
