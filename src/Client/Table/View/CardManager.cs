using System.Numerics;
using Lumora.Engine.World;

namespace Lumora.Client.Table;

/// <summary>
/// Object pools for the 3D tiles and their attachments, so that a round creates no new ones. Returned objects are deactivated and
/// parented under this object. Shadows need no pool: the renderer computes them.
/// </summary>
public sealed class CardManager : MonoSingleton<CardManager>
{
    const float Scale = 1.3f;
    static readonly Vector3 size = new(0.069f, 0.0916f, 0.0428f);

    readonly ObjectPool<BaseCard3D> cardPool;
    readonly ObjectPool<GhostTag> ghostFlagPool;
    readonly ObjectPool<TingArrow> tingArrowPool;
    readonly ObjectPool<TingFan> tingFanPool;
    readonly ObjectPool<TileLight> lightPool;

    public CardManager()
    {
        cardPool = Pool<BaseCard3D>("Card3D(Clone)");
        ghostFlagPool = Pool<GhostTag>(nameof(GhostTag));
        tingArrowPool = Pool<TingArrow>(nameof(TingArrow));
        tingFanPool = Pool<TingFan>(nameof(TingFan));
        lightPool = Pool<TileLight>(nameof(TileLight));
    }

    /// <summary>Tiles made since the last change of scene.</summary>
    public int Made { get; private set; }

    // ---- sizes ----

    /// <summary>Of a tile in the local hand on the flat table, in design units.</summary>
    public static Vector2 GetTileSize() => new(GetTileWidth(), GetTileHeight());

    public static float GetTileWidth() => 90;

    public static float GetTileHeight() => 142;

    /// <summary>How much larger than its model a tile lies on the table.</summary>
    public static float GetCardScale() => Scale;

    /// <summary>Width, height of the face, thickness.</summary>
    public static Vector3 GetCardSize(bool withScale) => withScale ? size * Scale : size;

    // ---- tiles ----

    /// <summary>Takes a tile from the pool; the caller sets its parent and position.</summary>
    public BaseCard3D BuildCard3d(bool withScale)
    {
        var card = Take(cardPool);
        if (withScale)
            card.Transform.LocalScale = new(Scale);
        return card;
    }

    public void RecycleCard3D(BaseCard3D? card)
    {
        if (!card.IsAlive() || card!.Parked)
            return;
        card.Clear();
        card.Held = false;
        card.Away = 0;
        card.Parked = true;
        Park(card, cardPool);
    }

    /// <summary>A material of the current tile skin; null when the skin has none at that path.</summary>
    public static SkinLibrary.TileMaterial? LoadMat(string path) =>
        SkinLibrary.Load<SkinLibrary.TileMaterial>(App.AdornManager.GetMahjongCardMaterialABName(), path);

    public static SkinLibrary.TileMaterial? GetCardMat() =>
        LoadMat(App.AdornManager.GetMahjongMaterialPath(MahjongCardMaterialType.Default));

    /// <summary>Tints a tile as selected, greyed or plain; an unknown type changes nothing.</summary>
    public static void SetCardMaterial(TileModel material, MahjongCardMaterialType materialType)
    {
        if (LoadMat(App.AdornManager.GetMahjongMaterialPath(materialType)) is { } found)
            material.Tint = found.Tint;
    }

    // ---- attachments ----

    public GhostTag BuildGhostFlag() => Take(ghostFlagPool);

    public void RecycleGhostFlag(GhostTag? tag) => Park(tag, ghostFlagPool);

    public TingArrow BuildTingArrow() => Take(tingArrowPool);

    public void RecycleTingArrow(TingArrow? arrow) => Park(arrow, tingArrowPool);

    public TingFan BuildTingFan() => Take(tingFanPool);

    public void RecycleTingFan(TingFan? label) => Park(label, tingFanPool);

    public TileLight BuildLight() => Take(lightPool);

    public void RecycleLight(TileLight? light) => Park(light, lightPool);

    // ---- all pools ----

    /// <summary>Empties the pools, at a scene change.</summary>
    public void ClearPool()
    {
        cardPool.ClearPool();
        ghostFlagPool.ClearPool();
        tingArrowPool.ClearPool();
        tingFanPool.ClearPool();
        lightPool.ClearPool();
        Made = 0;
    }

    /// <summary>Also hides a tile that was taken and never placed.</summary>
    public void HideCards()
    {
        for (var i = 0; i < Transform.ChildCount; i++)
            Transform.Child(i).Object.SetActive(false);
    }

    /// <summary>Prepares the tiles of the player's skin. They are generated rather than loaded, so this completes at once.</summary>
    public void LoadCardPrefab(Action loaded) => loaded();

    ObjectPool<T> Pool<T>(string name)
        where T : Component, new() => new(0, null, () => Make<T>(name), static made => made.Object.DestroyNow());

    T Make<T>(string name)
        where T : Component, new()
    {
        if (typeof(T) == typeof(BaseCard3D))
            Made++;
        return new SceneObject(name, Transform).AddComponent<T>();
    }

    static T Take<T>(ObjectPool<T> pool)
        where T : Component
    {
        var taken = pool.Pop();
        if (taken is BaseCard3D card)
            card.Parked = false;
        taken.Object.SetActive(true);
        return taken;
    }

    void Park<T>(T? given, ObjectPool<T> pool)
        where T : Component
    {
        if (!given.IsAlive())
            return;
        var place = given!.Transform;
        given.Object.EndTweens();
        given.Object.SetActive(false);
        place.SetParent(Transform);
        (place.LocalPosition, place.LocalRotation, place.LocalScale) = (Vector3.Zero, Vector3.Zero, Vector3.One);
        App.DisplayUtils.SetLayerRecusively(given.Object, 0);
        pool.Push(given);
    }
}
