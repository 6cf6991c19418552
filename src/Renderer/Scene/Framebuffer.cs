using SkiaSharp;

namespace Renderer;

/// <summary>A texture that the graphics card can draw into, or the window itself, whose framebuffer number is 0.</summary>
sealed class Framebuffer : IDisposable
{
    readonly uint depth;

    public uint Frame { get; }
    public uint Texture { get; }
    public int Width { get; }
    public int Height { get; }
    public long LastUse { get; set; }
    SKRectI Bounds => SKRectI.Create(Width, Height);

    Framebuffer(int width, int height, bool withDepth)
    {
        (Width, Height) = (width, height);
        Texture = Gl.LoadTexture(width, height);
        if (withDepth) depth = Gl.LoadDepthTexture(width, height);
        Frame = Gl.MakeFramebuffer(Texture, depth);
    }

    Framebuffer(int width, int height) => (Width, Height) = (width, height);

    public static Framebuffer Window(int width, int height) => new(width, height);

    /// <summary>Creates a framebuffer. Returns null, and logs an error once, if the driver does not support it.</summary>
    public static Framebuffer? Make(int width, int height, bool withDepth)
    {
        var surface = new Framebuffer(Math.Max(width, 1), Math.Max(height, 1), withDepth);
        if (Gl.IsComplete(surface.Frame)) return surface;
        surface.Dispose();
        Log.ErrorOnce("The graphics driver cannot draw into framebuffers; shadows, bloom and anti-aliasing are disabled");
        return null;
    }

    public void Use()
    {
        Gl.BindFramebuffer(Frame);
        Gl.SetViewport(Width, Height);
    }

    /// <summary>Copies the content to a framebuffer of the same size. This is faster than drawing a texture.</summary>
    public void CopyTo(Framebuffer to, bool withDepth = false) => Gl.CopyFramebuffer(Frame, Bounds, to.Frame, Bounds, withDepth);

    public void Dispose()
    {
        if (Frame == 0) return;
        Gl.DeleteFramebuffer(Frame);
        Gl.DeleteTexture(Texture);
        if (depth != 0) Gl.DeleteTexture(depth);
    }
}
