namespace Client;

/// <summary>Tracks the progress of a batch of downloads, and reports its result.</summary>
public sealed class DownloadContext(Action<ulong, ulong>? mProgress, Action<bool> mResultCb)
{
    bool isOver;

    public int FileCount { get; private set; }
    public int FinishCount { get; private set; }
    public ulong TotalDownloadSize { get; private set; }

    /// <summary>The total size of the files that have been downloaded so far, in bytes.</summary>
    public ulong DownloadSize { get; private set; }

    /// <summary>Sets the number and size of the files. An empty batch is complete immediately.</summary>
    public void Begin(IReadOnlyCollection<FileDownloadJob> jobs)
    {
        FileCount = jobs.Count;
        TotalDownloadSize = jobs.Aggregate(0UL, (sum, job) => sum + job.File.size);
        if (FileCount == 0) End(true);
        else mProgress?.Invoke(0, TotalDownloadSize);
    }

    public void downloadJobFinish(FileDownloadJob job)
    {
        DownloadSize = Math.Min(TotalDownloadSize, DownloadSize + job.File.size);
        FinishCount++;
        mProgress?.Invoke(DownloadSize, TotalDownloadSize);
        if (FinishCount == FileCount) End(true);
    }

    /// <summary>Reports the result. Only the first call counts.</summary>
    public void End(bool isComplete)
    {
        if (isOver) return;
        isOver = true;
        mResultCb(isComplete);
    }
}
