namespace Lumora.Client.Lobby;

/// <summary>One player's cell in the record summary.</summary>
public sealed class HistoryBattleComponentPlayerRender : BaseScrollerListRender
{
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
        nameLabel.Value = record.uid == GameContext.Uid ? "我" : record.nickname;
        (num.Value, num.Colour) = (record.point.ToString(), MeaningColours.OfAmount(record.point));
        icon.Sprite = MeaningColours.MeaningOf(record.point) switch
        {
            Meaning.Gain => "historyRecord_ui_2",
            Meaning.Loss => "historyRecord_ui_1",
            _ => "pic_p",
        };
        win.SetActive(record.win);
        avatar.SetData(new IconData(record.avatarUrl, record.uid));
    }
}
