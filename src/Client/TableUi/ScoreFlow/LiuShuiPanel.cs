using System.Numerics;

namespace Lumora.Client.TableUi;

/// <summary>The score flow of one round, live or from the records: the total, the result block and the list of payments.</summary>
public sealed class LiuShuiPanel : Component
{
    const float BubbleRise = 30,
        BubblePadding = 50;

    public Text CoinTxt = null!,
        LiuShuiTitle = null!,
        ResultMoney = null!,
        titleTxt = null!,
        tipsTxt = null!;
    public Image LiuShuiTitleImg = null!;
    public Transform LiuShuiContent = null!,
        ResultGroup = null!,
        ResultList = null!,
        ListGroup = null!,
        titleGroup = null!;
    public SceneObject LiuShuiGroup = null!,
        TipsGroup = null!,
        TagGroup1 = null!,
        TagGroup2 = null!,
        titleTouch = null!;
    public Text[] TagList = [];
    public Template resultRowTemplate = null!,
        rowTemplate = null!;

    /// <summary>Heights of a result row and of a list row.</summary>
    public float resultPitch,
        rowPitch;

    /// <summary>It shows a past round, whose rows look a little different.</summary>
    public bool isRecord;

    readonly List<LiuShuiOldItemRender> itemObjectList = [];

    public void ShowCurrency(bool beans)
    {
        LiuShuiTitleImg.Sprite = beans ? "goldenbean" : "jinbi";
        LiuShuiTitle.Value = beans ? "本局当前输赢金豆" : "本局当前输赢金币";
    }

    /// <summary>Shows a hint in place of the flow.</summary>
    public void ShowHint(string hint)
    {
        OnTitleTouch();
        LiuShuiGroup.SetActive(false);
        TipsGroup.SetActive(true);
        tipsTxt.Value = hint;
    }

    public void Show(long total, IReadOnlyList<LiuShuiData> results, IReadOnlyList<string> tags, IReadOnlyList<LiuShuiData> payments)
    {
        LiuShuiGroup.SetActive(true);
        FlowAmount.Show(CoinTxt, total);
        var depth = ShowResults(results, tags);
        // The result's own amount is the total minus the listed payments.
        FlowAmount.Show(ResultMoney, total - payments.Sum(line => line.Amount));
        ListGroup.AnchoredPosition = new(0, -depth);
        ShowPayments(payments);
        LiuShuiContent.Height = depth + rowPitch * payments.Count;
        TipsGroup.SetActive(results.Count + payments.Count == 0);
    }

    /// <summary>Shows a row's whole title in a bubble above <paramref name="pos"/>, a world position.</summary>
    public void ShowTitleGroup(string title, Vector3 pos)
    {
        titleTouch.SetActive(true);
        titleGroup.Object.SetActive(true);
        titleTxt.Value = title;
        titleGroup.Width = Math.Min(titleTxt.PreferredWidth + BubblePadding, Transform.Width);
        titleGroup.Height = titleTxt.Measure(titleGroup.Width - BubblePadding).Y + BubblePadding / 2;
        var place = Transform.ToLocal(pos);
        var room = (Transform.Width - titleGroup.Width) / 2;
        titleGroup.LocalPosition = new(Math.Clamp(place.X, -room, room), place.Y + BubbleRise, 0);
    }

    void OnTitleTouch()
    {
        titleGroup.Object.SetActive(false);
        titleTouch.SetActive(false);
    }

    float ShowResults(IReadOnlyList<LiuShuiData> results, IReadOnlyList<string> tags)
    {
        ResultGroup.Object.SetActive(results.Count > 0);
        if (results.Count == 0)
            return 0;
        App.DisplayUtils.RemoveAllChild(ResultList);
        foreach (var (i, line) in results.Index())
        {
            var row = resultRowTemplate.Instantiate<LiuShuiResultItemRender>(ResultList);
            row.Transform.Height = resultPitch;
            row.Transform.AnchoredPosition = new(0, -resultPitch * i);
            row.DataChanged(line);
        }
        TagGroup1.SetActive(tags.Count > 0);
        TagGroup2.SetActive(tags.Count > 2);
        foreach (var (i, slot) in TagList.Index())
        {
            slot.Transform.Parent!.Object.SetActive(i < tags.Count);
            slot.Value = i < tags.Count ? tags[i] : "";
        }
        var rightRows = 1 + Math.Min(2, (tags.Count + 1) / 2); // the amount, and two tags in a row
        return ResultGroup.Height = resultPitch * Math.Max(results.Count, rightRows);
    }

    // Rows are reused: a Sichuan round redraws the list for every line.
    void ShowPayments(IReadOnlyList<LiuShuiData> payments)
    {
        for (var i = itemObjectList.Count; i < payments.Count; i++)
        {
            var row = rowTemplate.Instantiate<LiuShuiOldItemRender>(ListGroup);
            row.Transform.Height = rowPitch;
            row.Transform.AnchoredPosition = new(0, -rowPitch * i);
            row.SetType(isRecord ? LiuShuiOldItemRender.InRecord : LiuShuiOldItemRender.AtTable);
            itemObjectList.Add(row);
        }
        foreach (var (i, row) in itemObjectList.Index())
        {
            row.Object.SetActive(i < payments.Count);
            if (i < payments.Count)
                row.SetData(payments[i]);
        }
    }
}
