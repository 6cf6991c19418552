
namespace Renderer;

/// <summary>The atlas pages on the graphics card. New images are sent there before the interface is drawn.</summary>
sealed unsafe class AtlasTextures(Atlas atlas) : IDisposable
{
    readonly Dictionary<Atlas.Page, uint> textures = [];

    public void Refresh()
    {
        if (atlas.Previous.Count > 0) CopyVisibleImages();
        // Uses no foreach, since its enumerator would allocate memory in every frame.
        for (var i = 0; i < atlas.Pages.Count; i++) Send(atlas.Pages[i]);
    }

    /// <summary>Copies to the new pages all images that are still visible. The copying happens on the graphics card.</summary>
    void CopyVisibleImages()
    {
        var current = Gl.CurrentFramebuffer;
        foreach (var page in atlas.Previous) Send(page);
        var frames = atlas.Previous.Concat(atlas.Pages).ToDictionary(static page => page, page => Gl.MakeFramebuffer(TextureOf(page)));
        foreach (var page in atlas.Pages)
        {
            foreach (var (from, source, target) in page.Moves) Gl.CopyFramebuffer(frames[from], source, frames[page], target);
            page.Moves.Clear();
        }
        foreach (var frame in frames.Values) Gl.DeleteFramebuffer(frame);
        Gl.BindFramebuffer(current);
        foreach (var page in atlas.Previous)
            if (textures.Remove(page, out var texture)) Gl.DeleteTexture(texture);
        atlas.DropPrevious();
    }

    void Send(Atlas.Page page)
    {
        var texture = TextureOf(page);
        while (page.Uploads.TryDequeue(out var fresh))
        {
            using var picture = fresh.Picture.Value;
            Gl.UpdateTexture(texture, fresh.Left, fresh.Top, picture.Width, picture.Height, (void*)picture.GetPixels());
        }
    }

    uint TextureOf(Atlas.Page page)
    {
        if (textures.TryGetValue(page, out var texture)) return texture;
        return textures[page] = Gl.LoadTexture(Atlas.PageSize, Atlas.PageSize);
    }

    public void Bind()
    {
        for (var i = 0; i < Math.Min(atlas.Pages.Count, UiProgram.MaxPages); i++) Gl.BindTexture(i, TextureOf(atlas.Pages[i]));
    }

    public static void Release()
    {
        for (var slot = UiProgram.MaxPages - 1; slot >= 0; slot--) Gl.BindTexture(slot, 0);
    }

    public void Dispose()
    {
        foreach (var texture in textures.Values) Gl.DeleteTexture(texture);
        textures.Clear();
    }
}
