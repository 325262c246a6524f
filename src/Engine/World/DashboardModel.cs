namespace Lumora.Engine.World;

/// <summary>The middle of the table: winds, countdown, wall, and the dice below its cover.</summary>
public sealed class DashboardModel : WorldModel
{
    DashboardLook look = new("");
    DiceLook? dice;

    public DashboardLook Look
    {
        get => look;
        set => Set(ref look, value);
    }

    /// <summary>Seconds from the opening of the cover to its closing.</summary>
    public static float ThrowLength => Effects.ClipSet.Table[DiceLook.Clip].Length;

    /// <summary>Opens the cover, throws, and closes it again.</summary>
    public void Throw(int left, int right)
    {
        dice = new DiceLook(0, left, right);
        Stage.MarkChanged();
    }

    public bool IsCoverOpen => dice != null;

    /// <summary>Ends a throw at once.</summary>
    public void CloseCover()
    {
        if (dice == null)
            return;
        dice = null;
        Stage.MarkChanged();
    }

    protected override void OnFrame()
    {
        if (dice is not { } thrown)
            return;
        float time = thrown.Time + Stage.Clock.DeltaTime;
        dice = time < ThrowLength ? thrown with { Time = time } : null;
        Stage.MarkChanged();
    }

    internal override void Gather(ModelGroup group, WorldFrame frame)
    {
        frame.Dashboard = look;
        frame.Dice = dice;
    }
}
