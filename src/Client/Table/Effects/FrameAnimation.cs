using System.Numerics;

namespace Lumora.Client.Table;

/// <summary>Shows pictures one after another at a steady rate, so many times or for ever.</summary>
public sealed class FrameAnimation : BaseBehaviour
{
    public Image? showImage;
    public string[] spriteList = [];

    /// <summary>Seconds a picture.</summary>
    public float rateTime = 0.05f;

    /// <summary>Passes still to play; a negative number never ends.</summary>
    public int loop;
    public bool AutoPlay;

    /// <summary>Where the picture sits in its parent.</summary>
    public Align horizontalLayout = Align.Centre;
    public VerticalAlign verticalLayout = VerticalAlign.Middle;

    public UiEvent onCompleteEvent { get; } = new();

    float time;
    int index;

    /// <param name="frame">The one before the first to be seen.</param>
    /// <param name="playTimes">-1 for ever.</param>
    public void Play(int frame, int playTimes)
    {
        (loop, index, time, AutoPlay) = (playTimes, Math.Max(0, frame), rateTime, true);
    }

    public void Stop() => AutoPlay = false;

    protected override void OnStart()
    {
        if (spriteList.Length > 0)
            Show();
    }

    protected override void OnFrame()
    {
        if (!AutoPlay)
            return;
        if (spriteList.Length == 0)
            loop = 0;
        time += Stage.Clock.DeltaTime;
        if (loop != 0 && time >= rateTime)
        {
            time = 0;
            if (++index >= spriteList.Length)
            {
                index = 0;
                // The last picture stays.
                if (loop > 0 && --loop == 0)
                    return;
            }
            Show();
        }
        else if (loop == 0)
        {
            AutoPlay = false;
            onCompleteEvent.Invoke();
        }
    }

    void Show()
    {
        if (showImage == null)
            return;
        showImage.Sprite = spriteList[index % spriteList.Length];
        var size = showImage.NaturalSize;
        (showImage.Transform.Width, showImage.Transform.Height) = (size.X, size.Y);
        if (horizontalLayout == Align.Centre && verticalLayout == VerticalAlign.Middle)
            return;
        var room = ((Transform.Parent?.Size ?? size) - size) / 2;
        showImage.Transform.LocalPosition = new Vector3(room.X * ((int)horizontalLayout - 1), room.Y * (1 - (int)verticalLayout), 0);
    }
}
