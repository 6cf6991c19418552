namespace Shared;

public static class AppConfig
{
    /// <summary>Whether to check the version and update the files when the game starts.</summary>
    public static bool IS_NEED_UPDATE = true;

    /// <summary>Whether an app store is reviewing this version. During a review, the game installs no updates, and may use special tables.</summary>
    public static bool IsReview;

    [NotForScripts]
    public static string CdnUrl = "";

    /// <summary>The prefix of URLs that refer to local files. The web loader can also read such files.</summary>
    public static readonly string ASSET_FILE_HEAD = "file:///";

    /// <summary>The folder below "Assets/" with the assets that are loaded by path.</summary>
    public static readonly string RESOURCE_FOLDER = "PavResources/";

    public static ELanguage Language = ELanguage.ZH_CN;

    public const string CONGIF_OF_FILE_PATH = "config.ini";
    public const string DEBUG_CONGIF_OF_FILE_PATH = "debug_config.ini";
    public const string CONGIF_EXTEND_OF_FILE_PATH = "config_extend_{0}.ini";

    public const string CONFIG_OF_SECTION_SETTING = "SETTING";
    public const string CONFIG_OF_SECTION_MESSAGE = "MESSAGE";
    public const string CONFIG_OF_SECTION_HOST = "HOST";

    // Keys of the section SETTING
    public const string CONFIG_OF_PLATFORM_NAME = nameof(CONFIG_OF_PLATFORM_NAME);
    public const string CONFIG_OF_CHANNEL_NAME = nameof(CONFIG_OF_CHANNEL_NAME);
    public const string IS_DEBUG = nameof(IS_DEBUG);
    public const string NEED_UPDATE = nameof(NEED_UPDATE);
    public const string CONFIG_OF_MUTIL_LANGUAGE_OFF = nameof(CONFIG_OF_MUTIL_LANGUAGE_OFF);
    public const string CONFIG_OF_DEFAULT_LANGUAGE = nameof(CONFIG_OF_DEFAULT_LANGUAGE);
    public const string CONFIG_OF_REVIEW_FLAG_URL = nameof(CONFIG_OF_REVIEW_FLAG_URL);
    public const string CONFIG_OF_DEFAULT_CDN_URL = nameof(CONFIG_OF_DEFAULT_CDN_URL);
    public const string CONFIG_OF_GET_CDN_URL = nameof(CONFIG_OF_GET_CDN_URL);
    public const string CONFIG_OF_DEFAULT_CDN_PATH = nameof(CONFIG_OF_DEFAULT_CDN_PATH);
    public const string CONFIG_OF_CHECK_SERVER_GATE = nameof(CONFIG_OF_CHECK_SERVER_GATE);
    public const string CONFIG_OF_TAKE_OLDER_CONTENT = nameof(CONFIG_OF_TAKE_OLDER_CONTENT);
    public const string CONFIG_OF_COMPARE_VERSION_URL = nameof(CONFIG_OF_COMPARE_VERSION_URL);
    public const string CONFIG_OF_NEED_PART_DOWNLOAD = nameof(CONFIG_OF_NEED_PART_DOWNLOAD);
    public const string CONFIG_OF_STORE_DOWNLOAD_URL = nameof(CONFIG_OF_STORE_DOWNLOAD_URL);
    public const string CONFIG_OF_SERVER_LIST_DOWNLOAD_ADDR = nameof(CONFIG_OF_SERVER_LIST_DOWNLOAD_ADDR);
    public const string CONFIG_OF_GET_SERVER_LIST_WITH_ROLE_URL = nameof(CONFIG_OF_GET_SERVER_LIST_WITH_ROLE_URL);
    public const string CONFIG_OF_ACCOUNT_SERVER = nameof(CONFIG_OF_ACCOUNT_SERVER);
    public const string CONFIG_OF_GET_LAST_SERVER_URL = nameof(CONFIG_OF_GET_LAST_SERVER_URL);
    public const string CONFIG_OF_SEND_ACCOUNT_SELECT_SERVER_URL = nameof(CONFIG_OF_SEND_ACCOUNT_SELECT_SERVER_URL);
    public const string CONFIG_OF_CHECK_LAN_URL = nameof(CONFIG_OF_CHECK_LAN_URL);
    public const string CONFIG_OF_ANNOUNCEMENT_REQUEST_URL = nameof(CONFIG_OF_ANNOUNCEMENT_REQUEST_URL);
    public const string CONFIG_OF_GM_MAIL_SERVER = nameof(CONFIG_OF_GM_MAIL_SERVER);
    public const string CONFIG_OF_CHARGE_SERVER = nameof(CONFIG_OF_CHARGE_SERVER);
    public const string CONFIG_OF_STORE_PRE_FIX = nameof(CONFIG_OF_STORE_PRE_FIX);
    public const string CONFIG_OF_INHERITINFO_URL = nameof(CONFIG_OF_INHERITINFO_URL);
    public const string CONFIG_OF_PUSH_SERVER_URL = nameof(CONFIG_OF_PUSH_SERVER_URL);
    public const string CONFIG_OF_LOG_FILE_UPLOAD_URL = nameof(CONFIG_OF_LOG_FILE_UPLOAD_URL);
    public const string CONFIG_OF_UPLOAD_DEVICE_URL = nameof(CONFIG_OF_UPLOAD_DEVICE_URL);
    public const string CONFIG_OF_TRANSLATE_SERVER_URL = nameof(CONFIG_OF_TRANSLATE_SERVER_URL);
    public const string CONFIG_OF_CHAT_VOICE_URL = nameof(CONFIG_OF_CHAT_VOICE_URL);
    public const string CONFIG_OF_LOGO_RES_NAME = nameof(CONFIG_OF_LOGO_RES_NAME);
    public const string CONFIG_OF_LOGO_PATH = nameof(CONFIG_OF_LOGO_PATH);
    public const string CONFIG_OF_LOGIN_BG_NAME = nameof(CONFIG_OF_LOGIN_BG_NAME);
    public const string CONFIG_OF_FACEBOOK_LINK_URL = nameof(CONFIG_OF_FACEBOOK_LINK_URL);
    public const string CONFIG_OF_FACEBOOK_LINK_ID = nameof(CONFIG_OF_FACEBOOK_LINK_ID);
    public const string CONFIG_OF_SUPPORT_MYCARD = nameof(CONFIG_OF_SUPPORT_MYCARD);
    public const string CONFIG_OF_SUPPORT_BLUEPAY = nameof(CONFIG_OF_SUPPORT_BLUEPAY);
    public const string CONFIG_OF_IOS_REVIEW_URL = nameof(CONFIG_OF_IOS_REVIEW_URL);
    public const string CONFIG_OF_ORRIN_ID = nameof(CONFIG_OF_ORRIN_ID);
    public const string CONFIG_OF_ORRIN_KEY = nameof(CONFIG_OF_ORRIN_KEY);

