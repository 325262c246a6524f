using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.Economy;

/// <summary>One-time tip per player that the table's skin can be changed here.</summary>
public sealed class TableSkinTip : OverlayElement
{
    const float TipTime = 5;

    public void Show(bool isShow)
    {
        var key = $"skin_room_tips_{GameContext.Uid}";
        if (!isShow)
            Overlay.notices.Withdraw(Object);
        else if (!IsLevel && GameUtils.GetLocalStorage(key) != "true") // a level's portraits cannot be pressed
            Announce(Object, TipTime, seen: () => GameUtils.SetLocalStorage(key, "true"));
    }
}
