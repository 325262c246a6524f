namespace Lumora.Client.Economy;

/// <summary>The values of <see cref="CarnivalMyRewardRecordData.status"/>: those of <see cref="CarnivalAwardState"/>, as numbers.</summary>
public static class MyRecordStatus
{
    public const int NONE = (int)CarnivalAwardState.AWARD_STATUS_NONE,
        OPEN = (int)CarnivalAwardState.AWARD_STATUS_OPEN,
        CHECK = (int)CarnivalAwardState.AWARD_STATUS_CHECK,
        READY = (int)CarnivalAwardState.AWARD_STATUS_READY,
        GOT = (int)CarnivalAwardState.AWARD_STATUS_GOT,
        EXPIRE = (int)CarnivalAwardState.AWARD_STATUS_EXPIRE;
}
