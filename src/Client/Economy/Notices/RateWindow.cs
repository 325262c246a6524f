/*
 * Fills the rating dialog from the NativeRateUS passed as first window argument, and leaves the
 * texts untouched when that is missing. Both answers handled here close the window before they
 * act.
 */
namespace Lumora.Client.Economy;

/// <summary>Asks for a rating: the player goes to the store, writes a complaint, or refuses.</summary>
public sealed class RateWindow : BaseWindow
{
    public const string Key = "RateWindow";

    public Text titleText = null!,
        messageText = null!,
        yesText = null!,
        laterText = null!,
        noText = null!;

    public override void Open(object?[] data)
    {
        base.Open(data);
        if (!Args(data).Require(0, out NativeRateUS? prompt))
            return;
        titleText.Value = prompt.title;
        messageText.Value = prompt.message;
        yesText.Value = prompt.yes;
        laterText.Value = prompt.later;
        noText.Value = prompt.no;
    }

    void OnRate()
    {
        OnClickClose();
        // Counts the tap, not a finished review; any count above 0 makes RateManager wait 180 days
        // instead of 30.
        RateManager.Instance.IncreateRateSuccess();
        AppStore.Open();
    }

    void OnComplain()
    {
        OnClickClose();
        App.WindowManager.Open(WindowConst.FeedBack);
    }
}
