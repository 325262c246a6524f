namespace Lumora.Client.Table;

/// <summary>What the owner of a turn is doing, or is asked to do.</summary>
public enum ActionStatus
{
    Begin = 1,
    SelectReady = 2,
    Selected = 3,
    Pickup = 4,
    PickupActWait = 5,
    PickupCallback = 6,
    PutdownReady = 7,
    Putdown = 8,
    Closed = 9,
    End = 10,
}
