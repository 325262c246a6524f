namespace Lumora.Client.Economy;

/// <summary>One task of the ladder: so many coin rounds for so many membership days.</summary>
public sealed class CarnivalTaskItem
{
    /// <summary>The names are shown to the player.</summary>
    public enum STATUS
    {
        未开启,
        进行中,
        明日开启,
        已领取,
    }

    /// <summary>The position in the ladder, from 1.</summary>
    public int index;

    /// <summary>Rounds played, and wanted.</summary>
    public int progress,
        total;

    /// <summary>Days of membership.</summary>
    public int awardNum;
    public STATUS status;

    public bool CheckFinish() => progress >= total;
}
