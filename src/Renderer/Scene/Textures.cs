using Engine;
using Raylib_cs;

namespace Renderer;

/// <summary>The textures behind the engine's pictures. Both kinds start with their top row.</summary>
public static unsafe class Textures
{
    sealed record Loaded(uint Id, int Version);

    /// <summary>A plain white pixel.</summary>
    public static uint White => Rlgl.GetTextureIdDefault();

    /// <summary>The texture of a <see cref="Picture"/> or <see cref="RenderTarget"/>; white when it has nothing to show yet.</summary>
    public static uint Of(object? texture) => texture switch
    {
        Picture picture => Upload(picture),
        RenderTarget { Handle: Surface surface } => surface.Texture,
        _ => White,
    };

    static uint Upload(Picture picture)
    {
        if (picture.Handle is Loaded loaded)
        {
            if (loaded.Version == picture.Version) return loaded.Id;
            Rlgl.UnloadTexture(loaded.Id);
            picture.Handle = null;
        }
        if (picture.Pixels is null) return White;
        if (picture.Pixels.Length < picture.Width * picture.Height * 4)
        {
            Log.ErrorOnce($"The picture \"{picture.Name}\" has fewer pixels than {picture.Width}x{picture.Height}");
            return White;
        }
        fixed (byte* pixels = picture.Pixels)
        {
            var id = Rlgl.LoadTexture(pixels, picture.Width, picture.Height, PixelFormat.UncompressedR8G8B8A8, 1);
            Smooth(id);
            picture.Handle = new Loaded(id, picture.Version);
            return id;
        }
    }

    internal static void Smooth(uint texture)
    {
        const int smaller = 0x2801, larger = 0x2800, linear = 0x2601, wrapX = 0x2802, wrapY = 0x2803, clamp = 0x812F;
        Rlgl.TextureParameters(texture, smaller, linear);
        Rlgl.TextureParameters(texture, larger, linear);
        Rlgl.TextureParameters(texture, wrapX, clamp);
        Rlgl.TextureParameters(texture, wrapY, clamp);
    }
}
