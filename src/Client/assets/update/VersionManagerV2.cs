namespace Client;

/// <summary>
/// Compares the content with that of the content server and brings it up to date. <see cref="VersionUpBehaviour"/> leads
/// it through its states at the start; once the game runs, <see cref="DownloadResManager"/> fetches what was left out.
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

    /// <summary>The update changed code, or the list of bundles that the running game has read.</summary>
    bool needRestart;

    VerionInfo m_localVersion = new();
    VerionInfo m_internalVersion = new();
    VerionInfo m_remoteVersion = new();

    public static VersionManagerV2 Instance => m_instance ??= new VersionManagerV2();

    /// <summary>False once the game has been restarted without ending the program.</summary>
    public static bool isFirstRun { get; private set; } = true;

    public VersionState State { get; private set; }
    public VersionError Error { get; private set; } = VersionError.NOT_ERROR;

    /// <summary>The content server's files, none while nobody has asked it.</summary>
    public FileJsonParser? RemoteVersionDetail { get; set; }

    /// <summary>The files that came with the program.</summary>
    public FileJsonParser? InnerVersionDetail { get; set; }

    /// <summary>What the save folder holds.</summary>
    public FileJsonParser LocalVersionDetail { get; private set; } = new();

    static IUpdateScreen Screen => GameInterface.updateScreen!;

    /// <summary>Makes way for a fresh check.</summary>
    public static void ForceDestroy()
    {
        m_instance?.DropJobs();
        ZipVersionManager.ForceDestroy();
        m_instance = null;
    }

    /// <summary>For tests, each of which is a first run.</summary>
    internal static void Restore()
    {
        ForceDestroy();
        isFirstRun = true;
    }

    /// <summary>Starts the check, or starts it again after a restart of the game.</summary>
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

    /// <summary>Ends the check, or the download in the game.</summary>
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

    /// <summary>Opens the page where a newer program can be had.</summary>
    public void downloadNewPacket() => Browser.Open(m_remoteVersion.newPacketUrl);

    /// <summary>For scripts to fill.</summary>
    [ForScripts] public void downloadFile(string fileName, Action<bool> resultCB) { }

    /// <summary>The save folder now holds the server's version of a file.</summary>
    public void hookFileDownloadSuccess(string filename)
    {
        if (RemoteVersionDetail?.getValue(filename) is not { } file) return;
        LocalVersionDetail.fileInfoDict[filename] = file;
        if (!isSettling) SaveLocalList();
    }

    void SaveLocalList() => LocalVersionDetail.saveTo(FileUtils.getSaveFilePath() + m_cfgVersionDetailFileName);

    /// <summary>The check cannot go on. The player hears why and may try again.</summary>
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
