using static Lumora.Client.Table.TableNow;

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
        else if (!IsLevel && GameUtils.GetLocalStorage(key) != "true") // a level's portraits cannot be pressed
        {
            GameUtils.SetLocalStorage(key, "true");
            ShowForAWhile(newskinTips, TipTime);
        }
    }
}
