namespace Lumora.Client.Table;

/// <summary>The dice that roll over the flat table. The 3D table throws its own.</summary>
public sealed class FlatDice : OverlayElement
{
    const int DiceFrames = 16;

    public FrameAnimation Shaizi = null!;

    /// <summary>Rolls them once. A new roll replaces a running one, which then never calls back.</summary>
    public void RollDice(Action landed)
    {
        Shaizi.spriteList = [.. Enumerable.Range(0, DiceFrames).Select(frame => $"shaizi_{frame}")];
        Shaizi.showImage!.Sprite = Shaizi.spriteList[0];
        Shaizi.onCompleteEvent.RemoveAllListeners();
        Shaizi.onCompleteEvent.AddListener(() =>
        {
            Shaizi.Object.SetActive(false);
            landed();
        });
        Shaizi.Object.SetActive(true);
        Shaizi.Play(0, 1);
    }
}
