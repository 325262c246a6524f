using System.Numerics;
using System.Runtime.InteropServices;
using Lumora.Desktop.Render.Arms;
using Lumora.Engine.World;

namespace Lumora.Desktop.Render;

/// <summary>
/// Shadows without a shadow map. What lies still is drawn once from straight above as a picture of heights, and a
/// light map is baked from it, so every material pays one look-up. What moves is drawn along the lamp's rays onto
/// the cloth, each frame it moves.
/// </summary>
sealed unsafe class TableShadows : IDisposable
{
    const float Reach = 1.4f; // half the width of the maps, as in common.glsl

    static readonly Matrix4x4 FromAbove = new(1 / Reach, 0, 0, 0, 0, 0, -1, 0, 0, 1 / Reach, 0, 0, 0, 0, 0, 1);

    /// <summary>Along the key light onto the cloth.</summary>
    static readonly Matrix4x4 FromLamp = new(
        1 / Reach,
        0,
        0,
        0,
        .3865f / .8590f / Reach,
        -.3359f / .8590f / Reach,
        -.5f,
        0,
        0,
        1 / Reach,
        0,
        0,
        0,
        0,
        0,
        1
    );

    readonly Target _heights = new(1024),
        _across = new(512),
        _soft = new(512),
        _light = new(768);
    readonly Target _cast = new(256),
        _castAcross = new(256),
        _castSoft = new(256);
    readonly ShaderProgram _height = new("tile.vs", "height.fs"),
        _blur = new("screen.vs", "blur.fs"),
        _bake = new("screen.vs", "light.fs");
    readonly ScreenPass _screen;
    readonly List<TileInstance> _baked = [];
    bool _everBaked,
        _castEmpty;
    int _sinceBake;

    /// <summary>
    /// While many tiles come to rest one after the other a bake for each would cost more than it shows; then the
    /// shadows lag a few frames.
    /// </summary>
    const int FramesBetween = 3;

    /// <summary>So many tiles that go at once would leave dark fields behind; for them there is no lag.</summary>
    const int Group = 6;

    /// <summary>True while a bake is put off.</summary>
    public bool Behind { get; private set; }

    /// <summary>The last update threw the shadows of resting tiles anew.</summary>
    public bool Baked { get; private set; }

    public TableShadows(ScreenPass screen) => _screen = screen;

    public Texture Light => _light.Picture;
    public Texture Moving => _castSoft.Picture;
    public int Draws { get; private set; }

    /// <summary>Brings both maps up to date; costs nothing while the resting tiles are the same.</summary>
    public void Update(List<TileInstance> resting, List<TileInstance> moving, List<ArmInstance> arms, Mesh tile, ArmRenderer armRenderer)
    {
        Draws = 0;
        _sinceBake++;
        bool stale = !_everBaked || !Same(resting, _baked);
        Behind = stale && _everBaked && _sinceBake < FramesBetween && resting.Count > _baked.Count - Group;
        Baked = stale && !Behind;
        if (Baked)
            Bake(resting, tile);
        bool nothing = moving.Count == 0 && arms.Count == 0;
        if (nothing && _castEmpty)
            return;
        _castEmpty = nothing;
        Cast(moving, arms, tile, armRenderer);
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

    void Bake(List<TileInstance> resting, Mesh tile)
    {
        _everBaked = true;
        _sinceBake = 0;
        _baked.Clear();
        _baked.AddRange(resting);
        DrawFlat(resting, tile, _heights, FromAbove);
        Blur(_heights, _across, _soft);
        _bake.Use();
        _soft.Picture.Bind(2);
        _light.Begin(1, 1, 1);
        _screen.Draw();
        Draws++;
    }

    void Cast(List<TileInstance> moving, List<ArmInstance> arms, Mesh tile, ArmRenderer armRenderer)
    {
        DrawFlat(moving, tile, _cast, FromLamp);
        foreach (ref readonly ArmInstance arm in CollectionsMarshal.AsSpan(arms))
            armRenderer.DrawShade(arm, FromLamp);
        Blur(_cast, _castAcross, _castSoft);
    }

    // "The greatest value wins" replaces a depth buffer: it keeps the top of each pile.
    void DrawFlat(List<TileInstance> tiles, Mesh tile, Target target, in Matrix4x4 view)
    {
        target.Begin();
        Gl.Disable(Gl.DepthTest);
        Gl.Disable(Gl.CullFaceMode);
        if (tiles.Count == 0)
            return;
        _height.Use();
        _height.Set("view", view);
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
        _blur.Use();
        _blur.Set("pace", new Vector2(1f / to.Picture.Width, 0));
        from.Picture.Bind(0);
        across.Begin();
        _screen.Draw();
        _blur.Set("pace", new Vector2(0, 1f / to.Picture.Width));
        across.Picture.Bind(0);
        to.Begin();
        _screen.Draw();
        Draws += 2;
    }

    public void Dispose()
    {
        foreach (
            IDisposable part in new IDisposable[] { _heights, _across, _soft, _light, _cast, _castAcross, _castSoft, _height, _blur, _bake }
        )
            part.Dispose();
    }
}
