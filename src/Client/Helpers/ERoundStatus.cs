namespace Lumora.Client.Helpers;

/// <summary>What the local player may do now.</summary>
public enum ERoundStatus
{
    Idle,
    Match,
    Preplay,
    Dice,
    HomePlay,
    WaitActionConfirm,
    WaitSelectCard,
    ReadyPutdown,
    RoundEnd,
    PickUpWaitActionConfirm,
}
