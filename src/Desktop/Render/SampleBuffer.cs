using SkiaSharp;

namespace Lumora.Desktop.Render;

/// <summary>
/// The colour and depth buffer, with four samples a pixel where the driver has as many, into which every 3D picture is drawn before it
/// is resolved into its own target. (The window's own samples do nothing under software OpenGL.) A software driver keeps it in main
/// memory, 32 bytes a pixel, so there it holds only a strip of the picture at a time.
/// </summary>
sealed unsafe class SampleBuffer : IDisposable
{
    const int Samples = 4,
        SoftwareStrips = 4,
        LowestStrip = 3 * ChangedPart.Block;

    uint frame,
        colour,
        depth;
    int width;

    /// <summary>Height of a strip, in pixels.</summary>
    public int Rows { get; private set; }

    /// <summary>
    /// The picture's row at which the strip around that row begins. Strips always lie in the same places: drawn at another offset,
    /// a pixel would be rounded differently, and a partial redraw would show.
    /// </summary>
    public int TopOf(int row) => row - row % Rows;

    /// <summary>Grows the buffer, if needed, for a picture of that size.</summary>
    public void Reserve(int width, int height)
    {
        int blocks = (int)MathF.Ceiling((float)height / ChangedPart.Block / SoftwareStrips),
            rows = Gl.IsSoftware ? Math.Max(blocks * ChangedPart.Block, LowestStrip) : height;
        if (width <= this.width && rows <= Rows)
            return;
        (width, rows) = (Math.Max(width, this.width), Math.Max(rows, Rows));
        Dispose();
        uint frame;
        Gl.GenFramebuffers(1, &frame);
        this.frame = frame;
        this.width = width;
        Rows = rows;
        colour = Store(Gl.ColorAttachment, Gl.Rgba8);
        depth = Store(Gl.DepthStencilAttachment, Gl.Depth24Stencil8);
        if (Gl.CheckFramebufferStatus(Gl.Framebuffer) != Gl.FramebufferComplete)
            throw new PlatformNotSupportedException($"The graphics driver cannot draw a picture of {width} x {rows}.");
    }

    uint Store(uint place, uint format)
    {
        uint store;
        Gl.GenRenderbuffers(1, &store);
        Gl.BindRenderbuffer(Gl.Renderbuffer, store);
        int most;
        Gl.GetIntegerv(Gl.MaxSamples, &most);
        Gl.RenderbufferStorageMultisample(Gl.Renderbuffer, Math.Min(Samples, most), format, width, Rows);
        Gl.BindFramebuffer(Gl.Framebuffer, frame);
        Gl.FramebufferRenderbuffer(Gl.Framebuffer, place, Gl.Renderbuffer, store);
        return store;
    }

    /// <summary>Makes the buffer the render target for a part of the picture that lies within one strip.</summary>
    public void Begin(SKRectI part, SKSizeI picture)
    {
        AwaitDriver();
        Gl.BindFramebuffer(Gl.Framebuffer, frame);
        int top = TopOf(part.Top);
        Gl.Viewport(0, -top, picture.Width, picture.Height);
        Gl.Scissor(part.Left, part.Top - top, part.Width, part.Height);
        Gl.Enable(Gl.ScissorTest);
    }

    /// <summary>Averages the samples into the part's place in the picture.</summary>
    public void Resolve(SKRectI part, Target picture)
    {
        AwaitDriver();
        Gl.BindFramebuffer(Gl.ReadFramebuffer, frame);
        Gl.BindFramebuffer(Gl.DrawFramebuffer, picture.Frame);
        Gl.Disable(Gl.ScissorTest);
        int top = part.Top % Rows,
            bottom = top + part.Height;
        Gl.BlitFramebuffer(part.Left, top, part.Right, bottom, part.Left, part.Top, part.Right, part.Bottom, Gl.ColorBit, Gl.Nearest);
        Gl.BindFramebuffer(Gl.Framebuffer, 0);
    }

    /// <summary>Frees the memory until the next <see cref="Reserve"/>. It clears the window, so call it before a frame is drawn.</summary>
    public void Release()
    {
        Dispose();
        // A software driver holds on to the last target until something is drawn to another one, and mere copying does not count.
        Gl.BindFramebuffer(Gl.Framebuffer, 0);
        Gl.Clear(Gl.ColorBit);
        AwaitDriver();
    }

    /// <summary>
    /// A software driver that is still busy opens another queue, which then holds on to this buffer's memory long after it was freed.
    /// </summary>
    static void AwaitDriver()
    {
        if (Gl.IsSoftware)
            Gl.Finish();
    }

    public void Dispose()
    {
        uint frame = this.frame,
            colour = this.colour,
            depth = this.depth;
        if (frame == 0)
            return;
        Gl.DeleteFramebuffers(1, &frame);
        Gl.DeleteRenderbuffers(1, &colour);
        Gl.DeleteRenderbuffers(1, &depth);
        this.frame = 0;
        this.colour = 0;
        this.depth = 0;
        width = 0;
        Rows = 0;
    }
}
