using SkiaSharp;

namespace Renderer;

/// <summary>The textures of the engine's pictures and render targets. The rows of all these textures are stored from top to bottom.</summary>
public static unsafe class Textures
{
    /// <summary>A texture, which several pictures with the same name and size can share.</summary>
    sealed class LoadedTexture
    {
        public readonly List<WeakReference<Picture>> Pictures = [];
        public uint Id;
        public int Version;
        public long LastUse;
        /// <summary>If true, the pixels would have to be painted again after the texture is freed, which is slow.</summary>
        public bool IsOnlyCopy;
        /// <summary>Whether the picture should be painted again. The texture is shown until then.</summary>
        public bool IsOutdated;

        public bool IsInUse => Pictures.Exists(static p => p.TryGetTarget(out _));
    }

    const int MaxUnused = 6;

    static readonly List<LoadedTexture> loaded = [];
    static readonly List<(Framebuffer Surface, WeakReference<RenderTarget> Target)> surfaces = [];
    static long frame;
    static uint? white, clear;

    /// <summary>Paints pictures that have a name but no pixels.</summary>
    internal static Action<Picture>? Painter { get; set; }

    public static uint White => white ??= LoadPixel(uint.MaxValue);

    /// <summary>
    /// Returns the texture of a <see cref="Picture"/> or <see cref="RenderTarget"/>. Returns a white texture if there is none, and a transparent one
    /// until the picture has been painted.
    /// </summary>
    public static uint Of(object? texture) => texture switch
    {
        Picture picture => Upload(picture),
        RenderTarget { Handle: Framebuffer surface } => surface.Texture,
        _ => White,
    };

    static uint Upload(Picture picture)
    {
        var known = picture.Handle as LoadedTexture;
        if (known is not null) known.LastUse = frame;
        if (known?.Version == picture.Version && !known.IsOutdated) return known.Id;
        if (picture.Pixels is null)
        {
            Painter?.Invoke(picture);
            return picture.Handle is LoadedTexture painted ? painted.Id : Painter is null ? White : clear ??= LoadPixel(0);
        }
        if (picture.Pixels.Length < picture.Width * picture.Height * 4)
        {
            Log.ErrorOnce($"The picture \"{picture.Name}\" has fewer pixels than {picture.Width}x{picture.Height}");
            return White;
        }
        return Load(picture, picture.Width, picture.Height, picture.Pixels).Id;
    }

    /// <summary>
    /// Uploads painted pixels to the graphics card. The texture is the only copy of these pixels, and is not freed while the picture is in use.
    /// </summary>
    /// <returns>A handle for <see cref="Share"/>.</returns>
    internal static object UploadPainted(Picture picture, SKSizeI size, ReadOnlySpan<byte> painted)
    {
        picture.Version++;
        var made = Load(picture, size.Width, size.Height, painted);
        made.IsOnlyCopy = true;
        return made;
    }

    /// <summary>Lets another picture use the same texture. Returns false if the texture is gone.</summary>
    internal static bool Share(object taken, Picture other)
    {
        if (taken is not LoadedTexture { Id: > 0 } shown) return false;
        shown.Pictures.RemoveAll(static p => !p.TryGetTarget(out _));
        shown.Pictures.Add(new(other));
        other.Handle = shown;
        other.Version = shown.Version;
        (shown.LastUse, shown.IsOutdated) = (frame, false);
        return true;
    }

    /// <summary>Has all painted pictures painted again, each when it is next shown.</summary>
    internal static void Repaint()
    {
        foreach (var painted in loaded) painted.IsOutdated = painted.IsOnlyCopy;
    }

    internal static bool IsFreed(object taken) => taken is LoadedTexture { Id: 0 };

    static LoadedTexture Load(Picture picture, int width, int height, ReadOnlySpan<byte> pixels)
    {
        if (picture.Handle is not LoadedTexture shown)
        {
            picture.Handle = shown = new LoadedTexture { Pictures = { new(picture) } };
            loaded.Add(shown);
        }
        if (shown.Id > 0) Gl.DeleteTexture(shown.Id);
        fixed (byte* from = pixels) shown.Id = Gl.LoadTexture(width, height, from);
        shown.Version = picture.Version;
        shown.LastUse = frame;
        shown.IsOutdated = false;
        return shown;
    }

    static uint LoadPixel(uint color) => Gl.LoadTexture(1, 1, &color);

    internal static Framebuffer? SurfaceOf(RenderTarget target)
    {
        if (target.Handle is Framebuffer known) return known;
        if (Framebuffer.Make(target.Width, target.Height, withDepth: false) is not { } made) return null;
        target.Handle = made;
        surfaces.Add((made, new WeakReference<RenderTarget>(target)));
        return made;
    }

    internal static void Drop(RenderTarget target) => surfaces.RemoveAll(s => s.Surface == target.Handle && Free(s.Surface, s.Target, evenIfHeld: true));

    internal static void BeginFrame() => frame++;

    /// <summary>
    /// Frees textures that have not been shown for this number of frames, and framebuffers whose target no longer exists. Keeps a texture if it is
    /// the only copy of a picture that is still in use. If the number is 0, frees everything.
    /// </summary>
    internal static void Sweep(int frames)
    {
        loaded.RemoveAll(l => l.LastUse <= frame - frames && (frames == 0 || !l.IsOnlyCopy || !l.IsInUse) && Free(l));
        if (frames == 0) white = clear = null;
        surfaces.RemoveAll(s => Free(s.Surface, s.Target, evenIfHeld: frames == 0));
    }

    /// <summary>
    /// Frees the textures of pictures that are no longer in use. Keeps the most recent ones, since the game may soon show the same images again.
    /// </summary>
    internal static void SweepUnused()
    {
        var unused = 0;
        foreach (var old in loaded) unused += old.IsInUse ? 0 : 1;
        if (unused <= MaxUnused) return;
        foreach (var old in loaded.Where(static l => !l.IsInUse).OrderByDescending(static l => l.LastUse).Skip(MaxUnused)) Free(old);
        loaded.RemoveAll(static l => l.Id == 0);
    }

    static bool Free(LoadedTexture old)
    {
        Gl.DeleteTexture(old.Id);
        old.Id = 0;
        foreach (var shown in old.Pictures)
        {
            if (shown.TryGetTarget(out var picture) && picture.Handle == old) picture.Handle = null;
        }
        return true;
    }

    /// <summary>Frees a target's framebuffer.</summary>
    /// <param name="evenIfHeld">Whether to free the framebuffer even if the target is still referenced. The target then loses its content.</param>
    static bool Free(Framebuffer surface, WeakReference<RenderTarget> target, bool evenIfHeld)
    {
        var isHeld = target.TryGetTarget(out var held);
        if (isHeld && !evenIfHeld) return false;
        surface.Dispose();
        if (isHeld) held!.Handle = null;
        return true;
    }
}
