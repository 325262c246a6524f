namespace Lumora.Client.Lobby;

/// <summary>The drop-down button of a room option; it shows the chosen value.</summary>
public sealed class CreateRoomOptionItem : Component
{
    /// <summary>How much is seen of an option that another one disables.</summary>
    public const float DisabledAlpha = 0.55f;

    public Text label = null!;

    /// <summary>The box with the arrow.</summary>
    public SceneObject frame = null!;

    public BaseButton button => Object.GetComponent<BaseButton>()!;

    public void UpdateSize() => Transform.Width = MathF.Max(label.PreferredWidth + 80, 120);

    /// <summary>Where the rules are only shown, the value stands there as plain text.</summary>
    public void SetTouchable(bool value)
    {
        frame.SetActive(value);
        button.Interactable = value;
    }

    public void SetIsGray(bool isGray)
    {
        if (isGray)
            App.DisplayUtils.SetGray(Object);
        else
            App.DisplayUtils.ClearColorMatrix(Object);
        Object.GetComponent<CanvasGroup>()!.Alpha = isGray ? DisabledAlpha : 1;
    }
}
