using Engine;
using Raylib_cs;

namespace Renderer;

/// <summary>A picture that the graphics card draws into; 0 names the window itself.</summary>
sealed unsafe class Surface : IDisposable
{
    public uint Frame { get; }
    public uint Texture { get; }
    /// <summary>How far everything in it is; 0 for one without depth.</summary>
    public uint Distances { get; }
    public int Width { get; }
    public int Height { get; }
    public long LastUse { get; set; }

    Surface(int width, int height, bool withDepth)
    {
        (Width, Height) = (width, height);
        Texture = Rlgl.LoadTexture(null, width, height, PixelFormat.UncompressedR8G8B8A8, 1);
        Textures.Smooth(Texture);
        Frame = Rlgl.LoadFramebuffer();
        Rlgl.EnableFramebuffer(Frame);
        Rlgl.FramebufferAttach(Frame, Texture, FramebufferAttachType.ColorChannel0, FramebufferAttachTextureType.Texture2D, 0);
        if (!withDepth) return;
        Distances = Rlgl.LoadTextureDepth(width, height, false);
        Rlgl.FramebufferAttach(Frame, Distances, FramebufferAttachType.Depth, FramebufferAttachTextureType.Texture2D, 0);
    }

    Surface(int width, int height) => (Width, Height) = (width, height);

    public static Surface Window(int width, int height) => new(width, height);

    /// <summary>Null, with one line in the log, when the machine has no such thing.</summary>
    public static Surface? Make(int width, int height, bool withDepth)
    {
        var surface = new Surface(Math.Max(width, 1), Math.Max(height, 1), withDepth);
        if (Rlgl.FramebufferComplete(surface.Frame)) return surface;
        surface.Dispose();
        Log.ErrorOnce("The graphics driver cannot draw into pictures; shadows, bloom and smooth edges stay off");
        return null;
    }

    /// <summary>Makes it the place where everything is drawn.</summary>
    public void Use()
    {
        Rlgl.EnableFramebuffer(Frame);
        Rlgl.Viewport(0, 0, Width, Height);
    }

    public void Dispose()
    {
        if (Frame == 0) return;
        // With its distances.
        Rlgl.UnloadFramebuffer(Frame);
        Rlgl.UnloadTexture(Texture);
    }
}
