namespace Lumora.Client.Economy;

/// <summary>Not built yet.</summary>
public sealed class NoviceWelfareWindow : BaseWindow
{
    /// <summary>The last answer about a new player's seven days.</summary>
    public static JsonObject? active_info
    {
        get => Stage.Current.Single<Last>().Info;
        set => Stage.Current.Single<Last>().Info = value;
    }

    sealed class Last
    {
        public JsonObject? Info;
    }
}
