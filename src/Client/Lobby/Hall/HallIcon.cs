namespace Lumora.Client.Lobby;

/// <summary>An activity icon at the left edge of the lobby.</summary>
public sealed class HallIcon : Component
{
    public EHallLeftBtnID eHallLeftBtnID;
    public BaseButton button = null!;
    public SceneObject? redPoint;

    /// <summary>Counter on the icon, such as the videos left today.</summary>
    public Text? additionalTxt;

    /// <summary>Whether the activity has something for the player now. Null for an icon that shows and hides itself.</summary>
    [SetByCode]
    public Func<bool>? HasSomething;

    public EHallLeftBtnID GetBtnID() => eHallLeftBtnID;

    public void SetOnClick(Action action)
    {
        button.OnClick.RemoveAllListeners();
        button.OnClick.AddListener(action);
    }
}
