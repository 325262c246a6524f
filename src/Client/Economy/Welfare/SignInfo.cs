namespace Lumora.Client.Economy;

/// <summary>The player's place in the seven-day sign-in cycle.</summary>
public sealed class SignInfo
{
    public const int Days = 7;

    [CalledByPatches]
    public int tid;

    /// <summary>Days on which the player has signed in.</summary>
    public int signin_num;

    /// <summary>Days whose reward has been claimed.</summary>
    public int award_num;

    /// <summary>For each of them how many times the reward was paid.</summary>
    public int[] award_times = [];

    /// <summary>The server asks for the window to open by itself.</summary>
    public bool fpop;
    public bool isopen;

    public int TimesPaid(int day) => award_times.Length > day ? award_times[day] : 1;

    public static SignInfo Read(JsonNode? info) =>
        new()
        {
            tid = Math.Max(0, info.Int("tid")),
            signin_num = Math.Clamp(info.Int("signin_num"), 0, Days),
            award_num = Math.Clamp(info.Int("award_num"), 0, Days),
            award_times = [.. info.Items("award_times").Select(times => times.AsInt())],
            fpop = info.Bool("fpop"),
            isopen = info.Bool("isopen"),
        };
}
