/*
 * Extends the base row's drawing with prize picture, cover and claim state, all read from the same
 * Entry; hideUserInfo covers the row, hides the claim state and keeps clicks out of the
 * statistics.
 */
namespace Lumora.Client.Economy;

/// <summary>A winner's full row: avatar, the prize's picture, and whether it was claimed.</summary>
public sealed class CarnivalRewardListRender : CarnivalRewardRecordRender
{
    public AsyncImage icon = null!;
    public SceneObject cover = null!;
    public Text state = null!;

    public override void DataChanged()
    {
        base.DataChanged();
        // Must follow the base call, which writes "ID:" plus the same value; this replaces it
        // without the prefix.
        uid.Value = Entry.ShownUid;
        icon.Object.SetActive(Entry.iconUrl != "");
        ItemPicture.ShowAtNaturalSize(icon, Entry.iconUrl, 0.5f);
        cover.SetActive(Entry.hideUserInfo);
        var claimed = Entry.awardState == CarnivalAwardState.AWARD_STATUS_GOT;
        state.Object.SetActive(!Entry.hideUserInfo);
        state.Value = claimed ? "已领取" : "未领取";
        state.Colour = (claimed ? Meaning.Done : Meaning.Highlight).OnDark();
    }

    public override void OnClickAvatar()
    {
        base.OnClickAvatar();
        if (!Entry.hideUserInfo)
            Statistic.CarnivalClick(Statistic.CarnivalButton.Winner);
    }
}
