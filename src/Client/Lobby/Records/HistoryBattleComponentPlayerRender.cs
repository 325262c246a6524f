namespace Lumora.Client.Lobby;

/// <summary>One player's cell in the record summary.</summary>
public sealed class HistoryBattleComponentPlayerRender : BaseScrollerListRender
{
    const int NameWidth = 6;

    public IconBase avatar = null!;
    public Text nameLabel = null!,
        num = null!;

    /// <summary>Says whether the sum is a gain or a loss.</summary>
    public Image icon = null!;

    /// <summary>The big winner's mark.</summary>
    public SceneObject win = null!;

    public override void DataChanged()
    {
        var record = (HistoryRecordSumData)data!;
        nameLabel.Bold = record.uid == GameContext.Uid;
        nameLabel.Value = record.uid == GameContext.Uid ? "我" : App.StringUtils.NameReplace(record.nickname, NameWidth);
        (num.Value, num.Colour) = (record.point.ToString(), Colour.Parse(record.point < 0 ? "jade-700" : "cinnabar-500"));
        icon.Sprite = record.point < 0 ? "historyRecord_ui_1" : "historyRecord_ui_2";
        win.SetActive(record.win);
        avatar.SetData(new IconData(record.avatarUrl, record.uid));
    }
}
