namespace Lumora.Client.Lobby;

/// <summary>The gift packs that are on sale: their icon, and the window that offers one by itself.</summary>
public sealed partial class NewHallView
{
    RechargeIcon? rechargeIcon;

    /// <summary>The gift pack has been offered since the last login.</summary>
    public static bool hasOpenGift
    {
        get => Shared.HasOpenGift;
        set => Shared.HasOpenGift = value;
    }

    void UpdateRechargeIcon(object? data)
    {
        icons[EHallLeftBtnID.Recharge].Object.SetActive(false);
        if (rechargeIcon != null)
            rechargeIcon.successInit = false;
        UpdateLeft();
    }

    void OnGifePackage(object? msg)
    {
        var answer = Json.Parse(msg);
        if (!GameUtils.CheckHttpResData(answer) || answer.Get("data") is not JsonObject data || !data.Has("giftId") || !PayUtils.CanPay)
        {
            // There is none, or the last one has ended.
            UpdateRechargeIcon(null);
            return;
        }
        rechargeIcon?.SetData(data);
        UpdateLeft();
        InvokeLater(AutoOpenGift, 0.1f);
    }

    /// <summary>Once a day for each pack, once per run, and not in the player's first lobby.</summary>
    void AutoOpenGift()
    {
        var first = $"{GameContext.StoredId}_FirstEnterHall";
        if (GameUtils.GetLocalStorage(first) == "")
        {
            GameUtils.SetLocalStorage(first, "1");
            return;
        }
        var today = $"{GameContext.StoredId}_{Today:yyyyMMdd}_{rechargeIcon?.giftId ?? 0}";
        if (hasOpenGift || GameUtils.GetLocalStorage(today) != "")
            return;
        // Coming back to the game asks for the pack too. It must not cover the shop or whatever else the player has open. Behind an entry
        // pop-up it takes its place in the queue.
        if (BaseWindow.CurDisplayWindowCount > 0 && App.PopWindowManager.CanOpenActivity())
        {
            InvokeLater(AutoOpenGift, 1);
            return;
        }
        if (rechargeIcon is { successInit: true, giftId: not 0, giftData: not 0, giftType: not 0 })
            rechargeIcon.ShowRechargeWindow(() =>
            {
                GameUtils.SetLocalStorage(today, "1");
                hasOpenGift = true;
            });
    }

    /// <summary>The server's day.</summary>
    static DateTimeOffset Today => GameUtils.InChina(PlayerInfoMgr.ServerSeconds);
}
