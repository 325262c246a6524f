namespace Lumora.Client.Lobby;

/// <summary>The label colours of room options whose template names none.</summary>
public static class CreateRoomConst
{
    public const string LabelNormalColor = "#395180",
        LabelSelectColor = "#CC7014";

    public static Colour GetColor(bool select) => OptionColors.Label(select);
}
