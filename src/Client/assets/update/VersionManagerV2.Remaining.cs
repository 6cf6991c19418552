namespace Client;

/// <summary>The remaining files, which are not needed at the start and are downloaded during the game.</summary>
public sealed partial class VersionManagerV2
{
    List<string> mRemainFiles = [];

    /// <summary>
    /// Returns the size of the remaining files and the additional space that they need, in bytes. Returns false if nothing remains.
    /// </summary>
    public bool checkRemainFilesSize(out ulong downloadSize, out ulong needSpace)
    {
        (downloadSize, needSpace) = (0, 0);
        if (isRemainFileDownloadComplete) return false;
        var space = 0L;
        foreach (var (path, file) in RemainingFiles())
        {
            downloadSize += file.size;
            space += file.spaceSize - (HeldFile(path)?.spaceSize ?? 0L);
        }
        needSpace = (ulong)Math.Max(0, space);
        return downloadSize != 0;
    }

    /// <summary>Starts to download the remaining files. <see cref="downloadLoop"/> continues the download.</summary>
    public bool updateRemainFiles(Action<ulong, ulong>? progress, Action<bool> result)
    {
        if (State != VersionState.UPDATE_FINISH)
        {
            Error = VersionError.INTERNAL_ERROR;
            LoggerHelper.Error("updateRemainFiles error: state=" + State);
            return false;
        }
        Error = VersionError.NOT_ERROR;
        mRemainFiles = [.. RemainingFiles().Select(file => file.Key)];
        if (mRemainFiles.Count == 0)
        {
            result(true);
            return true;
        }
        (m_curDownLoadSize, m_TotalDownLoadSize) = (0, 0);
        State = VersionState.DOWNLOAD_FILE_FROM_GAME_LOOP;
        if (downloadFiles(mRemainFiles, (done, total) =>
        {
            (m_curDownLoadSize, m_TotalDownLoadSize) = (done, total);
            progress?.Invoke(done, total);
        }, isComplete => EndRemaining(isComplete, result))) return true;
        State = VersionState.UPDATE_FINISH;
        return false;
    }

    [ForScripts] public void finishUpdateRemainFiles() => downloadFinish();

    /// <summary>Stops the download during the game. Files that have arrived are kept.</summary>
    public void downloadFinish()
    {
        if (State == VersionState.DOWNLOAD_FILE_FROM_GAME_LOOP) forceFinish();
    }

    void EndRemaining(bool isComplete, Action<bool> result)
    {
        downloadFinish();
        if (isComplete) MarkRemainingComplete();
        else if (Error == VersionError.NOT_ERROR) Error = VersionError.NETWORK_ERROR;
        result(isComplete);
    }

    IEnumerable<KeyValuePair<string, VersionFile>> RemainingFiles() =>
        (RemoteVersionDetail?.fileInfoDict ?? []).Where(file => LocalVersionDetail.getValue(file.Key)?.version != file.Value.version);

    VersionFile? HeldFile(string path) =>
        LocalVersionDetail.getValue(path) is { } held && FileUtils.Exists(FileUtils.getSaveFilePath() + path) ? held : null;
}
