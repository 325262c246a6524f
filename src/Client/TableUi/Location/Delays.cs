namespace Lumora.Client.TableUi;

/// <summary>
/// Delays that end only when their owner is destroyed. The overlay's own sequences and routines cannot be used: it is reopened
/// whenever a player joins, and hidden during the deal.
/// </summary>
static class Delays
{
    public static Sequence Delay(this BaseBehaviour owner, float seconds, Action work)
    {
        var delay = owner.Stage.Tweens.Sequence().AppendInterval(seconds).AppendCallback(work);
        delay.Owner = owner;
        return delay;
    }
}
