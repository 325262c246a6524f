namespace Lumora.Client.Economy;

/// <summary>The blessing button of the friend-room result windows. Not built yet.</summary>
public sealed class BlessBuyIcon : BaseBehaviour
{
    public void ShowIcon(bool show)
    {
        if (show)
            NotThereYet.Tell("BlessBuyIcon.ShowIcon");
    }

    public void ShowWord(string text) => NotThereYet.Tell("BlessBuyIcon.ShowWord");
}
