/*
 * Compares the server's file list with the local one, and brings the save folder up to date before
 * the game starts. The files found go through an optional question to the player into
 * downloadFiles, whose callback either applies the new list or handles the failure. The local list
 * is changed only after all files have arrived, and the final state is set only after the commit
 * has succeeded.
 */
namespace Client;

/// <summary>Finds the files that have changed, and downloads those that are needed before the game starts.</summary>
public sealed partial class VersionManagerV2
{
    const string CodeExtension = ".dll";
    const float QuestionWait = 0.5f;

    List<string> m_necessaryUpdateFiles = [];

    public void updateNecessaryFiles()
    {
        var (needSpace, downloadSize) = (0L, 0L);
        m_necessaryUpdateFiles = [];
        foreach (var (path, file) in RemoteVersionDetail!.fileInfoDict)
        {
            var held = LocalVersionDetail.getValue(path);
            // A file the player already has is updated whenever its version differs, even without
            // priority. A file that is new to the player and has no priority is left for the
            // download during the game, unless that download was already completed.
            if (held?.version == file.version || (held is null && !file.priority && !isRemainFileDownloadComplete)) continue;
            m_necessaryUpdateFiles.Add(path);
            // Adds the whole size of the new file. The size of the old file is not subtracted, since the old file stays on the disk until all new
            // files have been downloaded.
            needSpace += file.spaceSize;
            downloadSize += file.size;
        }
        if (m_necessaryUpdateFiles.Count == 0) afterUpdateNecessaryFiles();
        else if (Screen.ShouldConfirmDownload) AskForDownload(needSpace, downloadSize);
        else startDownloadNecessaryFiles(needSpace);
    }

    void AskForDownload(long needSpace, long downloadSize)
    {
        var size = NumberTexts.Megabytes(downloadSize);
        Screen.showAlert($"{Message(AppConfig.VERSION_MSG_UPDATE_VERSION_DIALOG_MESSAGE_BEGIN).Replace("\\n", "\n")}{size}MB",
            Message(AppConfig.VERSION_MSG_UPDATE_VERSION_DIALOG_BUTTON_OK), Message(AppConfig.VERSION_MSG_CANCEL_BUTTON),
            () => startDownloadNecessaryFiles(needSpace), () => WebLoader.Instance.DelayCall(QuestionWait, AskToLeave));

        void AskToLeave() => Screen.showAlert(Message(AppConfig.CONFIG_OF_EXIT_GAME_DIALOG_MESSAGE),
            Message(AppConfig.CONFIG_OF_EXIT_GAME_DIALOG_BUTTON_OK), Message(AppConfig.CONFIG_OF_EXIT_GAME_DIALOG_BUTTON_CANCEL),
            App.Quit, () => WebLoader.Instance.DelayCall(QuestionWait, () => AskForDownload(needSpace, downloadSize)));
    }

    void startDownloadNecessaryFiles(long needSpace)
    {
        Screen.Report(UpdateStep.DownloadStart);
        if (needSpace > 0 && !isEnoughSpace(needSpace))
        {
            Fail(VersionError.SDCARD_FULL);
            return;
        }
        // Must be set before the call: downloadLoop works only in a downloading state, and files
        // that are already staged complete inside downloadFiles itself.
        State = VersionState.DOWNLOAD_NECESSARY_LOOP;
        var isAccepted = downloadFiles(m_necessaryUpdateFiles, (done, total) => (m_curDownLoadSize, m_TotalDownLoadSize) = (done, total), isComplete =>
        {
            if (isComplete) afterUpdateNecessaryFiles();
            else if (isListUnchanged && Error == VersionError.NETWORK_ERROR) RequestListAgain();
            else Fail(Error == VersionError.NOT_ERROR ? VersionError.NETWORK_ERROR : Error);
        });
        // When downloadFiles returns false, it has not started the batch and the callback does not
        // run, so the failure is reported here.
        if (!isAccepted) Fail(Error == VersionError.NOT_ERROR ? VersionError.SDCARD_FULL : Error);
    }

    /// <summary>Updates the save folder to the server's version, after all files have arrived.</summary>
    void afterUpdateNecessaryFiles()
    {
        Screen.Report(UpdateStep.DownloadEnd);
        DropJobs();
        // Has to run before the list of files is emptied below. A changed meta file needs no
        // restart on the first run, but a changed .dll does.
        needRestart |= m_necessaryUpdateFiles.Any(path => path.EndsWith(CodeExtension, StringComparison.Ordinal) || (!isFirstRun && path == ResourceManager.metaFileName));
        var remote = RemoteVersionDetail!;
        foreach (var path in m_necessaryUpdateFiles) LocalVersionDetail.fileInfoDict[path] = remote.getValue(path)!;
        // The commit deletes the saved files whose entries are dropped here.
        foreach (var path in LocalVersionDetail.fileInfoDict.Keys.Where(path => remote.getValue(path) is null).ToArray())
            LocalVersionDetail.fileInfoDict.Remove(path);
        LocalVersionDetail.smallVersion = remote.smallVersion;
        m_localVersion.smallVersion = m_remoteVersion.smallVersion;
        m_necessaryUpdateFiles = [];
        // CommitFiles copies the local list at once, so all changes to the list must come before
        // this call.
        CommitFiles(() => State = needRestart ? VersionState.RESTART_APP : VersionState.UPDATE_FINISH);
    }
}
