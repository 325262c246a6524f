using System.Numerics;

namespace Lumora.Client.TableUi;

/// <summary>The skins of speech bubbles: their text colours, and fitting the animated ones to a text.</summary>
public sealed class GameQiPaoMgr : Singleton<GameQiPaoMgr>
{
    /// <summary>Older servers give the skins other ids; 0 is the default one.</summary>
    public int ConvertOldQiPao(int id) =>
        id switch
        {
            0 => ClothDefaultId.Bubble,
            702 => 400001,
            703 => 400003,
            704 => 400002,
            _ => id,
        };

    /// <summary>Which of the three animated skins an item has; 0 for a still one.</summary>
    public int GetQiPaoIndex(int id) =>
        ConvertOldQiPao(id) switch
        {
            400001 => 1,
            400002 => 3,
            400003 => 2,
            _ => 0,
        };

    /// <summary>The item names it as "0xRRGGBB" or "#RRGGBB". Otherwise it is dark, since the default bubble is ivory.</summary>
    public Colour GetQiPaoFontColor(int id)
    {
        var named = UserClothMgr.Instance.GetItemById(ClothType.Bubble, ConvertOldQiPao(id))?.exData.Text("fontColor") ?? "";
        return App.DisplayUtils.GetColor(named.Length >= 6 ? "#" + named[^6..] : "#39485A");
    }

    /// <summary>A new figure for an animated skin; none for a still one.</summary>
    public ArmatureComponent? GetAni(int id, Transform parent) =>
        GetQiPaoIndex(id) == 0
            ? null
            : App.DragonManager.CreateAnimationObject("game_qp_ske", "game_qp_tex.json", new SceneObject("game_qp", parent), true);

    /// <summary>Shows the skin's background behind the figure, and moves its ornaments to the corners.</summary>
    public void ResetQiPaoAni(ArmatureComponent ani, int qipaoIndex, Vector2 textSize)
    {
        var holder = ani.Transform.Parent!;
        HideOtherNodes(holder);
        var name = $"BubbleBg{qipaoIndex}";
        var background = holder.Find(name)?.Object ?? ReplaceSlot(holder, name);
        background.SetActive(true);
        var size = qipaoIndex == 2 ? textSize + new Vector2(15, 0) : textSize;
        background.GetComponent<ChatBubbleBg>()!.SetSize(size);

        var (a, b) = (size.X / 2, size.Y / 2);
        (string Name, float X, float Y)[] ornaments = qipaoIndex switch
        {
            1 => [("majiangzai-zong", a - 12.5f, -b), ("huangguan-zong", 12.5f - a, b)],
            2 => [("jiantou-zong", a - 14.5f, b - 18), ("yuan-zong", 15 - a, 24 - b)],
            _ => [("xinggdian-zong-you", a - 14.5f, b - 24), ("xinggdian-zong-zuo", 14.5f - a, 22 - b)],
        };
        foreach (var ornament in ornaments)
            background.Transform.Find(ornament.Name)!.LocalPosition = new(ornament.X, ornament.Y, 0);
        if (qipaoIndex != 2)
            return;
        // This skin's two border lines stretch with the text. A bubble of that width has them at that scale.
        const float width = 269,
            scale = 2.5f;
        var stretch = size.X / width * scale;
        Log.Debug($"scaleX2 is {stretch}");
        foreach (var (line, y) in ((string, float)[])[("shangxian011", b - 14), ("shangxian01", 14 - b)])
        {
            var rule = background.Transform.Find(line)!;
            rule.LocalPosition = new(0, y, 0);
            rule.LocalScale = new(stretch, 1, 1);
        }
    }

    static void HideOtherNodes(Transform holder)
    {
        foreach (var other in holder.Object.GetComponentsInChildren<ChatBubbleBg>())
            other.Object.SetActive(false);
    }

    /// <summary>Creates a skin's background behind the figure.</summary>
    static SceneObject ReplaceSlot(Transform holder, string objName)
    {
        var background = Templates.Instantiate(objName, holder);
        background.Name = objName;
        background.Transform.SetAsFirst();
        return background;
    }
}
