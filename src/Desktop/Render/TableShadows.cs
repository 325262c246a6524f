using System.Numerics;
using System.Runtime.InteropServices;
using Lumora.Desktop.Render.Arms;
using Lumora.Engine.World;

namespace Lumora.Desktop.Render;

/// <summary>
/// Shadows without a shadow map. Resting objects are drawn once from above into a height map, from which a light map is baked, so
/// each material needs one look-up. Moving objects are projected onto the cloth along the light in every frame that they move.
/// </summary>
sealed unsafe class TableShadows(ShadowTools tools) : IDisposable
{
    const float Reach = 1.4f, // half the width of the maps, as in common.glsl
        SamePlace = .01f;

    const int LightSize = 768;

    /// <summary>
    /// Minimum frames between bakes while tiles only come to rest, since many do so in turn. A tile that leaves is baked away at once,
    /// or its shadow would remain as a dark patch.
    /// </summary>
    const int FramesBetween = 3;

    static readonly Matrix4x4 FromAbove = new(1 / Reach, 0, 0, 0, 0, 0, -1, 0, 0, 1 / Reach, 0, 0, 0, 0, 0, 1);

    /// <summary>Towards the key light, as the light map was baked.</summary>
    Vector3 key;

    /// <summary>Along the key light onto the cloth.</summary>
    Matrix4x4 FromLamp => new(1 / Reach, 0, 0, 0, -key.X / key.Y / Reach, -key.Z / key.Y / Reach, -.5f, 0, 0, 1 / Reach, 0, 0, 0, 0, 0, 1);

    /// <summary>A single pixel until a tile casts a shadow, which in many previews none ever does.</summary>
    Target light = new(1);
    readonly Target castSoft = new(256);
    readonly List<TileInstance> baked = [];
    bool everBaked,
        castEmpty;
    int sinceBake;

    /// <summary>True while a bake is put off.</summary>
    public bool Behind { get; private set; }

    /// <summary>The last update rebaked the resting tiles' shadows.</summary>
    public bool Baked { get; private set; }

    public Texture Light => light.Picture;
    public Texture Moving => castSoft.Picture;
    public int Draws { get; private set; }

    /// <summary>Brings both maps up to date; costs nothing while the resting tiles are the same.</summary>
    public void Update(
        List<TileInstance> resting,
        List<TileInstance> moving,
        List<ArmInstance> arms,
        Mesh tile,
        ArmRenderer armRenderer,
        Vector3 toLight
    )
    {
        everBaked &= key == toLight;
        key = toLight;
        Draws = 0;
        sinceBake++;
        bool stale = !everBaked || !Same(resting, baked);
        Behind = stale && everBaked && sinceBake < FramesBetween && !HasLeft(resting);
        Baked = stale && !Behind;
        if (Baked)
            Bake(resting, tile);
        bool nothing = moving.Count == 0 && arms.Count == 0;
        if (nothing && castEmpty)
            return;
        castEmpty = nothing;
        Cast(moving, arms, tile, armRenderer);
    }

    /// <summary>Frees the light map until the next update.</summary>
    public void Release()
    {
        ResizeLight(1);
        everBaked = false;
    }

    void ResizeLight(int size)
    {
        light.Dispose();
        light = new(size);
    }

    // A tint or a gold edge throws no shadow: only places are compared.
    static bool Same(List<TileInstance> a, List<TileInstance> b)
    {
        if (a.Count != b.Count)
            return false;
        for (int i = 0; i < a.Count; i++)
            if (a[i].Place != b[i].Place)
                return false;
        return true;
    }

    // Not by the number of tiles: during the deal as many come to rest in the hands as leave the wall.
    bool HasLeft(List<TileInstance> resting)
    {
        foreach (ref readonly TileInstance shadow in CollectionsMarshal.AsSpan(baked))
            if (!IsTaken(shadow.Place.Translation, resting))
                return true;
        return false;
    }

    static bool IsTaken(Vector3 place, List<TileInstance> resting)
    {
        foreach (ref readonly TileInstance tile in CollectionsMarshal.AsSpan(resting))
            if (Vector3.DistanceSquared(tile.Place.Translation, place) < SamePlace * SamePlace)
                return true;
        return false;
    }

    void Bake(List<TileInstance> resting, Mesh tile)
    {
        everBaked = true;
        sinceBake = 0;
        baked.Clear();
        baked.AddRange(resting);
        if (resting.Count == 0)
        {
            light.Begin(1, 1, 1); // full light everywhere
            return;
        }
        if (light.Picture.Width != LightSize)
            ResizeLight(LightSize);
        DrawFlat(resting, tile, tools.Heights, FromAbove);
        Blur(tools.Heights, tools.Across, tools.Soft);
        tools.Bake.Use();
        tools.Bake.Set("KEY", key);
        tools.Soft.Picture.Bind(2);
        light.Begin(1, 1, 1);
        tools.Screen.Draw();
        Draws++;
    }

    void Cast(List<TileInstance> moving, List<ArmInstance> arms, Mesh tile, ArmRenderer armRenderer)
    {
        DrawFlat(moving, tile, tools.Cast, FromLamp);
        foreach (ref readonly ArmInstance arm in CollectionsMarshal.AsSpan(arms))
            armRenderer.DrawShade(arm, FromLamp);
        Blur(tools.Cast, tools.CastAcross, castSoft);
    }

    // "The greatest value wins" replaces a depth buffer: it keeps the top of each pile.
    void DrawFlat(List<TileInstance> tiles, Mesh tile, Target target, in Matrix4x4 view)
    {
        target.Begin();
        Gl.Disable(Gl.DepthTest);
        Gl.Disable(Gl.CullFaceMode);
        if (tiles.Count == 0)
            return;
        tools.Height.Use();
        tools.Height.Set("view", view);
        Gl.Enable(Gl.Blend);
        Gl.BlendEquation(Gl.Max);
        tile.Draw(CollectionsMarshal.AsSpan(tiles));
        Gl.BlendEquation(Gl.Add);
        Gl.Disable(Gl.Blend);
        Draws++;
    }

    void Blur(Target from, Target across, Target to)
    {
        Gl.Disable(Gl.DepthTest);
        Gl.Disable(Gl.CullFaceMode);
        tools.Blur.Use();
        tools.Blur.Set("pace", new Vector2(1f / to.Picture.Width, 0));
        from.Picture.Bind(0);
        across.Begin();
        tools.Screen.Draw();
        tools.Blur.Set("pace", new Vector2(0, 1f / to.Picture.Width));
        across.Picture.Bind(0);
        to.Begin();
        tools.Screen.Draw();
        Draws += 2;
    }

    public void Dispose()
    {
        light.Dispose();
        castSoft.Dispose();
    }
}
