namespace Lumora.Client.TableUi;

/// <summary>One-time tip per player that the table's skin can be changed here.</summary>
public partial class GameUIView
{
    public SceneObject newskinTips = null!;

    public void ShowNewSkinTips(bool isShow)
    {
        var key = $"skin_room_tips_{GameContext.Uid}";
        if (!isShow)
            newskinTips.SetActive(false);
        else if (GameUtils.GetLocalStorage(key) != "true")
        {
            GameUtils.SetLocalStorage(key, "true");
            ShowForAWhile(newskinTips, TipTime);
        }
    }
}
