namespace Client;

/// <summary>Loads a video and prepares the texture that will show it. Does not play the video.</summary>
public sealed class VideoPlayerEvent : WoxComponent
{
    UITexture? m_videotex;
    RenderTarget? m_targettexture;
    SoundSource? m_source;
    object? m_loadobj;

    /// <param name="path">The name of the video's file. Everything after the first dot is ignored.</param>
    /// <param name="endcall">Called immediately with the video, or with null if it does not exist.</param>
    public void PlayVideo(string path, UITexture targettexture, Action<object?>? endcall)
    {
        m_videotex = targettexture;
        _init();
        Release();
        var name = path.Split('.')[0];
        m_loadobj = GameInterface.sceneAssetMgr?.getResourceDirectly(name);
        if (m_loadobj is null) LoggerHelper.Error($"VIDEOPLAYER_ERROR there is no video {name}");
        endcall?.Invoke(m_loadobj);
    }

    [ForScripts] public RenderTarget? GetVideoRenderTexture()
    {
        _init();
        return m_targettexture;
    }

    protected override void onDestroyed()
    {
        if (m_videotex.Exists() && m_videotex.Source == m_targettexture) m_videotex.Source = null;
        if (m_targettexture is not null) World.Service<Graphics>().Drop(m_targettexture);
        if (m_source.Exists()) m_source.Destroy();
        Release();
    }

    void _init()
    {
        if (m_targettexture is not null || !m_videotex.Exists()) return;
        m_targettexture = new RenderTarget(Math.Max(1, m_videotex.Width), Math.Max(1, m_videotex.Height));
        m_videotex.Source = m_targettexture;
        m_source = Node.Add<SoundSource>();
    }

    void Release()
    {
        if (m_loadobj is not null) GameInterface.sceneAssetMgr?.release(m_loadobj);
        m_loadobj = null;
    }
}
