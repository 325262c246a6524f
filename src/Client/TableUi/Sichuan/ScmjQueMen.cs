namespace Lumora.Client.TableUi;

/// <summary>A badge at a seat: still choosing, done, or the suit given up.</summary>
public sealed class ScmjQueMen : BaseBehaviour
{
    public Image Bg = null!,
        ready = null!,
        unready = null!,
        quemen = null!;
    public SceneObject gou = null!;

    /// <param name="name">The sprite that says it.</param>
    public void SetValue(string name)
    {
        var (choosing, done, suit) = (
            name is "dj_xpz" or "dj_dqz",
            name is "dj_xpw" or "dj_dqw",
            name.StartsWith("game_dq_icon_", StringComparison.Ordinal)
        );
        Bg.Object.SetActive(choosing || done);
        Show(unready, choosing);
        Show(ready, done);
        gou.SetActive(done);
        Show(quemen, suit);

        void Show(Image image, bool shown)
        {
            image.Object.SetActive(shown);
            if (shown)
                image.Sprite = name;
        }
    }
}
