namespace Lumora.Client.Lobby;

/// <summary>The drop-down button of a room option; it shows the chosen value.</summary>
public sealed class CreateRoomOptionItem : Component
{
    public Text label = null!;

    public BaseButton button => Object.GetComponent<BaseButton>()!;

    public void UpdateSize() => Transform.Width = MathF.Max(label.PreferredWidth + 80, 120);

    public void SetIsGray(bool isGray)
    {
        if (isGray)
            App.DisplayUtils.SetGray(Object);
        else
            App.DisplayUtils.ClearColorMatrix(Object);
        Object.GetComponent<CanvasGroup>()!.Alpha = isGray ? 0.55f : 1;
    }
}
