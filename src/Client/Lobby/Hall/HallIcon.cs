namespace Lumora.Client.Lobby;

/// <summary>An activity at the left edge of the lobby.</summary>
public sealed class HallIcon : Component
{
    public EHallLeftBtnID eHallLeftBtnID;
    public BaseButton button = null!;
    public SceneObject? redPoint;

    /// <summary>How many are left.</summary>
    public Text? additionalTxt;

    public EHallLeftBtnID GetBtnID() => eHallLeftBtnID;

    public void SetOnClick(Action action)
    {
        button.OnClick.RemoveAllListeners();
        button.OnClick.AddListener(action);
    }
}
