using System.Globalization;

namespace Lumora.Client.Login;

/// <summary>One reward: its icon and amount.</summary>
public sealed class NoticeAwardItem : BaseBehaviour
{
    public Image icon = null!;
    public Text num = null!;

    public void UpdateData(long id, long num)
    {
        icon.Sprite = MoneyPicture.Of((RewardType)id, num) ?? icon.Sprite;
        this.num.Value = num.ToString(CultureInfo.InvariantCulture);
    }

    /// <summary>
    /// Fills the slots from "10001:5000,10002:10" and hides the rest, skipping invalid or surplus entries. Returns the number shown.
    /// </summary>
    public static int Show(IReadOnlyList<NoticeAwardItem> slots, string awards)
    {
        var shown = 0;
        foreach (var piece in awards.Split(','))
        {
            if (shown == slots.Count)
                break;
            if (piece.Split(':') is not [var id, var count] || Number(id) is not (> 0 and { } item) || Number(count) is not { } many)
                continue;
            slots[shown++].UpdateData(item, many);
        }
        for (var i = 0; i < slots.Count; i++)
            slots[i].Object.SetActive(i < shown);
        return shown;
    }

    /// <summary>An empty text counts as 0; null for one that is no number.</summary>
    static long? Number(string text) =>
        text.Length == 0 ? 0
        : long.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out var number) ? number
        : null;
}
