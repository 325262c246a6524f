namespace Lumora.Client.Login;

/// <summary>Raises <see cref="FeatureHooks.DayChanged"/> when the day has changed on the server.</summary>
public sealed class ServerDay
{
    const int Second = 1000;

    /// <summary>Seconds to wait after midnight, so that the server has certainly passed it too.</summary>
    const int Margin = 1;

    /// <summary>A time of the day that the features know, in Unix seconds; 0 before the first login.</summary>
    long known;

    public void Init() => TimerManager.Instance.doLoop(Second, Check);

    void Check()
    {
        // What the features ask for would be lost without a connection.
        if (!App.ConnManager.GetIsLogined(GameSocketType.Game) || !App.Socket.IsConnected())
            return;
        var now = PlayerInfoMgr.ServerSeconds - Margin;
        var changed = known != 0 && GameUtils.CheckIsAnotherDay(known, now);
        known = now;
        if (changed)
            FeatureHooks.Current.RaiseDayChanged();
    }
}
