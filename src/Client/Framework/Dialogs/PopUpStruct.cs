namespace Lumora.Client.Framework;

/// <summary>Content of a hint or of a server notice board.</summary>
public sealed class PopUpStruct
{
    /// <summary>What a board tells. Closing one about maintenance quits the game.</summary>
    public const int Maintenance = 0,
        Notice = 1;

    public string text = "";

    /// <summary>For a board: <see cref="Maintenance"/> or <see cref="Notice"/>.</summary>
    public int type;

    /// <summary>Seconds until a hint hides; 0 lets it stay.</summary>
    public float duration;

    /// <summary>A hint at the table stands just above the own hand, where it covers no discard.</summary>
    public bool isGameTips;

    // ---- without effect, since hints and boards have one look ----

    [CalledByPatches]
    public string title = "",
        textFlow = "";

    [CalledByPatches]
    public float blackAlpha = 0.7f,
        stayTime = -1,
        height = 66,
        width = 720;

    [CalledByPatches]
    public bool isAutoClose = true,
        closeBtnV = true,
        isHorizonCenter,
        isVerticalCenter,
        tapClose,
        isShowDots;

    [CalledByPatches]
    public Action? closeFunc,
        cancelFn;
}
