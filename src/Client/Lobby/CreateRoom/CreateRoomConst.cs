namespace Lumora.Client.Lobby;

/// <summary>Not built yet.</summary>
public static class CreateRoomConst
{
    /// <summary>The text colour of an option: chosen when odd.</summary>
    public static Colour GetColor(int select) => OptionColors.Label(select % 2 != 0);
}
