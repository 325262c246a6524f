namespace Lumora.Client.Lobby;

/// <summary>The label colours of room options whose template names none.</summary>
public static class CreateRoomConst
{
    public const string LabelNormalColor = "ink-900",
        LabelSelectColor = "jade-700";

    [CalledByPatches]
    public static Colour GetColor(bool select) => OfOption(select);
}
