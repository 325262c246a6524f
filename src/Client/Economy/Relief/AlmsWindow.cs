/*
 * Adds relief statistics to the base video window, on opening and when the video starts, and calls
 * CheckBackToHall after a closing click.
 */
namespace Lumora.Client.Economy;

/// <summary>Relief coins for a video.</summary>
public sealed class AlmsWindow : VideoCoinWindow
{
    public override void Open(object?[] datas)
    {
        base.Open(datas);
        Statistic.ReliefWindowShown();
    }

    public override void OnClickClose()
    {
        base.OnClickClose();
        CheckBackToHall();
    }

    protected override void OnVideoStarts() => Statistic.ReliefWindowVideo();
}
