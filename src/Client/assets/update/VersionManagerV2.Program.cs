using System.Collections;
using System.Diagnostics;

namespace Client;

/// <summary>The first steps of an update: reads the existing versions, and copies the program's own content to the save folder.</summary>
public sealed partial class VersionManagerV2
{
    const int FrameBudgetMilliseconds = 15;

    List<string> localDiffFiles = [];
    int mReleaseFileIndex;
    bool isCommitting;

    public void getReleaseProgress(out int index, out int total) =>
        (index, total) = State == VersionState.RELEASE_INTERNAL_RES_LOOP ? (mReleaseFileIndex, localDiffFiles.Count) : (0, 1);

    /// <summary>
    /// Finds the content files that were installed with the program but are not in the save folder yet, and starts to copy them there.
    /// </summary>
    public void releaseInternalRes()
    {
        m_localVersion.bigVersion = m_internalVersion.bigVersion;
        var (inner, local) = (m_internalVersion.smallVersion ?? "", m_localVersion.smallVersion ?? "");
        var space = 0L;
        localDiffFiles = [];
        mReleaseFileIndex = 0;
        if (inner.Length > 0 && (local.Length == 0 || Compare(local, inner) < 0))
        {
            foreach (var (path, file) in InnerVersionDetail!.fileInfoDict)
            {
                if (path == m_cfgVersionDetailFileName || LocalVersionDetail.getValue(path)?.version == file.version) continue;
                localDiffFiles.Add(path);
                space += file.spaceSize;
            }
        }
        if (localDiffFiles.Count == 0)
        {
            retryGetRemoteVersion();
            return;
        }
        if (space > 0 && !isEnoughSpace(space))
        {
            Fail(VersionError.SDCARD_FULL);
            return;
        }
        Screen.Report(UpdateStep.ReleaseInternalRes);
        State = VersionState.RELEASE_INTERNAL_RES_LOOP;
        WebLoader.Instance.StartCoroutine(ReleaseFiles());
    }

    void ReadVersions()
    {
        State = VersionState.INIT_WAIT;
        Disk.EnsureFolder(FileUtils.getSaveFilePath());
        if (!StagedContent.Recover())
        {
            Fail(VersionError.SDCARD_FULL);
            return;
        }
        ReadLocalList();
        RemoteVersionDetail = ReadRemoteList();
        if (RemoteVersionDetail is null) LoggerHelper.Info("remote_files.json missed,maybe first install");
        RemoteVersionDetail ??= new FileJsonParser();
        ReadInternal(m_cfgVersionFileName, version =>
        {
            m_internalVersion = new VerionInfo { bigVersion = version.Text };
            InnerVersionDetail = new FileJsonParser();
            ReadInternal(m_cfgVersionDetailFileName, ReadInternalList, error =>
            {
                LoggerHelper.Error("files.json read error!!!should be obb missed!" + error);
                InitVersionFinish();
            });
        }, _ =>
        {
            LoggerHelper.Error($"{FileUtils.getAppFilePath(m_cfgVersionFileName)} version.txt read error!!!");
            Fail(VersionError.INTERNAL_ERROR);
        });
    }

    /// <summary>Reads the list of the files in the save folder. The list also contains the version of these files (smallVersion).</summary>
    void ReadLocalList()
    {
        if (ReadSaved(m_cfgVersionDetailFileName) is { } list)
        {
            if (StagedContent.RemoveDamaged(list)) SaveIncomplete(list);
            LocalVersionDetail = list;
            m_localVersion.smallVersion = list.smallVersion;
            return;
        }
        LoggerHelper.Info($"read local file failed,maybe first install.path:{FileUtils.getSaveFilePath()}{m_cfgVersionDetailFileName}");
        LocalVersionDetail = new FileJsonParser();
        m_localVersion = new VerionInfo { smallVersion = "" };
    }

    /// <summary>Deletes a damaged file from the save folder, so that the next check downloads it again.</summary>
    public static void Discard(string path)
    {
        FileUtils.delFile(FileUtils.getSaveFilePath() + path);
        if (ReadSaved(m_cfgVersionDetailFileName) is { } list)
        {
            list.fileInfoDict.Remove(path);
            SaveIncomplete(list);
        }
        ForceDestroy();
    }

    /// <summary>Saves a list without its version, so that the next check looks for all files that are missing from it.</summary>
    static void SaveIncomplete(FileJsonParser list)
    {
        list.smallVersion = "";
        list.saveTo(FileUtils.getSaveFilePath() + m_cfgVersionDetailFileName);
    }

