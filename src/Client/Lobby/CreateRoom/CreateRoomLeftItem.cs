/*
 * Draws one tab as selected or not; CreateRoomLeftGroup passes true only where the tab's index
 * equals its showIndex.
 */
namespace Lumora.Client.Lobby;

/// <summary>One game-type tab of the create window.</summary>
public sealed class CreateRoomLeftItem : Component
{
    public SceneObject SelectImg = null!;
    public Text Label = null!;

    public void SetSelect(GameType type, bool isSelect)
    {
        SelectImg.SetActive(isSelect);
        (Label.Value, Label.Colour) = (GameUtils.GetCategroyDes(type), OfTab(isSelect));
    }
}
