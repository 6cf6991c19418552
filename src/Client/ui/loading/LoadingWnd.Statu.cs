namespace Client;

// The hint while files are downloaded or if a download fails.
public sealed partial class LoadingWnd
{
    static AssetManager? Assets => AssetManager.Instance is { IsDestroyed: false } assets ? assets : null;

    /// <summary>The state of downloads: 0 for none, 1 for a running one, or the error code of a failed one.</summary>
    static int Statu => Assets?.getLoadStatu() ?? 0;

    void ShowStatu(int statu)
    {
        if (statu == m_textStatu && statu != Downloading) return;
        m_textStatu = statu;
        m_textLb.Text = statu switch
        {
            0 => m_textshow,
            Downloading => DownloadText() ?? m_textLb.Text,
            ResourceManager.ERRNO_WRITE_ERROR => Message(AppConfig.VERSION_MSG_VERSION_FILE_NO_SAVE),
            ResourceManager.ERRNO_WEB_ERROR => Message(AppConfig.VERSION_MSG_VERSION_LOADING_RETRY),
            _ => m_textLb.Text,
        };
    }

    static string? DownloadText()
    {
        var (loaded, total) = (0u, 0u);
        Assets?.getWebLoadDetail(out loaded, out total);
        return total == 0 ? null : DownloadMessage(loaded, total);
    }
}
