/*
 * Fills the update text and the reward row from a BeanVersionInfo, and its button leads to the
 * store.
 */
namespace Lumora.Client.Login;

/// <summary>The forced update on iOS: opens the store page and cannot be closed.</summary>
public sealed class UpdateNoticeWindow : BaseWindow
{
    public Text content = null!;
    public Template noticeAwardPrefab = null!;
    public Transform awardRoot = null!;

    [SetByCode]
    public List<NoticeAwardItem> awardItems = [];

    public override void Open(object?[] data)
    {
        base.Open(data);
        if (!Args(data).Require(0, out BeanVersionInfo? offer))
            return;
        content.Value = NoticeText.Lines(offer.updateContent ?? "");
        var awards = (offer.updateAward ?? "").Split(',', StringSplitOptions.RemoveEmptyEntries);
        // Slots are only ever added, and reused on the next Open. Two entries need two slots; Show
        // hides those left over, including any made for invalid entries.
        while (awardItems.Count < awards.Length)
            awardItems.Add(noticeAwardPrefab.Instantiate<NoticeAwardItem>(awardRoot));
        NoticeAwardItem.Show(awardItems, offer.updateAward ?? "");
    }

    public override void OnCloseBkg() { }

    void OnSure() => Stage.Host.System.OpenUrl($"https://apps.apple.com/app/id{GlobalConst.AppId}");
}
