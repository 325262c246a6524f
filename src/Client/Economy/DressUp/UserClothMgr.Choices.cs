/*
 * Brings the player's choices and the items' isUse flags in line with the server's answer.
 * UpdateUse goes through the types one by one; UpdateUseByType overwrites the user's field by
 * reference and tells whether it changed, which decides whether an event is sent. Changes that
 * concern the table set the room's skin before their event, so listeners run after it. Suits come
 * last, once their members' flags are current.
 */
namespace Lumora.Client.Economy;

/// <summary>Applies the worn items reported by the server and raises an event for each change.</summary>
public sealed partial class UserClothMgr
{
    void UpdateUse(JsonNode chosen)
    {
        dress = chosen;
        var user = User;
        var events = App.MessageCenter;
        if (UpdateUseByType(ClothType.Frame, "av", ref user.av))
            events.Dispatch(EventConst.CLOTH_FRAME_CHANGE);
        // The call below overwrites user.tc, and the event needs the desk types from before and
        // after.
        var oldDesk = user.tc;
        if (UpdateUseByType(ClothType.Desk, "tc", ref user.tc))
        {
            var skins = NewSkinMgr.Instance;
            List<MahjongDeskType> types = [skins.GetMahjongDeskTypeBySkin(oldDesk), skins.GetMahjongDeskTypeBySkin(user.tc)];
            TellTable(EventConst.CLOTH_DESK_CHANGE, types);
            events.Dispatch(HttpMsg.SetDeskBgChange);
        }
        if (UpdateUseByType(ClothType.Bubble, "bu", ref user.bu))
            events.Dispatch(EventConst.CLOTH_QIPAO_CHANGE);
        if (UpdateUseByType(ClothType.CardEffect, "eo", ref user.eo))
            TellTable(EventConst.CLOTH_OUTEFFECT_CHANGE);
        if (UpdateUseByType(ClothType.CardHuEffect, "eh", ref user.eh))
            TellTable(EventConst.CLOTH_HUEFFECT_CHANGE);
        if (UpdateUseByType(ClothType.CardBack, "cd", ref user.cd))
            TellTable(EventConst.CLOTH_CARDBACK_CHANGE);
        UpdateUseBySuit();
        // Also when nothing has changed: after the login the table has no skins yet.
        NewSkinMgr.Instance.SetRoomSkin();

        void TellTable(string change, object? details = null)
        {
            NewSkinMgr.Instance.SetRoomSkin();
            events.Dispatch(change, details);
        }
    }

    /// <summary>True when the choice of this type has changed.</summary>
    bool UpdateUseByType(ClothType type, string key, ref int choice)
    {
        var before = choice;
        // A key missing from the answer keeps the present choice, which then counts as unchanged.
        choice = dress.Int(key, choice);
        var worn = GetItemById(type, choice);
        // The flags are set even when the choice is the same, since the items may have been reset
        // or reloaded. If no item has the chosen id, none is marked.
        foreach (var item in items.GetValueOrDefault(type) ?? [])
            item.isUse = item == worn;
        return choice != before;
    }

    void UpdateUseBySuit()
    {
        // The default stands unless a suit is worn in full; if several are, the last in the list
        // gives the id.
        User.su = ClothDefaultId.Suit;
        foreach (var suit in items.GetValueOrDefault(ClothType.Suit) ?? [])
        {
            suit.isUse = CheckUseSuit(suit);
            if (suit.isUse)
                User.su = suit.id;
        }
    }
}
