namespace Lumora.Client.TableUi;

/// <summary>The vote to add rounds to a friend room. Not built yet.</summary>
public partial class GameUIView
{
    void ShowExtendRoundBtn() => NotThereYet.Tell("GameUIView.ShowExtendRoundBtn");

    public void HideExtendRoundBtn() { }

    public void HideExtendRoundPop() { }

    /// <param name="milliseconds">Left to answer.</param>
    public void StartExtendRoundCd(int milliseconds) => NotThereYet.Tell("GameUIView.StartExtendRoundCd");

    public void ShowExtendSucc() => NotThereYet.Tell("GameUIView.ShowExtendSucc");

    public void HideExtendRoundCd() { }
}
