namespace Client;

/// <summary>
/// Downloads several files at a time, and unpacks them. Files that are not needed at the start are downloaded later, during the game.
/// </summary>
public sealed partial class VersionManagerV2
{
    const int MAX_WORK_JOB_NUM = 5;

    readonly Dictionary<string, FileDownloadJob> m_downloadJobsDict = [];
    readonly Queue<FileDownloadJob> m_waitLoadJobs = [];
    readonly List<FileDownloadJob> m_loadingJobs = [];
    readonly List<FileDownloadJob> m_unzipJobs = [];
    List<string> mRemainFiles = [];
    ulong m_curDownLoadSize, m_TotalDownLoadSize;

    public ulong getDownLoadSize() => m_curDownLoadSize;
    public ulong getTotalDownLoadSize() => m_TotalDownLoadSize;

    bool IsDownloading => State is VersionState.DOWNLOAD_NECESSARY_LOOP or VersionState.DOWNLOAD_FILE_FROM_GAME_LOOP;

    /// <summary>Queues files for download. Files that were already downloaded in an earlier attempt count as complete.</summary>
    /// <returns>False if there is not enough space for them.</returns>
    public bool downloadFiles(IEnumerable<string> list, Action<ulong, ulong>? progress, Action<bool> resultCb)
    {
        var context = new DownloadContext(progress, resultCb);
        var jobs = list.Select(path => MakeJob(path, context)).OfType<FileDownloadJob>().ToArray();
        var missing = jobs.Where(job => !job.IsStaged).ToHashSet();
        var needed = missing.Sum(job => (long)job.File.spaceSize);
        if (needed > 0 && !isEnoughSpace(needed))
        {
            DropJobs();
            Error = VersionError.SDCARD_FULL;
            return false;
        }
        context.Begin(jobs);
        foreach (var job in missing) m_waitLoadJobs.Enqueue(job);
        foreach (var job in jobs.Where(job => !missing.Contains(job))) Complete(job);
        return true;
    }

    [ForScripts] public void updateNecessaryFilesLoop() => downloadLoop();
    [ForScripts] public void updateRemainFilesLoop() => downloadLoop();

    /// <summary>Does one step: continues to unpack the current archive, or else starts the next download.</summary>
    public void downloadLoop()
    {
        if (!IsDownloading) return;
        if (m_unzipJobs.Count > 0) Unpack(m_unzipJobs[0]);
        else if (m_loadingJobs.Count < MAX_WORK_JOB_NUM && m_waitLoadJobs.TryDequeue(out var job))
        {
            m_loadingJobs.Add(job);
            job.run(onFileDownloadFinish, onFileDownLoadError);
        }
    }

    FileDownloadJob? MakeJob(string path, DownloadContext context)
    {
        if (RemoteVersionDetail?.getValue(path) is not { } file)
        {
            LoggerHelper.Error($"file:{path} not exist at remote version");
            return null;
        }
        var job = new FileDownloadJob(path, file, context);
        if (m_downloadJobsDict.TryAdd(path, job)) return job;
        LoggerHelper.Error($"file:{path} already in downloading");
        return null;
    }

    void onFileDownloadFinish(FileDownloadJob job)
    {
        // Ignores requests that finish after their batch has ended.
        if (!m_loadingJobs.Remove(job)) return;
        if (job.Store()) m_unzipJobs.Add(job);
        else Fail(job, VersionError.SDCARD_FULL);
    }

    void onFileDownLoadError(FileDownloadJob job)
    {
        if (m_loadingJobs.Remove(job)) Fail(job, VersionError.NETWORK_ERROR);
    }

    void Unpack(FileDownloadJob job)
    {
        switch (job.unZipLoop())
        {
            case LoadingState.FINISHED:
                m_unzipJobs.Remove(job);
                Complete(job);
                break;
            case LoadingState.WRITE_ERROR:
                LoggerHelper.Error("unzip error:" + job.FilePath);
                Fail(job, VersionError.SDCARD_FULL);
                break;
            case LoadingState.LOADING:
                // Downloads the file again, since it is wrong or damaged.
                m_unzipJobs.Remove(job);
                m_loadingJobs.Add(job);
                job.Retry();
                break;
        }
    }

    /// <summary>
    /// Called when a file has been downloaded and unpacked. Before the game starts, all files are moved to the save folder together. During the game,
    /// each file is moved immediately, because it only adds to the existing content.
    /// </summary>
    void Complete(FileDownloadJob job)
    {
        if (State == VersionState.DOWNLOAD_FILE_FROM_GAME_LOOP)
        {
            if (!StagedContent.Place(job.FilePath, job.File))
            {
                Fail(job, VersionError.SDCARD_FULL);
                return;
            }
            hookFileDownloadSuccess(job.FilePath);
        }
        job.Context.downloadJobFinish(job);
    }

    void Fail(FileDownloadJob job, VersionError error)
    {
        Error = error;
        DropJobs();
        job.Context.End(false);
    }

    void DropJobs()
    {
        foreach (var job in m_unzipJobs) job.destoryUnZip();
        m_downloadJobsDict.Clear();
        m_waitLoadJobs.Clear();
        m_loadingJobs.Clear();
        m_unzipJobs.Clear();
    }

    /// <summary>
    /// Calculates the download size of the remaining files, and how much more disk space the game will use after the download. Both are in bytes.
    /// Returns false if no files remain.
    /// </summary>
    public bool checkRemainFilesSize(out ulong downloadSize, out ulong needSpace)
    {
        (downloadSize, needSpace) = (0, 0);
        if (isRemainFileDownloadComplete) return false;
        var space = 0L;
        foreach (var (path, file) in RemainingFiles())
        {
            downloadSize += file.size;
            space += file.spaceSize - (SavedFile(path)?.spaceSize ?? 0L);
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

    /// <summary>Stops the download that runs during the game. Files that have already arrived are kept.</summary>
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

    VersionFile? SavedFile(string path) =>
        LocalVersionDetail.getValue(path) is { } held && FileUtils.Exists(FileUtils.getSaveFilePath() + path) ? held : null;
}
