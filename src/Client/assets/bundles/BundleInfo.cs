using System.Collections;
using System.Net;

namespace Client;

public sealed partial class ResourceManager
{
    /// <summary>
    /// A bundle with its file, its download and its reference count. Delays are measured in real time, because a paused battle may be waiting for
    /// this bundle, and game time stops during the pause.
    /// </summary>
    [NotForScripts]
    public sealed class BundleInfo(string name)
    {
        const int BufferSize = 1024 * 1024;
        const int MaxFaultyFiles = 3;

        readonly string m_filepath = FileUtils.getSaveFilePath() + name;
        string m_url = "";
        WebCall? m_webRequest;
        Coroutine? polling;
        byte[]? m_buffer;
        int m_refCount;
        float m_errortime;
        bool isRetryReported;
        /// <summary>
        /// Whether the file has just been downloaded. If such a file is damaged, the next download is delayed, since the server would probably send
        /// the same data again.
        /// </summary>
        bool isFresh;
        /// <summary>How many times in a row the server's file was missing or damaged.</summary>
        int faultyFiles;
        bool isAsking;

        public string bundleName => name;
        public List<string> depences { get; init; } = [];
        public uint DownloadSize { get; private set; }
        public ResStatu Statu { get; private set; } = FileUtils.Exists(FileUtils.getSaveFilePath() + name) ? ResStatu.READY : ResStatu.NULL;
        public int Errno { get; private set; }

        /// <summary>The open file. Null while it is not loaded or not in use.</summary>
        public AssetBundle? Bundle { get; private set; }

        public int RefCount => m_refCount;

        bool IsLoading => Statu is ResStatu.WEB_LOADING or ResStatu.INNER_LOADING;

        public void obtBundle() => m_refCount++;

        public void releaseBundle()
        {
            if (--m_refCount != 0) return;
            Bundle?.Dispose();
            Bundle = null;
        }

        public float getProgress() => IsLoading ? (m_webRequest?.Progress ?? 0) * 0.9f : Statu == ResStatu.READY ? 1 : 0;

        /// <summary>
        /// Called once per frame until the bundle is open. Continues the download, or opens the downloaded file. Returns true when the bundle is
        /// open.
        /// </summary>
        public bool onUpdate()
        {
            switch (Statu)
            {
                case ResStatu.NULL: Fetch(); break;
                case ResStatu.READY: return tryCreateFromFile();
                case ResStatu.ERROR: WaitForRetry(); break;
                // Starts the coroutine for the pending request again if a restart of the game has stopped it.
                case var _ when polling is { IsDone: true } && m_webRequest is { } request: polling = GameInterface.entry!.StartCoroutine(loadFileRequest(request)); break;
            }
            return false;
        }

        /// <summary>
        /// Opens the bundle. If the file is damaged, it is deleted and downloaded again: immediately if it is an old file, or after a delay if it has
        /// just been downloaded.
        /// </summary>
        public bool tryCreateFromFile()
        {
            if (Statu != ResStatu.READY) return false;
            if (Bundle is not null) return true;
            try
            {
                Bundle = AssetBundle.Open(m_filepath);
                GameTemplates.AddBundle(Bundle);
                isRetryReported = isFresh = false;
                faultyFiles = 0;
                return true;
            }
            catch (Exception e) when (e is IOException or InvalidDataException)
            {
                LoggerHelper.Except(e);
                Discard();
                if (isFresh) HandleFaultyFile("the file cannot be opened");
                return false;
            }
        }

        /// <summary>Deletes the damaged file, so that the next request fetches it again.</summary>
        public void Discard()
        {
            if (Statu != ResStatu.READY) return;
            FileUtils.delFile(m_filepath);
            // Does not dispose the old bundle, because a request may still be reading it.
            Bundle = null;
            Statu = ResStatu.NULL;
        }

        public void setErrorTag(int errno)
        {
            if (errno != 0) Statu = ResStatu.ERROR;
            Errno = errno;
            m_errortime = 0;
        }

