namespace Lumora.Client.Lobby;

/// <summary>One game-type tab of the create window.</summary>
public sealed class CreateRoomLeftItem : Component
{
    public SceneObject SelectImg = null!;
    public Text Label = null!;
    public string selectColor = "jade-700",
        normalColor = "jade-100";

    public void SetSelect(GameType type, bool isSelect)
    {
        SelectImg.SetActive(isSelect);
        Label.Value = GameUtils.GetCategroyDes(type);
        Label.Colour = App.DisplayUtils.GetColor(isSelect ? selectColor : normalColor);
    }
}
