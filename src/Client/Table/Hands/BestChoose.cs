namespace Lumora.Client.Table;

/// <summary>Arrow styles: a discard that leaves a ready hand, the best such discard, and one whose winning tiles are all gone.</summary>
public enum BestChoose
{
    NORMAL,
    NORMAL_DISABLED,
    TING,
    TING_DISABLED,
}
