namespace Lumora.Client.Framework;

/// <summary>A panel that lies below all windows. The back key closes it before it asks whether to quit.</summary>
public interface IDismissible
{
    /// <summary>False if the player has opened nothing.</summary>
    bool Dismiss();
}
