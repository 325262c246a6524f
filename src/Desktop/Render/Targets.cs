using SkiaSharp;

namespace Lumora.Desktop.Render;

/// <summary>A texture that can be drawn into: height maps, light maps and shadows.</summary>
sealed unsafe class Target : IDisposable
{
    public uint Frame { get; private set; }
    public Texture Picture { get; }

    public Target(int size)
        : this(size, size) { }

    public Target(int width, int height, uint order = Gl.Rgba)
    {
        Picture = new Texture(width, height, order);
        uint frame;
        Gl.GenFramebuffers(1, &frame);
        Frame = frame;
        Gl.BindFramebuffer(Gl.Framebuffer, frame);
        Gl.FramebufferTexture2D(Gl.Framebuffer, Gl.ColorAttachment, Gl.Texture2D, Picture.Id, 0);
    }

    /// <summary>Makes this the render target, without a depth buffer.</summary>
    public void Begin(float red = 0, float green = 0, float blue = 0, float alpha = 1)
    {
        Gl.BindFramebuffer(Gl.Framebuffer, Frame);
        Gl.Viewport(0, 0, Picture.Width, Picture.Height);
        Gl.ClearColor(red, green, blue, alpha);
        Gl.Clear(Gl.ColorBit);
    }

    public void CopyToWindow(bool upsideDown = false)
    {
        int width = Picture.Width,
            height = Picture.Height;
        Gl.BindFramebuffer(Gl.ReadFramebuffer, Frame);
        Gl.BindFramebuffer(Gl.DrawFramebuffer, 0);
        Gl.Disable(Gl.ScissorTest);
        Gl.BlitFramebuffer(0, 0, width, height, 0, upsideDown ? height : 0, width, upsideDown ? 0 : height, Gl.ColorBit, Gl.Nearest);
        Gl.BindFramebuffer(Gl.Framebuffer, 0);
    }

    public void Dispose()
    {
        uint frame = Frame;
        if (frame != 0)
            Gl.DeleteFramebuffers(1, &frame);
        Frame = 0;
        Picture.Dispose();
    }
}

/// <summary>
/// The picture of the 3D world with four samples a pixel. It stays after it was copied to the window, so a frame
/// in which nothing moved only copies again. (The window's own samples do nothing under software OpenGL.)
/// </summary>
sealed unsafe class SampledPicture : IDisposable
{
    const int Samples = 4;
    uint frame,
        colour,
        depth;
    public int Width { get; private set; }
    public int Height { get; private set; }

    /// <summary>True when the size changed and the old picture is gone.</summary>
    public bool Resize(int width, int height)
    {
        if (IsReady(width, height))
            return false;
        while (!Prepare(width, height)) { }
        return true;
    }

    public bool IsReady(int width, int height) => depth != 0 && width == Width && height == Height;

    /// <summary>Allocates part of the memory for a picture of that size, since all at once is slow. True when all is allocated.</summary>
    public bool Prepare(int width, int height)
    {
        if (width != Width || height != Height)
        {
            Dispose();
            (Width, Height) = (width, height);
            uint frame;
            Gl.GenFramebuffers(1, &frame);
            this.frame = frame;
            colour = Store(Gl.ColorAttachment, Gl.Rgba8);
            return false;
        }
        if (depth != 0)
            return true;
        depth = Store(Gl.DepthStencilAttachment, Gl.Depth24Stencil8);
        if (Gl.CheckFramebufferStatus(Gl.Framebuffer) != Gl.FramebufferComplete)
            throw new PlatformNotSupportedException(
                $"The graphics driver cannot draw a picture of {width} x {height} with {Samples} samples."
            );
        return true;
    }

    uint Store(uint place, uint format)
    {
        uint store;
        Gl.GenRenderbuffers(1, &store);
        Gl.BindRenderbuffer(Gl.Renderbuffer, store);
        Gl.RenderbufferStorageMultisample(Gl.Renderbuffer, Samples, format, Width, Height);
        Gl.BindFramebuffer(Gl.Framebuffer, frame);
        Gl.FramebufferRenderbuffer(Gl.Framebuffer, place, Gl.Renderbuffer, store);
        return store;
    }

    /// <summary>Frees the memory until the next <see cref="Resize"/>. It clears the window, so call it before a frame is drawn.</summary>
    public void Release()
    {
        Dispose();
        // A software driver holds on to the last target until something is drawn to another one, and mere copying does not count.
        Gl.BindFramebuffer(Gl.Framebuffer, 0);
        Gl.Clear(Gl.ColorBit);
        AwaitDriver();
    }

    /// <summary>
    /// A software driver that is still busy opens another queue, which then holds on to this picture's memory long after it was freed.
    /// </summary>
    static void AwaitDriver()
    {
        if (Gl.IsSoftware)
            Gl.Finish();
    }

    public void Begin()
    {
        AwaitDriver();
        Gl.BindFramebuffer(Gl.Framebuffer, frame);
        Gl.Viewport(0, 0, Width, Height);
    }

    public void CopyToWindow() => CopyTo(0, new(0, 0, Width, Height));

    public void CopyTo(Target target) => CopyTo(target, new(0, 0, Width, Height));

    /// <param name="part">Counted from the upper left corner.</param>
    public void CopyTo(Target target, SKRectI part) => CopyTo(target.Frame, part);

    void CopyTo(uint frame, SKRectI part)
    {
        int low = Height - part.Bottom,
            high = Height - part.Top;
        AwaitDriver();
        Gl.BindFramebuffer(Gl.ReadFramebuffer, this.frame);
        Gl.BindFramebuffer(Gl.DrawFramebuffer, frame);
        Gl.Disable(Gl.ScissorTest);
        Gl.BlitFramebuffer(part.Left, low, part.Right, high, part.Left, low, part.Right, high, Gl.ColorBit, Gl.Nearest);
        Gl.BindFramebuffer(Gl.Framebuffer, 0);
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
        (this.frame, this.colour, this.depth, Width, Height) = (0, 0, 0, 0, 0);
    }
}
