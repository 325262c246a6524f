namespace Lumora.Client.Economy;

/// <summary>The gift pack at the lobby's edge. Not built yet.</summary>
public sealed class RechargeIcon : Component
{
    public bool successInit;
    public int giftId,
        giftType;
    public long giftData;

    public void SetData(JsonObject data) => NotThereYet.Tell("RechargeIcon.SetData");

    public void ShowRechargeWindow() => NotThereYet.Tell("RechargeIcon.ShowRechargeWindow");
}
