namespace Lumora.Client.Lobby;

/// <summary>Tells for how long a friend's match still waits for the player, who has gone home; a press leads back there.</summary>
public sealed class KeptSeatSign : BaseBehaviour
{
    public SceneObject keptSeatBtn = null!;
    public Text timeText = null!;

    protected override void OnFrame()
    {
        var left = (long)GuestSeat.TimeLeft;
        keptSeatBtn.SetActive(left > 0);
        if (left > 0)
            timeText.Value = "座位保留 " + App.StringUtils.Num2Time(left, "00:00");
    }

    void OnReturn() => Visits.Current.ReturnToSeat();
}