    // Keys of the section MESSAGE, whose texts are shown before the tables are loaded
    public const string CONFIG_OF_EXIT_GAME_DIALOG_MESSAGE = nameof(CONFIG_OF_EXIT_GAME_DIALOG_MESSAGE);
    public const string CONFIG_OF_EXIT_GAME_DIALOG_BUTTON_OK = nameof(CONFIG_OF_EXIT_GAME_DIALOG_BUTTON_OK);
    public const string CONFIG_OF_EXIT_GAME_DIALOG_BUTTON_CANCEL = nameof(CONFIG_OF_EXIT_GAME_DIALOG_BUTTON_CANCEL);
    public const string CONFIG_OF_EXIT_GAME_RESTART_GAME_DIALOG_MESSAGE = nameof(CONFIG_OF_EXIT_GAME_RESTART_GAME_DIALOG_MESSAGE);
    public const string CONFIG_OF_LOADING_GAME_MSG = nameof(CONFIG_OF_LOADING_GAME_MSG);
    public const string CONFIG_OF_INIT_DATA_MSG = nameof(CONFIG_OF_INIT_DATA_MSG);
    public const string VERSIONUP_MSG_DOWN_VERSION_FILE = nameof(VERSIONUP_MSG_DOWN_VERSION_FILE);
    public const string VERSIONUP_MSG_VERSIONUP_FINISH = nameof(VERSIONUP_MSG_VERSIONUP_FINISH);
    public const string VERSION_MSG_VERSION_LOADING_INIT = nameof(VERSION_MSG_VERSION_LOADING_INIT);
    public const string VERSION_MSG_VERSION_LOADING = nameof(VERSION_MSG_VERSION_LOADING);
    public const string VERSION_MSG_VERSION_LOADING_RETRY = nameof(VERSION_MSG_VERSION_LOADING_RETRY);
    public const string VERSION_MSG_VERSION_FILE_FAIL = nameof(VERSION_MSG_VERSION_FILE_FAIL);
    public const string VERSION_MSG_VERSION_FILE_NO_SAVE = nameof(VERSION_MSG_VERSION_FILE_NO_SAVE);
    public const string VERSION_MSG_VERSION_XML_START = nameof(VERSION_MSG_VERSION_XML_START);
    public const string VERSION_MSG_DOWNLOAD_RES = nameof(VERSION_MSG_DOWNLOAD_RES);
    public const string VERSION_MSG_UNZIP_BUNDLE_TIPS = nameof(VERSION_MSG_UNZIP_BUNDLE_TIPS);
    public const string VERSION_MSG_ENTER_GAME_STORE_UPDATE_GAME = nameof(VERSION_MSG_ENTER_GAME_STORE_UPDATE_GAME);
    public const string VERSION_MSG_GAME_SERVER_UPDATING = nameof(VERSION_MSG_GAME_SERVER_UPDATING);
    public const string VERSION_MSG_UPDATE_GAME_DIALOG_TITLE = nameof(VERSION_MSG_UPDATE_GAME_DIALOG_TITLE);
    public const string VERSION_MSG_UPDATE_GAME_DIALOG_MESSAGE = nameof(VERSION_MSG_UPDATE_GAME_DIALOG_MESSAGE);
    public const string VERSION_MSG_UPDATE_GAME_DIALOG_BUTTON_OK = nameof(VERSION_MSG_UPDATE_GAME_DIALOG_BUTTON_OK);
    public const string VERSION_MSG_UPDATE_GAME_DIALOG_BUTTON_CANCEL = nameof(VERSION_MSG_UPDATE_GAME_DIALOG_BUTTON_CANCEL);
    public const string VERSION_MSG_UPDATE_VERSION_DIALOG_TITLE = nameof(VERSION_MSG_UPDATE_VERSION_DIALOG_TITLE);
    public const string VERSION_MSG_UPDATE_VERSION_DIALOG_MESSAGE_BEGIN = nameof(VERSION_MSG_UPDATE_VERSION_DIALOG_MESSAGE_BEGIN);
    public const string VERSION_MSG_UPDATE_VERSION_DIALOG_BUTTON_OK = nameof(VERSION_MSG_UPDATE_VERSION_DIALOG_BUTTON_OK);
    public const string VERSION_MSG_RESTART_GAME = nameof(VERSION_MSG_RESTART_GAME);
    public const string VERSION_MSG_QUIT_BUTTON = nameof(VERSION_MSG_QUIT_BUTTON);
    public const string VERSION_MSG_CANCEL_BUTTON = nameof(VERSION_MSG_CANCEL_BUTTON);
    public const string VERSION_MSG_START_DOWNLOAD = nameof(VERSION_MSG_START_DOWNLOAD);
    public const string VERSION_MSG_DOWNLOADING = nameof(VERSION_MSG_DOWNLOADING);
    public const string VERSION_MSG_DOWNLOAD_WAITING = nameof(VERSION_MSG_DOWNLOAD_WAITING);
    public const string VERSION_MSG_DOWNLOAD_PAUSE = nameof(VERSION_MSG_DOWNLOAD_PAUSE);
    public const string VERSION_MSG_DOWNLOAD_SUCCESS = nameof(VERSION_MSG_DOWNLOAD_SUCCESS);
    public const string VERSION_MSG_DOWNLOAD_FAILD = nameof(VERSION_MSG_DOWNLOAD_FAILD);
    public const string VERSION_MSG_DOWNLOAD_MANAGER_ERROR = nameof(VERSION_MSG_DOWNLOAD_MANAGER_ERROR);
    public const string VERSION_MSG_FAILD_TIPS = nameof(VERSION_MSG_FAILD_TIPS);
    public const string VERSION_MSG_EXIT_TIPS = nameof(VERSION_MSG_EXIT_TIPS);
    public const string VERSION_MSG_SERVERS_START = nameof(VERSION_MSG_SERVERS_START);
    public const string VERSION_MSG_SERVERS_FAIL = nameof(VERSION_MSG_SERVERS_FAIL);
    public const string VERSION_MSG_DISK_FULL = nameof(VERSION_MSG_DISK_FULL);
    public const string VERSION_MSG_NO_ACCESS = nameof(VERSION_MSG_NO_ACCESS);
    public const string VERSION_MSG_HOST_CANNOT_SAVE = nameof(VERSION_MSG_HOST_CANNOT_SAVE);
    public const string VERSION_MSG_DAMAGED = nameof(VERSION_MSG_DAMAGED);
    public const string VERSION_MSG_GAME_RUNS = nameof(VERSION_MSG_GAME_RUNS);
    public const string VERSION_MSG_OLD_GRAPHICS = nameof(VERSION_MSG_OLD_GRAPHICS);
    public const string VERSION_MSG_OLD_LINUX = nameof(VERSION_MSG_OLD_LINUX);
    public const string VERSION_MSG_SERVERS_BUSY = nameof(VERSION_MSG_SERVERS_BUSY);
    public const string VERSION_MSG_SERVERS_SILENT = nameof(VERSION_MSG_SERVERS_SILENT);
    public const string VERSION_MSG_SERVERS_ENDED = nameof(VERSION_MSG_SERVERS_ENDED);
    public const string VERSION_MSG_DISK_AWAY = nameof(VERSION_MSG_DISK_AWAY);
    public const string VERSION_MSG_GAME_LOST = nameof(VERSION_MSG_GAME_LOST);
    public const string VERSION_MSG_SECOND_GAME = nameof(VERSION_MSG_SECOND_GAME);
    public const string VERSION_MSG_LONG_PATH = nameof(VERSION_MSG_LONG_PATH);
    public const string VERSION_MSG_FILE_IN_USE = nameof(VERSION_MSG_FILE_IN_USE);
    public const string VERSION_MSG_NO_LOCKS = nameof(VERSION_MSG_NO_LOCKS);
    public const string VERSION_MSG_OK_BUTTON = nameof(VERSION_MSG_OK_BUTTON);
}
