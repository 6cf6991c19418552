using System.Collections;
using System.IO.Compression;

namespace Client;

/// <summary>
/// Downloads one archive with all content that is not needed at the start of the game. The code calls this archive the part package. Only some
/// editions of the game use it. An interrupted download continues where it stopped, even after a restart of the program.
/// </summary>
public sealed class ZipVersionManager
{
    const string ListFile = VersionManagerV2.m_cfgVersionDetailFileName;

    static ZipVersionManager? m_instance;

    readonly ZipHelper m_zipHelper = new();
    WebCall? m_request;
    Task? unpacking;
    string m_zipfiletmp = "";
    long m_currentLength, m_fullLength;
    double m_startdowntime;

    public static ZipVersionManager Instance => m_instance ??= new ZipVersionManager();

    // These two properties always return their initial values. The actual state and error are in VersionManagerV2.
    public VersionState State => VersionState.INIT;
    public VersionError Error => VersionError.NOT_ERROR;

    static double Now => World.Current.Clock.RealTime;

    public static void ForceDestroy()
    {
        m_instance?.clearWeb();
        m_instance?.m_zipHelper.uninit();
        m_instance = null;
    }

    /// <summary>Downloads the package of a version, and reports the result to <see cref="VersionManagerV2"/>.</summary>
    public void startDownloadPartPackage(string version)
    {
        var directory = FileUtils.getSaveFilePath() + "Tmp";
        var filename = version + "_part.tmp";
        if (FileUtils.Under(directory, filename) is null)
        {
            LoggerHelper.Error($"\"{version}\" is not a valid package version");
            VersionManagerV2.Instance.Fail(VersionError.INTERNAL_ERROR);
            return;
        }
        m_zipfiletmp = $"{directory}/{filename}";
        Disk.CreateFolder(directory);
        foreach (var file in Directory.GetFiles(directory))
        {
            LoggerHelper.Debug($"{Path.GetFileName(file)}==={filename}");
            if (Path.GetFileName(file) != filename) Disk.Delete(file);
        }
        m_currentLength = FileUtils.Exists(m_zipfiletmp) ? new FileInfo(m_zipfiletmp).Length : 0;
        WebLoader.Instance.StartCoroutine(Download($"{AppConfig.CdnUrl}/{version}_part.zip"));
    }

    public float getDownloadProcess() =>
        m_request is null || m_fullLength == 0 ? 0 : Math.Min(1f, (float)(m_request.Received + m_currentLength) / m_fullLength);

    public float getSpeedKBS() => m_request is null || Now <= m_startdowntime ? 0 : (float)(m_request.Received / (Now - m_startdowntime) / 1024);

    public float getUnzipProcess() => m_zipHelper.getProcess();

    public void clearWeb()
    {
        m_request?.Dispose();
        m_request = null;
    }

    public void startUnzip() => unpacking = Task.Run(Unpack);

    /// <summary>Returns true once the content of the package is in the save folder.</summary>
    public bool update()
    {
        if (unpacking is not { IsCompleted: true } work) return false;
        unpacking = null;
        if (work.IsCompletedSuccessfully) return true;
        var error = work.Exception!.InnerException!;
        LoggerHelper.Except(error);
        var isDamaged = error is InvalidDataException or FormatException;
        // Deletes a damaged archive, so that the next attempt downloads it again.
        if (isDamaged) FileUtils.delFile(m_zipfiletmp);
        VersionManagerV2.Instance.Fail(isDamaged ? VersionError.NETWORK_ERROR : VersionError.SDCARD_FULL);
        return false;
    }

    /// <summary>Unpacks the package, and makes the save folder match the list of files that the package contains.</summary>
    void Unpack()
    {
        var list = ReadList();
        m_zipHelper.init(StagedContent.Folder, m_zipfiletmp, list);
        m_zipHelper.DecompressAll();
        if (!StagedContent.Commit(list)) throw new IOException("the package's files cannot be moved to the save folder");
        FileUtils.delFile(m_zipfiletmp);
    }

    FileJsonParser ReadList()
    {
        using var package = new ZipArchive(Disk.Read(m_zipfiletmp));
        var entry = package.GetEntry(ListFile) ?? throw new InvalidDataException($"the package has no {ListFile}");
        using var content = entry.Open();
        var memory = new MemoryStream();
        FileUtils.Copy(content, memory, new byte[1 << 16]);
        var list = new FileJsonParser();
        list.parseFile(memory.ToArray());
        return list;
    }

    IEnumerator Download(string url)
    {
        var head = WebCall.Head(url).UseIdleTimeout().Send();
        yield return head.WaitForResponse();
        if (head.Error is not null || !long.TryParse(head.Headers.GetValueOrDefault("Content-Length"), out m_fullLength))
        {
            Fail($"{head.Error ?? "no length"} {url}");
            yield break;
        }
        if (m_currentLength < m_fullLength)
        {
            m_startdowntime = Now;
            LoggerHelper.Debug("url:" + url);
            var request = m_request = WebCall.Get(url).Into(m_zipfiletmp, append: m_currentLength > 0).UseIdleTimeout();
            if (m_currentLength > 0) request.From(m_currentLength);
            yield return request.Send().WaitForResponse();
            // The download was cancelled.
            if (m_request != request) yield break;
            if (request.Error is not null)
            {
                Fail("internel error:" + url);
                yield break;
            }
            LoggerHelper.Debug("File successfully downloaded and saved to " + m_zipfiletmp);
        }
        clearWeb();
        VersionManagerV2.Instance.downloadPartFin();
    }

    void Fail(string reason)
    {
        clearWeb();
        LoggerHelper.Error(reason);
        VersionManagerV2.Instance.Fail(VersionError.NETWORK_ERROR);
    }
}
