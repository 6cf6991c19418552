namespace Client;

public enum VersionState
{
    ERROR = -1,
    INIT = 0,
    INIT_WAIT = 1,
    RELEASE_INTERNAL_RES = 2,
    RELEASE_INTERNAL_RES_LOOP = 3,
    GET_REMOTE_VERSION = 4,
    BIG_VERSION_UPDATE = 5,
    WAIT_SERVER_UPDATE = 6,
    GET_REMOTE_VERSION_DETAIL = 7,
    DOWNLOAD_RESOURSE_PART = 8,
    UNZIP_RESOURSE_PART = 9,
    DOWNLOAD_NECESSARY = 10,
    DOWNLOAD_NECESSARY_LOOP = 11,
    RESTART_APP = 12,
    UPDATE_FINISH = 13,
    DOWNLOAD_FILE_FROM_GAME_LOOP = 14,
}

public enum VersionError
{
    NOT_ERROR = -1,
    SDCARD_FULL = 0,
    NETWORK_ERROR = 1,
    INTERNAL_ERROR = 2,
}

/// <summary>The content that came with the program, which nothing updates yet.</summary>
public sealed class VersionManagerV2
{
    const string ListFile = "files.json";

    static VersionManagerV2? m_instance;

    public static VersionManagerV2 Instance => m_instance ??= new VersionManagerV2();

    public VersionState State { get; private set; }
    public VersionError Error { get; private set; } = VersionError.NOT_ERROR;

    /// <summary>The content server's files, none while nobody has asked it.</summary>
    public FileJsonParser? RemoteVersionDetail { get; set; }

    /// <summary>The files that came with the program.</summary>
    public FileJsonParser? InnerVersionDetail { get; set; }

    /// <summary>What the save folder holds.</summary>
    public FileJsonParser LocalVersionDetail { get; } = new();

    /// <summary>The save folder now holds the server's version of a file.</summary>
    public void hookFileDownloadSuccess(string filename)
    {
        if (RemoteVersionDetail?.getValue(filename) is not { } file) return;
        LocalVersionDetail.fileInfoDict[filename] = file;
        LocalVersionDetail.saveTo(FileUtils.getSaveFilePath() + ListFile);
    }

    public static void ForceDestroy() => m_instance = null;

    public void VersionUp()
    {
        DropOutdated();
        State = VersionState.GET_REMOTE_VERSION;
    }

    public void retryGetRemoteVersion() => State = VersionState.GET_REMOTE_VERSION;
    public void forceFinish() => State = VersionState.UPDATE_FINISH;

    /// <summary>There is no updater to ask the server.</summary>
    public void getRemoteVersion() => (State, Error) = (VersionState.ERROR, VersionError.INTERNAL_ERROR);

    public void releaseInternalRes() { }
    public void getReleaseProgress(out int index, out int total) => (index, total) = (0, 1);
    public void getRemoteFilesVersionDetail() { }
    public void updateNecessaryFiles() { }
    public void downloadLoop() { }
    public ulong getDownLoadSize() => 0;
    public ulong getTotalDownLoadSize() => 0;
    public void downloadNewPacket() { }
    public void unzipPartFin() { }

    /// <summary>Files in the save folder win over those of the program, so they go when a new program brings other ones.</summary>
    void DropOutdated()
    {
        var (inner, local) = (FileUtils.getAppFilePath(ListFile), FileUtils.getSaveFilePath() + ListFile);
        if (!FileUtils.Exists(inner)) return;
        InnerVersionDetail = new FileJsonParser();
        InnerVersionDetail.parseFile(inner);
        if (FileUtils.Exists(local)) LocalVersionDetail.parseFile(local);
        foreach (var (path, file) in InnerVersionDetail.fileInfoDict)
        {
            if (LocalVersionDetail.getValue(path)?.version == file.version) continue;
            FileUtils.delFile(FileUtils.getSaveFilePath() + path);
            LocalVersionDetail.fileInfoDict[path] = file;
        }
        LocalVersionDetail.saveTo(local);
    }
}
