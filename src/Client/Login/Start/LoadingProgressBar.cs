/*
 * Draws a percentage as the bar's width and moves the marker to its tip; a value set before
 * OnStart is drawn there.
 */
namespace Lumora.Client.Login;

/// <summary>The progress bar of the loading screen, with a marker at its tip.</summary>
public sealed class LoadingProgressBar : BaseBehaviour
{
    const float Height = 9;

    public Transform progressBg = null!,
        progressBar = null!;
    public Transform animationNode = null!;
    public float barWidth;

    [SetByCode]
    public float targetPercent;

    protected override void OnStart()
    {
        progressBg.SizeDelta = new(barWidth, Height);
        UpdateProgress(targetPercent);
    }

    /// <param name="percent">0 to 100.</param>
    public void UpdateProgress(float percent)
    {
        targetPercent = percent;
        var reached = percent / 100;
        progressBar.Width = barWidth * reached;
        // Moves the centre so that the left edge stays put: of 400 at 25 percent, the bar is 100
        // wide at -150, and the marker stands at -100.
        progressBar.AnchoredPosition = new(barWidth * (reached - 1) / 2, progressBar.AnchoredPosition.Y);
        animationNode.AnchoredPosition = new((reached - 0.5f) * barWidth, animationNode.AnchoredPosition.Y);
    }
}
