using System.Runtime.InteropServices;
using Engine;
using Raylib_cs;

namespace Renderer;

/// <summary>A picture that the graphics card draws into; 0 names the window itself.</summary>
sealed unsafe class Surface : IDisposable
{
    public uint Frame { get; }
    public uint Texture { get; }
    public int Width { get; }
    public int Height { get; }
    public long LastUse { get; set; }

    Surface(int width, int height, bool withDepth)
    {
        (Width, Height) = (width, height);
        Texture = Rlgl.LoadTexture(null, width, height, PixelFormat.UncompressedR8G8B8A8, 1);
        Textures.Smooth(Texture);
        Frame = FrameOf(Texture);
        if (!withDepth) return;
        Rlgl.FramebufferAttach(Frame, Rlgl.LoadTextureDepth(width, height, false), FramebufferAttachType.Depth, FramebufferAttachTextureType.Texture2D, 0);
    }

    Surface(int width, int height) => (Width, Height) = (width, height);

    /// <summary>What has a texture drawn into or copied from.</summary>
    public static uint FrameOf(uint texture)
    {
        var frame = Rlgl.LoadFramebuffer();
        Rlgl.EnableFramebuffer(frame);
        Rlgl.FramebufferAttach(frame, texture, FramebufferAttachType.ColorChannel0, FramebufferAttachTextureType.Texture2D, 0);
        return frame;
    }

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

    /// <summary>Covers another one of the same size as it is, which takes less than drawing it.</summary>
    public void CopyTo(Surface to, bool withDepth = false) => Copy(Frame, (0, 0), to.Frame, (0, 0), (Width, Height), withDepth);

    /// <summary>Copies a part of one frame to another, pixel by pixel.</summary>
    public static void Copy(uint from, (int X, int Y) start, uint to, (int X, int Y) place, (int Width, int Height) size, bool withDepth = false)
    {
        const uint reading = 0x8CA8, drawing = 0x8CA9;
        const int distances = 0x100, colors = 0x4000;
        Rlgl.BindFramebuffer(reading, from);
        Rlgl.BindFramebuffer(drawing, to);
        Copy(start.X, start.Y, start.X + size.Width, start.Y + size.Height, place.X, place.Y, place.X + size.Width, place.Y + size.Height,
            withDepth ? colors | distances : colors);
    }

    /// <summary>The package's own form of it takes no arguments.</summary>
    [DllImport(Raylib.NativeLibName, EntryPoint = "rlBlitFramebuffer", CallingConvention = CallingConvention.Cdecl)]
    static extern void Copy(int left, int bottom, int right, int top, int toLeft, int toBottom, int toRight, int toTop, int parts);

    public void Dispose()
    {
        if (Frame == 0) return;
        // With its distances.
        Rlgl.UnloadFramebuffer(Frame);
        Rlgl.UnloadTexture(Texture);
    }
}
