using Raylib_cs;

namespace Renderer;

/// <summary>The atlas on the graphics card: after each round of painting, what is new is sent.</summary>
sealed unsafe class AtlasTextures(Atlas atlas) : IDisposable
{
    const PixelFormat Format = PixelFormat.UncompressedR8G8B8A8;

    readonly List<(Atlas.Page Page, uint Texture)> textures = [];

    public void Refresh()
    {
        for (var i = 0; i < atlas.Pages.Count; i++)
        {
            var page = atlas.Pages[i];
            if (i < textures.Count && textures[i].Page != page) Unload(i);
            if (i == textures.Count) textures.Add((page, Load()));
            while (page.Fresh.TryDequeue(out var fresh))
            {
                var (left, top, picture) = fresh;
                Rlgl.UpdateTexture(textures[i].Texture, left, top, picture.Width, picture.Height, Format, (void*)picture.GetPixels());
                picture.Dispose();
            }
        }
    }

    static uint Load()
    {
        var texture = Rlgl.LoadTexture(null, Atlas.PageSize, Atlas.PageSize, Format, 1);
        Textures.Smooth(texture);
        return texture;
    }

    public void Bind()
    {
        for (var i = 0; i < Math.Min(textures.Count, UiProgram.Pages); i++) Bind(i, textures[i].Texture);
    }

    public static void Bind(int slot, uint texture)
    {
        Rlgl.ActiveTextureSlot(slot);
        Rlgl.EnableTexture(texture);
    }

    public static void Release()
    {
        for (var slot = UiProgram.Pages - 1; slot >= 0; slot--) Bind(slot, 0);
    }

    /// <summary>Drops a page and all after it: the atlas has started anew.</summary>
    void Unload(int from)
    {
        for (var i = from; i < textures.Count; i++) Rlgl.UnloadTexture(textures[i].Texture);
        textures.RemoveRange(from, textures.Count - from);
    }

    public void Dispose() => Unload(0);
}
