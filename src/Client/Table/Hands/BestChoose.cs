namespace Lumora.Client.Table;

/// <summary>The looks of the arrow over a discard that leaves a ready hand.</summary>
public enum BestChoose
{
    NORMAL,

    /// <summary>All tiles that the hand would wait for are gone.</summary>
    NORMAL_DISABLED,

    /// <summary>The advised discard.</summary>
    TING,

    /// <summary>The advised discard, though no tile to win on is left.</summary>
    TING_DISABLED,
}
