/*
 * Pages through the recent log lines of at least the chosen level, with the newest on the last
 * page. In live mode OnFrame redraws the open panel whenever the log's count has changed. Paging
 * back holds a snapshot, which stops these redraws until the user returns to the newest page,
 * picks a level or presses the tab.
 */
namespace Lumora.Client.Framework;

/// <summary>The log viewer of a debug run: a tab at the screen's edge opens the latest lines, a page at a time.</summary>
public sealed class Reporter : Component
{
    public SceneObject panel = null!,
        frameStats = null!;
    public Text[] rows = null!;
    public Text position = null!;

    LogLevel least;

    /// <summary>A snapshot of the log, taken when the user pages back; null while following the live log.</summary>
    LogLine[]? held;
    int pagesBack;
    /// <summary>
    /// No count equals -1, so an open panel is drawn on its first frame.
    /// </summary>
    long shownCount = -1;

    protected override void OnFrame()
    {
        if (panel.ActiveSelf && held == null && shownCount != Stage.Log.Count)
            Show();
    }

    void OnTab()
    {
        panel.SetActive(!panel.ActiveSelf);
        OnLevel((int)least);
    }

    void OnLevel(int level)
    {
        (least, held, pagesBack) = ((LogLevel)level, null, 0);
        Show();
    }

    void OnPage(int back)
    {
        var lines = held ?? Latest();
        pagesBack = Math.Clamp(pagesBack + back, 0, PagesOf(lines) - 1);
        // The snapshot keeps new lines from shifting the pages while someone reads; back at page 0
        // it is dropped.
        held = pagesBack == 0 ? null : lines;
        Show();
    }

    void OnFrameStats(bool on) => frameStats.SetActive(on);

    LogLine[] Latest() => Array.FindAll(Stage.Log.Recent(), line => line.Level >= least);

    /// <summary>
    /// Rounds up, and an empty log still has one page: 45 lines in 20 rows give 64 / 20 = 3.
    /// </summary>
    int PagesOf(LogLine[] lines) => Math.Max(1, (lines.Length + rows.Length - 1) / rows.Length);

    void Show()
    {
        shownCount = Stage.Log.Count;
        var lines = held ?? Latest();
        var end = lines.Length - pagesBack * rows.Length;
        var start = Math.Max(0, end - rows.Length);
        var palette = Stage.Single<FlatWorld>().Art.Tokens;
        for (var i = 0; i < rows.Length; i++)
        {
            var line = start + i < end ? lines[start + i] : new(LogLevel.Info, "");
            rows[i].Value = line.Text.ReplaceLineEndings(" ");
            rows[i].Colour = palette.Colour(
                line.Level switch
                {
                    LogLevel.Error => "#FF8A75",
                    LogLevel.Warning => "gold-200",
                    _ => "ivory-100",
                }
            );
        }
        position.Value = $"{PagesOf(lines) - pagesBack}/{PagesOf(lines)}";
    }
}
