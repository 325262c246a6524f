namespace Lumora.Client.Lobby;

/// <summary>Stamina: the server's last value, advanced by the device's clock.</summary>
public sealed class PowerInfo
{
    Bean_Desk_PowerInfo? data;

    static long Now => GameUtils.GetTimestamp() / 1000;

    public void SetData(Bean_Desk_PowerInfo? record) => data = record ?? data;

    public void SetNowPower(int power) => data?.Power = power;

    public void SetUpdateTime(long time) => data?.UpdateTime = time;

    public int GetNowPower() => data == null ? 0 : (int)Math.Min(data.Power + Periods(data), data.MaxPower);

    public int GetMaxPower() => data?.MaxPower ?? 0;

    public bool IsFull() => data != null && GetNowPower() == data.MaxPower;

    /// <summary>The server gives nothing for another video today.</summary>
    public bool NoVideoLeft { get; set; }

    /// <summary>The time until the next point; empty when none will come.</summary>
    public string GetLeftTimeStr() =>
        IsFull() ? "体力已满"
        : data is { Cd: > 0 } ? TimeUtils.ConvertTime1(data.UpdateTime + data.Cd * (Periods(data) + 1) - Now)
        : "";

    static long Periods(Bean_Desk_PowerInfo record) => record.Cd > 0 ? Math.Max(0, Now - record.UpdateTime) / record.Cd : 0;
}
