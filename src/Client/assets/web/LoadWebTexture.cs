/*
 * Shows an image from a web address on the node's UITexture, loading it through
 * Global.loadwebTexMgr and ignoring results that arrive too late.
 */
namespace Client;

public sealed class LoadWebTexture : WoxComponent
{
    UITexture? m_texture;
    string m_url = "";
    Picture? m_loadtexture;
    bool m_init;
    bool m_isdestroy;

    public void _init()
    {
        m_texture = Node.Get<UITexture>();
        m_init = true;
    }

    [NotForScripts]
    public void SetData(string url)
    {
        // SetData may come before _init. The flag limits this lookup to once, even if it finds no
        // UITexture.
        if (!m_init) _init();
        m_url = url;
        Global.loadwebTexMgr.LoadWebTex(url, texture =>
        {
            // Ignores the image of a slow earlier request, which must not replace a later image.
            if (m_url == url) OnLoadFin(texture);
        });
    }

    protected override void onDestroyed()
    {
        m_isdestroy = true;
        m_loadtexture = null;
    }

    void OnLoadFin(Picture texture)
    {
        // Destruction does not cancel the request, so its callback can still arrive here.
        if (m_isdestroy) return;
        m_loadtexture = texture;
        m_texture?.Source = texture;
    }
}
