namespace Client;

/// <summary>Requests the content server's version and then its list of files.</summary>
public sealed partial class VersionManagerV2
{
    const float RetryWait = 5;
    const string RemoteListDigestKey = "KEY_REMOTE_FILES_DIGEST";

    bool isListUnchanged;

    public void getRemoteVersion()
    {
        var url = Setting(AppConfig.CONFIG_OF_COMPARE_VERSION_URL);
        var address = $"{url}?type=&build={App.Version}";
        WebLoader.Instance.loadText(address, answer =>
        {
            var version = new VerionInfo();
            if (version.parseVersionContent(answer.Text)) HandleRemoteVersion(version);
            else Retreat();
        }, _ => Retreat(), TimeLimit);

        void Retreat()
        {
            HostUtilInternal.switchUrl(url);
            Fail(VersionError.NETWORK_ERROR);
        }
    }

    /// <summary>
    /// Requests the server's list of files. If the server's version has not changed since an earlier check, uses the list from that check instead.
    /// </summary>
    public void getRemoteFilesVersionDetail()
    {
        isListUnchanged = RemoteVersionDetail!.smallVersion == m_remoteVersion.smallVersion;
        if (isListUnchanged)
        {
            ChooseDownload();
            return;
        }
        var address = $"{AppConfig.CdnUrl}/{m_remoteVersion.smallVersion}/{m_cfgVersionDetailFileName}";
        WebLoader.Instance.load(address, answer => HandleRemoteList(answer.Bytes), _ => ScheduleRetry(), TimeLimit);
    }

    /// <summary>Continues the check for new content. Called when the archive with all content has been unpacked to the save folder.</summary>
    public void unzipPartFin()
    {
        MarkRemainingComplete();
        ReadLocalList();
        m_localVersion.bigVersion = m_internalVersion.bigVersion;
        State = VersionState.DOWNLOAD_NECESSARY;
    }

    internal void downloadPartFin()
    {
        State = VersionState.UNZIP_RESOURSE_PART;
        ZipVersionManager.Instance.startUnzip();
    }

    void HandleRemoteVersion(VerionInfo version)
    {
        m_remoteVersion = version;
        if (string.IsNullOrEmpty(m_internalVersion.smallVersion)) SetInternalVersion(version.smallVersion!);
        LoggerHelper.Info($"server version - bigVersion:{version.bigVersion}, smallVersin:{version.smallVersion}, downloadUrl:{version.newPacketUrl},bundlever:{version.bundleVersion}.");
        LoggerHelper.Info($"local bigVersion:{m_localVersion.bigVersion},smallVersion{m_localVersion.smallVersion}internalVersion{m_internalVersion.smallVersion}.");
        State = Compare(version.bigVersion, m_localVersion.bigVersion) switch
        {
            > 0 => VersionState.BIG_VERSION_UPDATE,
            < 0 => VersionState.WAIT_SERVER_UPDATE,
            // The setting is for the game's own servers, which may belong to a friend. Their content may be older than the player's if it fits the code.
            _ when Setting(AppConfig.CONFIG_OF_TAKE_OLDER_CONTENT) == "1" =>
                version.FitsSameCodeAs(m_internalVersion) ? VersionState.GET_REMOTE_VERSION_DETAIL : VersionState.WAIT_SERVER_UPDATE,
            _ when Compare(version.smallVersion, m_localVersion.smallVersion) < 0 => VersionState.WAIT_SERVER_UPDATE,
            _ when Compare(version.smallVersion, m_internalVersion.smallVersion) < 0 => VersionState.WAIT_SERVER_UPDATE,
            _ => VersionState.GET_REMOTE_VERSION_DETAIL,
        };
    }

    void HandleRemoteList(byte[] text)
    {
        var list = new FileJsonParser();
        try
        {
            list.parseFile(text);
        }
        catch (FormatException e)
        {
            LoggerHelper.Error("parse remote files.json error:" + e.Message);
            ScheduleRetry();
            return;
        }
        RemoteVersionDetail = list;
        if (FileUtils.saveFile(FileUtils.getSaveFilePath() + m_RemoteVersionDetailName, text))
            Preferences.Store(RemoteListDigestKey, FileUtils.Digest(new MemoryStream(text)));
        ChooseDownload();
    }

    /// <summary>
    /// Called if the server's list cannot be downloaded or read. Requests the version again after a delay, because the server may have a newer one by
    /// then.
    /// </summary>
    void ScheduleRetry() => WebLoader.Instance.DelayCall(RetryWait, retryGetRemoteVersion);

    /// <summary>
    /// Returns the server's list from an earlier check. Null if it was not saved, or if the saved file has been changed, because it might then name
    /// files that do not exist.
    /// </summary>
    static FileJsonParser? ReadRemoteList()
    {
        var path = FileUtils.getSaveFilePath() + m_RemoteVersionDetailName;
        if (!FileUtils.Exists(path) || ReadSaved(m_RemoteVersionDetailName) is not { } list) return null;
        using var text = Disk.Read(path);
        return FileUtils.Digest(text) == Preferences.GetString(RemoteListDigestKey) ? list : null;
    }

    /// <summary>
    /// Requests the server's current list of files, and discards the list from the earlier check. Called if a download fails, because the server's
    /// list may have changed without a new version.
    /// </summary>
    void RequestListAgain()
    {
        DropJobs();
        Error = VersionError.NOT_ERROR;
        RemoteVersionDetail = new FileJsonParser();
        State = VersionState.GET_REMOTE_VERSION_DETAIL;
    }

    void ChooseDownload()
    {
        if (!isZipVersionUpdate || isRemainFileDownloadComplete)
        {
            State = VersionState.DOWNLOAD_NECESSARY;
            return;
        }
        State = VersionState.DOWNLOAD_RESOURSE_PART;
        ZipVersionManager.Instance.startDownloadPartPackage(m_internalVersion.smallVersion!);
    }

    void MarkRemainingComplete()
    {
        isRemainFileDownloadComplete = true;
        Preferences.Store(mReminFileDownloadCompleteKey, 1);
    }
}
