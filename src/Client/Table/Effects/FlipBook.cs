namespace Lumora.Client.Table;

/// <summary>Base of the frame animations: steps through frames at a fixed rate, a number of times or without end.</summary>
public abstract class FlipBook : BaseBehaviour
{
    public Image? showImage;

    /// <summary>Seconds per frame.</summary>
    public float rateTime = 0.05f;

    /// <summary>Passes still to play; a negative number never ends.</summary>
    public int loop;
    public bool AutoPlay;

    /// <summary>Where the picture sits in its parent.</summary>
    public AnimationHorizontalLayout horizontalLayout = AnimationHorizontalLayout.Center;
    public AnimationVerticalLayout verticalLayout = AnimationVerticalLayout.Center;

    float startTime = float.NegativeInfinity;

    /// <summary>Raised in every frame after the last pass, until a listener stops, hides or restarts the animation.</summary>
    public UiEvent onCompleteEvent { get; } = new();

    protected int index { get; private set; }

    protected abstract int spriteCount { get; }

    /// <param name="frame">The frame before the first one to be seen.</param>
    /// <param name="playTimes">-1 plays without end.</param>
    public void Play(int frame, int playTimes) => (loop, index, AutoPlay) = (playTimes, Math.Max(0, frame), true);

    public void Stop() => AutoPlay = false;

    protected abstract void Show(Image image, int frame);

    protected override void OnStart()
    {
        // A start frame given before the first frame is kept, so that copies of one effect do not run in step.
        if (spriteCount > 0 && showImage != null)
            Show(showImage, index < spriteCount ? index : 0);
    }

    protected override void OnFrame()
    {
        if (!AutoPlay)
            return;
        if (spriteCount == 0)
            loop = 0;
        if (loop == 0)
        {
            onCompleteEvent.Invoke();
            return;
        }
        if (Stage.Clock.Time > startTime + rateTime)
            Step();
        if (loop != 0 && showImage != null)
            Place(showImage.Transform);
    }

    protected virtual void Place(Transform picture)
    {
        if (horizontalLayout == AnimationHorizontalLayout.Center && verticalLayout == AnimationVerticalLayout.Center)
            return;
        var room = ((picture.Parent?.Size ?? picture.Size) - picture.Size) / 2;
        // Left, centre and right are -1, 0 and 1; top, centre and bottom 1, 0 and -1.
        picture.LocalPosition = new(room.X * ((int)horizontalLayout - 1), room.Y * (1 - (int)verticalLayout), 0);
    }

    void Step()
    {
        startTime = Stage.Clock.Time;
        if (++index >= spriteCount)
        {
            index = 0;
            // The last picture stays.
            if (loop > 0 && --loop == 0)
                return;
        }
        if (showImage != null)
            Show(showImage, index);
    }
}
