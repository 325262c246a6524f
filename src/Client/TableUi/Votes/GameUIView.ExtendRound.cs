/*
 * Passes the table's calls about a longer match straight to extendMatch, which must be set before
 * the first of them.
 */
namespace Lumora.Client.TableUi;

/// <summary>What the table asks of <see cref="ExtendMatchOffer"/>.</summary>
public partial class GameUIView
{
    public ExtendMatchOffer extendMatch = null!;

    public void HideExtendRoundBtn() => extendMatch.HideExtendRoundBtn();

    public void ShowExtendRoundPop() => extendMatch.ShowExtendRoundPop();

    public void HideExtendRoundPop() => extendMatch.HideExtendRoundPop();

    /// <summary>
    /// The time is cut to whole seconds there: 1999 gives a countdown of 1.
    /// </summary>
    public void StartExtendRoundCd(int milliseconds) => extendMatch.StartExtendRoundCd(milliseconds);

    public void HideExtendRoundCd() => extendMatch.HideExtendRoundCd();

    public void ShowExtendSucc() => extendMatch.ShowExtendSucc();
}
