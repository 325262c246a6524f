namespace Lumora.Client.TableUi;

/// <summary>A player's readiness for the next round.</summary>
public enum ReadyEnum
{
    UnReady = 1,
    Readying = 2,
    Readyed = 3,
}

/// <summary>A seat's readiness badge.</summary>
public sealed class ReadyTips : BaseBehaviour
{
    public Graphic readyed = null!,
        readying = null!,
        unready = null!;

    public void SetValue(ReadyEnum type)
    {
        unready.Object.SetActive(type == ReadyEnum.UnReady);
        readying.Object.SetActive(type == ReadyEnum.Readying);
        readyed.Object.SetActive(type == ReadyEnum.Readyed);
    }
}
