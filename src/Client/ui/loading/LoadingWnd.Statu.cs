namespace Client;

// What the hint says while files are on their way, or fail to come.
public sealed partial class LoadingWnd
{
    static AssetManager? Assets => AssetManager.Instance is { IsDestroyed: false } assets ? assets : null;

    /// <summary>0, or 1 while files are downloaded, or the error of one that does not come.</summary>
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
