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
    /// <summary>There is not enough space, or a file could not be written.</summary>
    SDCARD_FULL = 0,
    NETWORK_ERROR = 1,
    /// <summary>The program's own files cannot be read, or an operation was started in the wrong state.</summary>
    INTERNAL_ERROR = 2,
}
