namespace Client;

public static partial class GameInterface
{
    /// <summary>Tells the player that the program must be restarted. Receives the text to show.</summary>
    public static Action<string>? askForRestart;
}

/// <summary>
/// Loads the data tables at the start of a session, and their translations once the language has been chosen. Each row is only parsed when it is
/// first used.
/// </summary>
public sealed partial class GameProtoManager : BaseManager<GameProtoManager>
{
    const string ReviewSuffix = "_review";
    const float LanguageTimeLimit = 10;

    readonly Dictionary<string, Iproto> protos = [];

    int m_Count = 1;
    int m_CurNum;
    bool m_init;
    bool m_showRestartDlg;
    Action? m_onLoaded;
    Action<float>? m_progress;

    public GameProtoManager() => (TablesConfig.getTable, TablesConfig.HasClient) = (getProtoByTableName, static () => Global.gameProtoMgr is not null);

    public Iproto getProtoByTableName(string tbName) =>
        protos.TryGetValue(tbName, out var proto) ? proto : throw new KeyNotFoundException($"The table {tbName} is not loaded");

    /// <summary>Whether all tables are loaded. Their translations may still be missing.</summary>
    public bool isInitComplete() => m_init;

    public void initAllTables(Action? onLoaded, Action<float>? progress) => initAllTablesAsync(onLoaded, progress);

    /// <param name="progress">Receives the progress from 0 to 1.</param>
    public void initAllTablesAsync(Action? onLoaded, Action<float>? progress)
    {
        (m_onLoaded, m_progress) = (onLoaded, progress);
        ResetProgress();
        foreach (var name in TablesConfig.tableNames) Load(name, "", text => LoadTable(name, text));
    }

    public void loadLanguageData()
    {
        var lan = GameLanguageManager.Instance.Lan;
        var shortLan = LanguageCodes.InData(lan);
        ResetProgress();
        foreach (var name in TablesConfig.tableNames)
        {
            var proto = protos[name];
            if (proto.checkSupportLan((int)lan)) Load(name, shortLan, text => LoadTranslation(proto, text));
            else CountTranslation();
        }
    }

    /// <summary>
    /// Returns the path of a table's file. While an app store reviews the game, returns the path of the table's special file for reviews, if it has
    /// one.
    /// </summary>
    /// <param name="shortLan">The code of a language for the table's translations. Empty for the table itself.</param>
    public string getDataPath(string fileName, string shortLan)
    {
        var path = ContentFiles.TablePath(fileName, shortLan);
        if (!AppConfig.IsReview) return path;
        var review = ContentFiles.TablePath(fileName + ReviewSuffix, shortLan);
        if (!ResourceManager.Instance.isExitInBundleResources(review)) return path;
        LoggerHelper.Debug("load review file:" + review);
        return review;
    }

    /// <summary>Releases all tables before the game restarts. Also cancels the callbacks, because some tables may still be loading.</summary>
    public void doDestory()
    {
        (m_onLoaded, m_progress) = (null, null);
        foreach (var proto in protos.Values) proto.resetInstance();
    }

    void ResetProgress() => (m_Count, m_CurNum) = (TablesConfig.tableNames.Length, 0);

    /// <summary>
    /// Loads a table file. If the file is damaged, fetches it a second time. If it is damaged again, the game cannot start, and the player is asked
    /// to restart it.
    /// </summary>
    void Load(string name, string shortLan, Action<byte[]> take, bool isSecond = false)
    {
        var path = getDataPath(name, shortLan);
        GameInterface.sceneAssetMgr!.getResourceInterface(path, loaded =>
        {
            var isDamaged = false;
            try
            {
                take((loaded as TextAsset)?.Bytes ?? throw new InvalidDataException($"{path} is missing"));
            }
            catch (InvalidDataException fault)
            {
                LoggerHelper.Except(fault);
                isDamaged = true;
            }
            finally
            {
                GameInterface.sceneAssetMgr.release(path);
            }
            if (!isDamaged) return;
            ResourceManager.Instance.DiscardBundle(path);
            if (isSecond) showRestartDlg();
            else Load(name, shortLan, take, isSecond: true);
        });
    }

    void LoadTable(string name, byte[] text)
    {
        if (!protos.TryGetValue(name, out var proto)) proto = TableFactory.Create(name)!;
        proto.LoadFromJson(text);
        protos[name] = proto;
        m_CurNum++;
        m_progress?.Invoke(m_CurNum / (2f * m_Count));
        if (m_CurNum != m_Count || m_onLoaded is null) return;
        m_init = true;
        checkLanByIp();
    }

    void LoadTranslation(Iproto proto, byte[] text)
    {
        proto.LoadLanDataFromJson(text);
        CountTranslation();
    }

    void CountTranslation()
    {
        m_CurNum++;
        m_progress?.Invoke((m_Count + m_CurNum) / (2f * m_Count));
        if (m_CurNum == m_Count) m_onLoaded?.Invoke();
    }

    /// <summary>Asks the player to restart the game, because it cannot continue without all tables.</summary>
    public void showRestartDlg()
    {
        if (m_showRestartDlg) return;
        m_showRestartDlg = true;
        GameInterface.askForRestart!(HtmlUtils.getUIColorText(Message(AppConfig.CONFIG_OF_EXIT_GAME_RESTART_GAME_DIALOG_MESSAGE), "AFC3FF"));
    }

    /// <summary>
    /// Chooses the language and loads its texts. If the device's language is unknown when the game is started for the first time, a web service
    /// chooses the language.
    /// </summary>
    public void checkLanByIp()
    {
        var isFirstStart = !GameLanguageManager.Instance.isInit();
        GameLanguageManager.Instance.init();
        var service = Setting(AppConfig.CONFIG_OF_CHECK_LAN_URL);
        var language = GameLanguageManager.Instance.getSystemLanguage();
        if (!isFirstStart || GameLanguageInternal.Instance.IsForceSet || language != SystemLanguage.Unknown || service.Length == 0)
        {
            loadLanguageData();
            return;
        }
        var url = $"{service}?lan={(int)GameLanguageManager.Instance.Lan}&syslan={language}";
        WebLoader.Instance.loadText(url, answer =>
        {
            ApplyLanguage(answer.Text);
            loadLanguageData();
        }, _ => loadLanguageData(), LanguageTimeLimit);
    }

    /// <summary>Switches to the language that the web service has chosen, if the game is available in it.</summary>
    static void ApplyLanguage(string answer)
    {
        if (!int.TryParse(WebReply.Ok(answer)?["lan"]?.ToString(), out var number)) return;
        if (GameLanguageManager.IsAvailable((ELanguage)number)) GameLanguageManager.Instance.setLan((ELanguage)number);
    }
}
