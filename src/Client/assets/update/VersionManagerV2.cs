namespace Client;

/// <summary>
/// Brings the local content up to date with the content server. <see cref="VersionUpBehaviour"/> runs the update at the start. During the game,
/// <see cref="DownloadResManager"/> downloads the remaining files.
/// </summary>
public sealed partial class VersionManagerV2
{
    public const string m_cfgVersionFileName = "version.txt";
    public const string m_cfgVersionDetailFileName = "files.json";
    public const string m_RemoteVersionDetailName = "remote_files.json";
    public const string mReminFileDownloadCompleteKey = "KEY_REMAIN_FILE_DOWNLOAD_COMPLETE";

    const float TimeLimit = 10;

    static VersionManagerV2? m_instance;

    readonly bool isZipVersionUpdate = Setting(AppConfig.CONFIG_OF_NEED_PART_DOWNLOAD) == "1";
    bool isRemainFileDownloadComplete = Preferences.GetInt(mReminFileDownloadCompleteKey) == 1;

    /// <summary>
    /// Whether the game must restart after the update. This is the case if the update has changed code, or the list of bundles, which the running
    /// game has already read.
    /// </summary>
    bool needRestart;

    VerionInfo m_localVersion = new();
    VerionInfo m_internalVersion = new();
    VerionInfo m_remoteVersion = new();

    public static VersionManagerV2 Instance => m_instance ??= new VersionManagerV2();

    /// <summary>
    /// True until the game has restarted for the first time. A restart of the game starts a new session, but does not end the program.
    /// </summary>
    public static bool isFirstRun { get; private set; } = true;

    public VersionState State { get; private set; }
    public VersionError Error { get; private set; } = VersionError.NOT_ERROR;

    /// <summary>The content server's files. Null before the first check.</summary>
    public FileJsonParser? RemoteVersionDetail { get; set; }

    /// <summary>The files that were installed with the program.</summary>
    public FileJsonParser? InnerVersionDetail { get; set; }

    /// <summary>The list of the content files in the save folder, with their versions.</summary>
    public FileJsonParser LocalVersionDetail { get; private set; } = new();

    static IUpdateScreen Screen => GameInterface.updateScreen!;

    /// <summary>Cancels the current update check, so that a new one can start.</summary>
    public static void ForceDestroy()
    {
        m_instance?.DropJobs();
        ZipVersionManager.ForceDestroy();
        m_instance = null;
    }

    internal static void Restore()
    {
        ForceDestroy();
        isFirstRun = true;
    }

    /// <summary>Starts the update check. Called again after a restart of the game.</summary>
    public void VersionUp()
    {
        needRestart = false;
        if (State == VersionState.DOWNLOAD_FILE_FROM_GAME_LOOP) forceFinish();
        switch (State)
        {
            case VersionState.INIT:
                Error = VersionError.NOT_ERROR;
                ReadVersions();
                break;
            case VersionState.UPDATE_FINISH:
                Error = VersionError.NOT_ERROR;
                isFirstRun = false;
                retryGetRemoteVersion();
                break;
            default:
                LoggerHelper.Error("Version Manager State error:" + State);
                break;
        }
    }

    public void retryGetRemoteVersion() => State = VersionState.GET_REMOTE_VERSION;

    public void forceFinish()
    {
        mRemainFiles = [];
        DropJobs();
        (m_curDownLoadSize, m_TotalDownLoadSize) = (0, 0);
        State = VersionState.UPDATE_FINISH;
    }

    public string GetCurLocalVersion() =>
        m_localVersion.bigVersion is null ? "NO VERSION" : $"{m_localVersion.bigVersion}({m_localVersion.smallVersion})";

    public string GetCurLocalVersionShow() =>
        m_localVersion.bigVersion is null ? "1.1" : $"{m_localVersion.bigVersion}.{m_localVersion.smallVersion}";

    public void downloadNewPacket() => Browser.Open(m_remoteVersion.newPacketUrl);

    /// <summary>Does nothing by itself. Scripts can replace this method.</summary>
    [ForScripts] public void downloadFile(string fileName, Action<bool> resultCB) { }

    /// <summary>Records that the save folder now contains the server's version of a file.</summary>
    public void hookFileDownloadSuccess(string filename)
    {
        if (RemoteVersionDetail?.getValue(filename) is not { } file) return;
        LocalVersionDetail.fileInfoDict[filename] = file;
        if (!isCommitting) SaveLocalList();
    }

    void SaveLocalList() => LocalVersionDetail.saveTo(FileUtils.getSaveFilePath() + m_cfgVersionDetailFileName);

    /// <summary>Stops the check for new content with an error. The player sees the reason and can try again.</summary>
    internal void Fail(VersionError error)
    {
        Error = error;
        State = VersionState.ERROR;
    }

    static bool isEnoughSpace(long spaceByte)
    {
        Disk.CreateFolder(FileUtils.getSaveFilePath());
        if (FileUtils.isSpaceEnough(FileUtils.getSaveFilePath(), spaceByte)) return true;
        LoggerHelper.Error("not enough space!!");
        return false;
    }
}
