using SkiaSharp;

namespace Lumora.Desktop.Render;

/// <summary>A texture that can be drawn into: height maps, light maps, shadows and finished pictures.</summary>
sealed unsafe class Target : IDisposable
{
    public uint Frame { get; private set; }
    public Texture Picture { get; }
    public SKSizeI Size => new(Picture.Width, Picture.Height);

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

    /// <summary>For a picture whose top row comes first; the window counts its rows from the bottom.</summary>
    public void CopyToWindow() => CopyToWindow(Picture.Width, Picture.Height);

    /// <summary>Stretches it to that size.</summary>
    public void CopyToWindow(int width, int height)
    {
        Gl.BindFramebuffer(Gl.ReadFramebuffer, Frame);
        Gl.BindFramebuffer(Gl.DrawFramebuffer, 0);
        Gl.Disable(Gl.ScissorTest);
        uint filter = Size == new SKSizeI(width, height) ? Gl.Nearest : Gl.Linear;
        Gl.BlitFramebuffer(0, 0, Picture.Width, Picture.Height, 0, height, width, 0, Gl.ColorBit, filter);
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
