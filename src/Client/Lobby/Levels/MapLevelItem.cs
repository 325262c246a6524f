namespace Lumora.Client.Lobby;

/// <summary>A level's button on the map: passed, reached or locked.</summary>
public sealed class MapLevelItem : Component
{
    /// <summary>Of a level that was passed, of the furthest one, and of those behind it.</summary>
    static readonly (string Sprite, Colour Label)[] looks =
    [
        ("level-passed", Palette.Get("#32755D")),
        ("level-reached", Palette.Get("#8A5413")),
        ("level-locked", Palette.Get("#535D8B")),
    ];

    public Text levelLabel = null!;
    public Button button = null!;
    public Image bg = null!;

    public int level { get; private set; }

    public void SetLevel(int level)
    {
        if (level != this.level)
            (this.level, levelLabel.Value) = (level, level.ToString());
        var furthest = App.LevelManager.GetFarestLevel();
        (bg.Sprite, levelLabel.Colour) = looks[Math.Sign(level - furthest) + 1];
        button.Interactable = level <= furthest;
    }

    void OnClick() => App.LevelManager.OpenLevel(level);
}
