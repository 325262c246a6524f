namespace Lumora.Client.TableUi;

/// <summary>A badge at a seat: still choosing, done, or the suit given up.</summary>
public sealed class ScmjQueMen : BaseBehaviour
{
    /// <summary>The words for a player who still chooses three tiles or a suit, and for one who has chosen.</summary>
    public const string ChoosesTiles = "dj_xpz",
        ChoosesSuit = "dj_dqz",
        HasTiles = "dj_xpw",
        HasSuit = "dj_dqw";
    const string SuitIcon = "game_dq_icon_0";

    public Image Bg = null!,
        ready = null!,
        unready = null!,
        quemen = null!;
    public SceneObject gou = null!;

    public void ShowSuit(int suit) => SetValue(SuitIcon + suit);

    /// <param name="name">The sprite that says it.</param>
    public void SetValue(string name)
    {
        var choosing = name is ChoosesTiles or ChoosesSuit;
        var done = name is HasTiles or HasSuit;
        Bg.Object.SetActive(choosing || done);
        Show(unready, choosing);
        Show(ready, done);
        gou.SetActive(done);
        Show(quemen, name.StartsWith(SuitIcon, StringComparison.Ordinal));

        void Show(Image image, bool shown)
        {
            image.Object.SetActive(shown);
            if (shown)
                image.Sprite = name;
        }
    }
}