        void Fetch()
        {
            // Waits until the list of files is loaded, since the addresses contain the files' versions. A restart of the game loads the list again.
            if (AppConfig.IS_NEED_UPDATE && VersionManagerV2.Instance.RemoteVersionDetail is not { fileInfoDict.Count: > 0 }) return;
            var version = Instance.getFileVersion(name);
            if (!AppConfig.IS_NEED_UPDATE || (version.Length > 0 && version == Instance.getInnerFileVersion(name)))
            {
                m_url = AppConfig.ASSET_FILE_HEAD + FileUtils.getAppFilePath(name);
                Statu = ResStatu.INNER_LOADING;
            }
            else
            {
                m_url = $"{AppConfig.CdnUrl}/{version}/{name}";
                Statu = ResStatu.WEB_LOADING;
                DownloadSize = Instance.getFileDownloadSize(name);
            }
            if (!HasSpace())
            {
                setErrorTag(ERRNO_WRITE_ERROR);
                return;
            }
            LoggerHelper.Debug($"download:{m_url} saveto:{m_filepath}");
            m_webRequest = WebCall.Get(m_url).UseIdleTimeout().Send();
            polling = GameInterface.entry!.StartCoroutine(loadFileRequest(m_webRequest));
        }

        bool HasSpace()
        {
            try
            {
                Disk.CreateFolder(FileUtils.getSaveFilePath());
                return FileUtils.isSpaceEnough(FileUtils.getSaveFilePath(), Instance.getFileReleaseSize(name));
            }
            catch (IOException)
            {
                return false;
            }
        }

        /// <summary>
        /// Handles a file that is missing or damaged on the server. After a few attempts, offers to return to the login. Newer content may contain a
        /// correct file, but the game only looks for newer content in a new session.
        /// </summary>
        void HandleFaultyFile(string error)
        {
            onDownLoadError(error);
            isAsking = ++faultyFiles >= MaxFaultyFiles && GameInterface.netHost is { } host && host.AskToReconnect(() => isAsking = false, () =>
            {
                isAsking = false;
                host.ReturnToLogin();
            });
            if (isAsking) faultyFiles = 0;
        }

        void WaitForRetry()
        {
            if (isAsking) return;
            m_errortime += World.Current.Clock.UnscaledDelta;
            if (m_errortime <= RETRY_TIME) return;
            var isUnsaved = Errno == ERRNO_WRITE_ERROR;
            setErrorTag(0);
            if (isUnsaved && m_webRequest is { Bytes.Length: > 0 } request)
            {
                saveDownLoadDatas(request.Bytes);
                return;
            }
            Statu = ResStatu.NULL;
            m_webRequest = null;
        }

        IEnumerator loadFileRequest(WebCall request)
        {
            yield return request.WaitForResponse();
            if (request.Status == (int)HttpStatusCode.NotFound) HandleFaultyFile("the server no longer has the file");
            else if (request.Error is { } error) onDownLoadError(error);
            else saveDownLoadDatas(request.Bytes);
        }

        void onDownLoadError(string error)
        {
            setErrorTag(ERRNO_WEB_ERROR);
            // Shows the message only once, however often the download is repeated.
            if (!isRetryReported) GameInterface.tell?.Invoke(Message(AppConfig.VERSION_MSG_VERSION_LOADING_RETRY));
            isRetryReported = true;
            LoggerHelper.Error($"Error:Bundle Load{m_url} Error:{error}");
        }

        void saveDownLoadDatas(byte[] datas)
        {
            var isPacked = FileUtils.isCompressDatas(datas);
            var version = Statu == ResStatu.INNER_LOADING ? Instance.getInnerFileVersion(name) : Instance.getFileVersion(name);
            if (!FileUtils.isGenuine(datas, version))
            {
                onDownLoadError("the file does not match its hash in the file list");
                return;
            }
            LoggerHelper.Debug($"download fin {(isPacked ? "Compress" : "NoCompress")}:{m_url} saveto:{m_filepath}");
            if (!(isPacked ? unZipAndSave(datas) : FileUtils.saveFile(m_filepath, datas)))
            {
                setErrorTag(ERRNO_WRITE_ERROR);
                LoggerHelper.Error("Error:Bundle Load Write Error:" + m_filepath);
                return;
            }
            if (isPacked) VersionManagerV2.Instance.hookFileDownloadSuccess(name);
            Statu = ResStatu.READY;
            m_webRequest = null;
            isFresh = true;
        }

        bool unZipAndSave(byte[] datas)
        {
            if (!FileUtils.DecompressAndSave(datas, m_filepath, m_buffer ??= new byte[BufferSize])) return false;
            m_buffer = null;
            return true;
        }
    }
}
