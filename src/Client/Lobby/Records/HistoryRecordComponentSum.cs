using System.Collections;

namespace Lumora.Client.Lobby;

/// <summary>
/// The summary of the ticked friend matches, to copy or to save as a picture. It opens with the matches, or with the server's sums,
/// their number and perhaps the thirty-day records.
/// </summary>
public sealed class HistoryRecordComponentSum : BaseWindow
{
    const int Columns = 4;
    const float CellWidth = 236,
        CellHeight = 114,
        LeastHeight = 303;

    public ScrollView scroller = null!;
    public Template cellTemplate = null!;
    public Text detailTxt = null!,
        myId = null!,
        startTimeTxt = null!,
        endTimeTxt = null!;

    readonly List<HistoryBattleComponentPlayerRender> renders = [];
    RecordSummary summary = new();
    PlayerNames? names;
    Routine? screenshotCor;

    /// <summary>The names were asked for and no answer has come; the copied text leaves the players out.</summary>
    bool awaitsNames;

    public override void Open(object?[] data)
    {
        base.Open(data);
        StopPost();
        awaitsNames = false;
        if (data is [BattleUserSumInfo sums, int matches, ..])
        {
            summary = RecordSummary.Of(sums, matches, Args(data).Optional<IReadOnlyList<MyFriendRoomRecord>>(2, []));
            awaitsNames = true;
            names = new(summary.listData.Select(line => line.uid), OnUserInfo);
        }
        else if (Args(data).Require(0, out IReadOnlyList<MyFriendRoomRecord>? ticked))
            summary = RecordSummary.Of(ticked);
        (detailTxt.Value, myId.Value) = (summary.Counts, $"我的ID:{GameContext.Uid}");
        (startTimeTxt.Value, endTimeTxt.Value) = (summary.Earliest, summary.Latest);
        UpdateData();
    }

    void StopPost() => names?.Stop();

    void OnUserInfo(PlayerNames known)
    {
        if (!this.IsAlive())
            return;
        awaitsNames = !known.AreComplete;
        foreach (var line in summary.listData)
            (line.nickname, line.avatarUrl) = known.Of(line.uid);
        UpdateData();
    }

    void UpdateData()
    {
        var lines = summary.listData;
        var height = scroller.Content.Height = MathF.Max(LeastHeight, (lines.Count + Columns - 1) / Columns * CellHeight);
        while (renders.Count < lines.Count)
            renders.Add(cellTemplate.Instantiate<HistoryBattleComponentPlayerRender>(scroller.Content));
        HideAllItems();
        foreach (var (i, cell) in renders.Take(lines.Count).Index())
        {
            cell.Object.SetActive(true);
            cell.Transform.AnchoredPosition = new((i % Columns - 1.5f) * CellWidth, height / 2 - (i / Columns + 0.5f) * CellHeight);
            cell.SetData(lines[i]);
        }
    }

    void HideAllItems() => renders.ForEach(cell => cell.Object.SetActive(false));

    void OnCopy()
    {
        // The summary's numbers must not be mistaken for a room number on the clipboard.
        CopiedTexts.Copy(awaitsNames ? summary.Header : summary.clipboardData);
        GameUtils.ToastTips("战绩已复制到剪贴板，可直接粘贴使用");
    }

    void OnScreenshot() => screenshotCor ??= StartRoutine(TakeScreenshotAndSave());

    IEnumerator TakeScreenshotAndSave()
    {
        yield return GetWaitForEndOfFrame();
        using var picture = Snapshot.Screen(Stage);
        GameUtils.ToastTips("正在生成图片...");
        yield return null;
        GameUtils.ToastTips(
            PhotoGallery.Save(picture, "战绩 {0}.png") is { } kept ? $"截图已保存：{kept}" : "截图没有保存，请检查磁盘空间和文件夹权限"
        );
        screenshotCor = null;
    }
}
