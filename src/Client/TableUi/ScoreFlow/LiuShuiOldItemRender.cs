namespace Lumora.Client.TableUi;

/// <summary>One payment in a score-flow list: what for, its multiple, its amount and the other party.</summary>
public sealed class LiuShuiOldItemRender : BaseScrollerListRender
{
    /// <summary>Where the row stands: in the records, or in the window of a running match.</summary>
    public const int InRecord = 0,
        AtTable = 1;

    const float TagGap = 5,
        TagPadding = 12;

    /// <summary>How far the title moves up for the tags below it.</summary>
    const float AboveTags = 13;

    /// <summary>The room for each character of a tag, on a line of the table and on one of a record.</summary>
    const float TableCharacter = 16,
        RecordCharacter = 18;

    /// <summary><see cref="InRecord"/> or <see cref="AtTable"/>.</summary>
    public int type;

    public Text title = null!,
        beishu = null!,
        money = null!,
        fangwei = null!;
    public SceneObject titleBtn = null!;
    public Image icon = null!;
    public Transform TagGroup = null!;
    public Template tagTemplate = null!;
    public ShowCardItem listItemShowCardItem = null!;

    public void SetType(int type) => this.type = type;

    public override void DataChanged()
    {
        if (data is not LiuShuiData line)
            return;
        // How many characters of a title find room, and how many half-width ones a longer title is cut to.
        var (longest, width) =
            type != AtTable ? (13, 20)
            : GameUtils.IsCrazyMj() ? (17, 28)
            : (11, 16);
        var cut = line.title.Length > longest;
        titleBtn.SetActive(cut);
        title.Value = cut ? App.StringUtils.NameReplace(line.title, width) : line.title;
        beishu.Value = line.beishu;
        fangwei.Value = line.fangwei;
        listItemShowCardItem.Object.SetActive(line.cid != 0);
        if (line.cid != 0)
            listItemShowCardItem.SetCardInfo(new() { Cid = line.cid });
        icon.Sprite = line.IsInBeans ? "goldenbean" : "jinbi";
        FlowAmount.Show(money, line.Amount);
        ShowTags(line);
    }

    void ShowTags(LiuShuiData line)
    {
        App.DisplayUtils.RemoveAllChild(TagGroup);
        title.Transform.AnchoredPosition = title.Transform.AnchoredPosition with { Y = line.labels.Count > 0 ? AboveTags : 0 };
        var x = 0f;
        foreach (var label in line.labels)
        {
            var tag = tagTemplate.Instantiate(TagGroup).Transform;
            tag.Width = (line.type == StoredRoundFlow.RecordLine ? RecordCharacter : TableCharacter) * label.Length + TagPadding;
            tag.AnchoredPosition = new(x, 0);
            tag.Object.GetComponentsInChildren<Text>(true)[0].Value = label;
            x += tag.Width + TagGap;
        }
    }

    void OnTitleBtn()
    {
        if (data is LiuShuiData line)
            Object.GetComponentInParents<LiuShuiPanel>()?.ShowTitleGroup(line.title, titleBtn.Transform.Position);
    }
}
