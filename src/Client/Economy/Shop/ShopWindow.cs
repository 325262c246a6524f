namespace Lumora.Client.Economy;

/// <summary>Not built yet.</summary>
public static class ShopWindow
{
    /// <summary>Where the shop was opened from.</summary>
    public static int scene
    {
        get => Stage.Current.Single<Opened>().From;
        set => Stage.Current.Single<Opened>().From = value;
    }

    /// <summary>Tickets that were bought come into the bag.</summary>
    public static void OnPaid() { }

    sealed class Opened
    {
        public int From;
    }
}
