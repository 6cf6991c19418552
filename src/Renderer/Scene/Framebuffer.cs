using Engine;

namespace Renderer;

/// <summary>A picture that the graphics card draws into; 0 names the window itself.</summary>
sealed class Framebuffer : IDisposable
{
    readonly uint depth;

    public uint Frame { get; }
    public uint Texture { get; }
    public int Width { get; }
    public int Height { get; }
    public long LastUse { get; set; }

    Framebuffer(int width, int height, bool withDepth)
    {
        (Width, Height) = (width, height);
        Texture = Gl.LoadTexture(width, height);
        if (withDepth) depth = Gl.LoadDepthTexture(width, height);
        Frame = Gl.MakeFramebuffer(Texture, depth);
    }

    Framebuffer(int width, int height) => (Width, Height) = (width, height);

    public static Framebuffer Window(int width, int height) => new(width, height);

    /// <summary>Null, with one line in the log, when the machine has no such thing.</summary>
    public static Framebuffer? Make(int width, int height, bool withDepth)
    {
        var surface = new Framebuffer(Math.Max(width, 1), Math.Max(height, 1), withDepth);
        if (Gl.IsComplete(surface.Frame)) return surface;
        surface.Dispose();
        Log.ErrorOnce("The graphics driver cannot draw into pictures; shadows, bloom and smooth edges stay off");
        return null;
    }

    /// <summary>Makes it the place where everything is drawn.</summary>
    public void Use()
    {
        Gl.BindFramebuffer(Frame);
        Gl.SetViewport(Width, Height);
    }

    /// <summary>Covers another one of the same size as it is, which takes less than drawing it.</summary>
    public void CopyTo(Framebuffer to, bool withDepth = false) => Gl.CopyFramebuffer(Frame, (0, 0), to.Frame, (0, 0), (Width, Height), withDepth);

    public void Dispose()
    {
        if (Frame == 0) return;
        Gl.DeleteFramebuffer(Frame);
        Gl.DeleteTexture(Texture);
        if (depth != 0) Gl.DeleteTexture(depth);
    }
}
