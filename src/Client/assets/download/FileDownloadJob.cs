using System.Net;

namespace Client;

public enum LoadingState
{
    WAITLOAD = 0,
    LOADING = 1,
    WAITWRITE = 2,
    WRITING = 3,
    UNZIP = 4,
    FINISHED = 5,
    WRITE_ERROR = 6,
}

/// <summary>Downloads one file, which the content server stores as an archive in a folder named after the file's hash.</summary>
public sealed class FileDownloadJob(string path, VersionFile file, DownloadContext context)
{
    const int MaxRetries = 10;
    const float DownloadFraction = 0.8f;
    const string ArchiveExtension = ".zip";

    byte[] m_data = [];
    ZipHelper? m_zipHelper;
    Action<FileDownloadJob>? loaded, errorCb;
    int retryTime;
    float lastProcess;

    public string FilePath => path;
    public VersionFile File => file;
    public DownloadContext Context => context;
    public LoadingState State { get; private set; }
    public string url { get; private set; } = "";

    /// <summary>Whether an earlier attempt has already downloaded and unpacked the file.</summary>
    public bool IsStaged => StagedContent.Has(path, file);

    /// <summary>The path at which the downloaded archive is saved. Null if the file's name would lead out of the folder for new content.</summary>
    string? ArchivePath => FileUtils.Under(StagedContent.Folder, path + ArchiveExtension);

    /// <summary>
    /// Downloads the archive. If a request fails, a new one continues after the data received so far, up to a maximum number of retries.
    /// </summary>
    public void run(Action<FileDownloadJob> loaded, Action<FileDownloadJob> errorCb)
    {
        (this.loaded, this.errorCb) = (loaded, errorCb);
        url = $"{AppConfig.CdnUrl}/{file.version}/{path}";
        State = LoadingState.LOADING;
        // Uses the request's own timeout, which keeps the data that has arrived so far. WebLoader's timeout would discard this data.
        var request = WebCall.Get(url).UseIdleTimeout();
        if (m_data.Length > 0) request.From(m_data.Length);
        WebLoader.Instance.fetch(request, _ =>
        {
            StoreReceivedData(request);
            lastProcess = 1;
            loaded(this);
        }, _ =>
        {
            StoreReceivedData(request);
            Retry();
        }, float.PositiveInfinity);
    }

    /// <summary>If the server ignores or rejects the requested range, the download starts from the beginning.</summary>
    void StoreReceivedData(WebCall request) => m_data = (HttpStatusCode)request.Status switch
    {
        HttpStatusCode.PartialContent => [.. m_data, .. request.Bytes],
        HttpStatusCode.OK => request.Bytes,
        HttpStatusCode.RequestedRangeNotSatisfiable => [],
        _ => m_data,
    };

    public void Retry()
    {
        if (++retryTime <= MaxRetries) run(loaded!, errorCb!);
        else errorCb!(this);
    }

    public bool Store()
    {
        State = LoadingState.WAITWRITE;
        var archive = ArchivePath;
        var isWritten = archive is not null && FileUtils.saveFile(archive, m_data);
        clear();
        if (isWritten && initZip(archive!, StagedContent.Folder))
        {
            State = LoadingState.UNZIP;
            return true;
        }
        LoggerHelper.Error($"{path}: {(isWritten ? "init zip" : "zip save")} error!!");
        State = LoadingState.WRITE_ERROR;
        return false;
    }

    [NotForScripts]
    public bool initZip(string source, string target)
    {
        var expected = new FileJsonParser();
        expected.fileInfoDict[path] = file;
        m_zipHelper = new ZipHelper();
        return m_zipHelper.init(target, source, expected);
    }

    /// <summary>Continues unpacking. If the archive is wrong or damaged, the state changes back to <see cref="LoadingState.LOADING"/>.</summary>
    public LoadingState unZipLoop()
    {
        try
        {
            if (!m_zipHelper!.DecompressLoop()) return State;
            State = IsStaged ? LoadingState.FINISHED : LoadingState.LOADING;
        }
        catch (InvalidDataException e)
        {
            LoggerHelper.Error($"{url}: {e.Message}");
            State = LoadingState.LOADING;
        }
        catch (IOException e)
        {
            LoggerHelper.Except(e);
            State = LoadingState.WRITE_ERROR;
        }
        destoryUnZip();
        FileUtils.delFile(ArchivePath!);
        return State;
    }

    public void destoryUnZip()
    {
        m_zipHelper?.uninit();
        m_zipHelper = null;
    }

    public void clear() => m_data = [];

    public float getProcess() => (lastProcess = WebLoader.Instance.getRequest(url)?.Progress ?? lastProcess) * DownloadFraction;
    [ForScripts] public float getunZipProcess() => (m_zipHelper?.getProcess() ?? 0) * (1 - DownloadFraction);
    [ForScripts] public float getDownloadSize() => lastProcess * file.size;
}