    /// <summary>Returns a list from the save folder. Null if it is missing or damaged, in which case its files are downloaded again.</summary>
    static FileJsonParser? ReadSaved(string name)
    {
        var path = FileUtils.getSaveFilePath() + name;
        if (!FileUtils.Exists(path)) return null;
        try
        {
            var list = new FileJsonParser();
            list.parseFile(path);
            return list;
        }
        catch (Exception e) when (e is FormatException or IOException)
        {
            LoggerHelper.Except(e);
            return null;
        }
    }

    static void ReadInternal(string name, Action<WebCall> done, Action<string?> failed)
    {
        var address = AppConfig.ASSET_FILE_HEAD + FileUtils.getAppFilePath(name);
        WebLoader.Instance.load(address, done, failed, TimeLimit);
    }

    void ReadInternalList(WebCall answer)
    {
        try
        {
            InnerVersionDetail!.parseFile(answer.Bytes);
            m_internalVersion.smallVersion = InnerVersionDetail.smallVersion;
        }
        catch (FormatException e)
        {
            LoggerHelper.Except(e);
        }
        InitVersionFinish();
    }

    void InitVersionFinish()
    {
        State = VersionState.RELEASE_INTERNAL_RES;
        if (InnerVersionDetail!.smallVersion.Length == 0 && m_localVersion.smallVersion is { Length: > 0 } version) SetInternalVersion(version);
    }

    /// <summary>
    /// Sets the version of the content that was installed with the program. Called if the program's own files do not contain this version.
    /// </summary>
    void SetInternalVersion(string version)
    {
        InnerVersionDetail!.initWithSmallVersion(version);
        m_internalVersion.smallVersion = version;
    }

    IEnumerator ReleaseFiles()
    {
        var buffer = new byte[1 << 20];
        var watch = Stopwatch.StartNew();
        for (; mReleaseFileIndex < localDiffFiles.Count; mReleaseFileIndex++)
        {
            if (watch.ElapsedMilliseconds > FrameBudgetMilliseconds)
            {
                yield return null;
                watch.Restart();
            }
            var path = localDiffFiles[mReleaseFileIndex];
            var file = InnerVersionDetail!.getValue(path)!;
            if (StagedContent.Has(path, file)) continue;
            using var request = WebCall.Get(AppConfig.ASSET_FILE_HEAD + FileUtils.getAppFilePath(path)).Send();
            yield return request.WaitForResponse();
            if (request.Error is not null || !FileUtils.isGenuine(request.Bytes, file.version))
            {
                LoggerHelper.Error($"release file error!!{path} {request.Error ?? "does not match its hash in the file list"}");
                Fail(VersionError.INTERNAL_ERROR);
                yield break;
            }
            if (StagedContent.Add(path, file, request.Bytes, buffer)) continue;
            LoggerHelper.Error("release file error!!" + path);
            Fail(VersionError.SDCARD_FULL);
            yield break;
        }
        foreach (var path in localDiffFiles) LocalVersionDetail.fileInfoDict[path] = InnerVersionDetail!.getValue(path)!;
        CommitFiles(retryGetRemoteVersion);
    }

    /// <summary>Makes the files in the save folder match the list in <see cref="LocalVersionDetail"/>. Runs in the background.</summary>
    void CommitFiles(Action done)
    {
        // Works on a copy, since bundles that are downloaded during the background work change the current list.
        var before = LocalVersionDetail;
        var newList = before.Copy();
        LocalVersionDetail = before.Copy();
        isCommitting = true;
        WebLoader.Instance.StartCoroutine(Wait(Task.Run(() => StagedContent.Commit(newList))));

        IEnumerator Wait(Task<bool> work)
        {
            while (!work.IsCompleted) yield return null;
            isCommitting = false;
            if (work is { IsCompletedSuccessfully: true, Result: true })
            {
                ReplaceLocalList(newList, before);
                done();
                yield break;
            }
            if (work.Exception is { } fault) LoggerHelper.Except(fault);
            LoggerHelper.Error("save files.json error!!!");
            Fail(VersionError.SDCARD_FULL);
        }
    }

    /// <summary>Makes the new file list the current one, and adds the bundles that were downloaded while it was being prepared.</summary>
    void ReplaceLocalList(FileJsonParser newList, FileJsonParser before)
    {
        var arrived = LocalVersionDetail.fileInfoDict.Where(file => before.getValue(file.Key) != file.Value).ToArray();
        foreach (var (path, file) in arrived) newList.fileInfoDict[path] = file;
        LocalVersionDetail = newList;
        if (arrived.Length > 0) SaveLocalList();
    }

    static int Compare(string? one, string? other) => string.Compare(one, other, StringComparison.InvariantCulture);
}
