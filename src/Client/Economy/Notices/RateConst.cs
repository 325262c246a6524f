namespace Lumora.Client.Economy;

/// <summary>The keychain entries that schedule the rating prompt. Times are Unix milliseconds.</summary>
public static class RateConst
{
    public const string InstallTime = "RateInstallTime",
        LastShowTime = "RateLastShowTime",
        SuccessCount = "RateSuccessCount";
}
