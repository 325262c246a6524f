namespace Lumora.Client.Framework;

/// <summary>Shows how much of a download is done, in percent.</summary>
public sealed class DownloadAbProgressWindow : BaseWindow
{
    public Text progressText = null!;

    public void UpdateProgress(float progress) => progressText.Value = $"{(decimal)MathF.Min(progress, 1) * 100:0.##}%";
}
