using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.Economy;

/// <summary>One-time tip per player that the table's skin can be changed here.</summary>
public sealed class TableSkinTip : OverlayElement
{
    const float TipTime = 5;

    public void Show(bool isShow)
    {
        var key = $"skin_room_tips_{GameContext.StoredId}";
        if (!isShow)
            Overlay.notices.Withdraw(Object);
        else if (!IsLevel && GameUtils.GetLocalStorage(key) != "true") // a level's portraits cannot be pressed
            Announce(Object, TipTime, holds: () => !IsCovered, seen: () => GameUtils.SetLocalStorage(key, "true"));
    }

    /// <summary>The player's speech bubble and the panel of his winning tiles lie over its place.</summary>
    bool IsCovered => Overlay.chat.IsSpeaking(Direction.Front) || App.ViewManager.IsShow(ViewConst.CardTing);
}
