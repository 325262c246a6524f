/*
 * Lays out the map in units of a fixed height of 720 and scales the whole to the screen. OnCreate
 * measures the map, OnStart scrolls to the current level, and UpdateContent fills the stretch
 * between Left and Right with backgrounds and levels. It has to run after a change of scroll
 * position or size, since both edges are computed from these.
 */
using System.Numerics;

namespace Lumora.Client.Lobby;

/// <summary>The map of all levels, scrolling sideways. Only the visible items exist; they are reused while scrolling.</summary>
public sealed class HallMapScrollView : Component
{
    const float MapHeight = 720,
        MarkerAbove = 75;

    /// <summary>The path winds: its levels lie lower and higher by turns.</summary>
    const float LowerLevel = -223,
        HigherLevel = -160;

    /// <summary>From the marker to the effect that lies around its level.</summary>
    static readonly Vector3 toEffect = new(-3, -80, 0);

    /// <summary>The background pictures, repeated in this order.</summary>
    static readonly string[] sprites = ["level-map-1", "level-map-2"];

    public float startX = 200,
        gapX = 271,
        endX = 200;
    public Transform scrollContent = null!,
        bgLayer = null!,
        itemLayer = null!,
        mapItemEffect = null!;
    public CurLevelIcon curLevelIcon = null!;
    public Template itemTemplate = null!,
        bgTemplate = null!;

    readonly List<Image> bgs = [];
    readonly List<MapLevelItem> items = [];
    float[] spriteWidths = [];
    float allSpriteWidth;
    int maxLevel;

    /// <summary>The window's edges, measured from the left edge of the map.</summary>
    float Left => -scrollContent.AnchoredPosition.X;
    float Right => Left + Transform.Width;

    protected override void OnCreate()
    {
        var world = Stage.Single<FlatWorld>();
        // Widths after scaling each picture to the map's height: one of 1000 by 500 becomes 1440
        // wide.
        spriteWidths = [.. sprites.Select(name => world.Art.Get(name).Size).Select(size => size.Width * MapHeight / size.Height)];
        allSpriteWidth = spriteWidths.Sum();
        maxLevel = App.LevelManager.GetMaxLevel();
        scrollContent.Width = gapX * (maxLevel - 1) + startX + endX;
        this.WhenResized(FitScreen);
        // Needs the widths and maxLevel from above, because it draws the content at once.
        FitScreen();
    }

    protected override void OnStart()
    {
        var level = Math.Min(App.LevelManager.GetCurLevel(), App.LevelManager.GetFarestLevel());
        var reach = scrollContent.Width - Transform.Width;
        // Puts the level startX from the left edge: level 5 lies at 1284, the map moves by 1084,
        // and 200 remain. The cap by reach stops the last levels from pulling the map's end into
        // view.
        scrollContent.AnchoredPosition = new(-MathF.Min(gapX * Math.Max(0, level - 1), reach), 0);
        UpdateContent();
    }

    void FitScreen()
    {
        var scale = App.DeviceManager.GetScreenHeight() / MapHeight;
        // The width is in map units: a screen of 1920 by 1080 has scale 1.5 and shows 1280 of
        // them.
        Transform.SizeDelta = new(App.DeviceManager.GetScreenWidth() / scale, MapHeight);
        Transform.LocalScale = new(scale, scale, 1);
        UpdateContent();
    }

    public void UpdateContent()
    {
        UpdateBg();
        UpdateItem();
    }

    public void UpdateBg()
    {
        // Begins at the round of pictures that contains Left. Floor also rounds down below zero,
        // so a map pulled beyond its start still has a background there.
        var (used, from) = (0, allSpriteWidth * MathF.Floor(Left / allSpriteWidth));
        for (var i = 0; from < Right; from += spriteWidths[i], i = (i + 1) % sprites.Length)
        {
            if (from + spriteWidths[i] < Left)
                continue;
            var piece = Pooled(bgs, used++, bgTemplate, bgLayer);
            piece.Sprite = sprites[i];
            piece.Transform.SizeDelta = new(spriteWidths[i] + 2, MapHeight); // neighbours overlap, so no seam shows
            piece.Transform.LocalPosition = new(from + spriteWidths[i] / 2, 0, 0);
        }
    }

    public void UpdateItem()
    {
        // A furthest level of 0 still gets the marker, at level 1.
        var marker = PlaceOf(Math.Max(1, App.LevelManager.GetFarestLevel())) + new Vector3(0, MarkerAbove, 0);
        curLevelIcon.Transform.LocalPosition = marker;
        mapItemEffect.LocalPosition = marker + toEffect;
        curLevelIcon.StartEffect();

        // Creates the first item if there is none yet, as its width is needed to tell which levels
        // are visible.
        var half = Pooled(items, 0, itemTemplate, itemLayer).Transform.Width / 2;
        // The first slot whose right edge reaches Left; slots count from 0, levels from 1. With
        // Left 1000 and half 50, 750 / 271 rounds up to slot 3, which is level 4 at 1013.
        var first = Math.Max(0, (int)MathF.Ceiling((Left - half - startX) / gapX));
        for (var slot = first; slot < maxLevel && startX + gapX * slot - half < Right; slot++)
        {
            var item = Pooled(items, slot - first, itemTemplate, itemLayer);
            item.SetLevel(slot + 1);
            item.Transform.LocalPosition = PlaceOf(slot + 1);
        }
    }

    Vector3 PlaceOf(int level) => new(startX + gapX * (level - 1), level % 2 == 1 ? LowerLevel : HigherLevel, 0);

    static T Pooled<T>(List<T> pool, int index, Template template, Transform layer)
        where T : Component
    {
        // Grows by one at a time, so callers must count their indexes up from 0 without gaps.
        if (index == pool.Count)
            pool.Add(template.Instantiate<T>(layer));
        return pool[index];
    }
}
