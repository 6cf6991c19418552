namespace Client;

/// <summary>
/// Turns speech into chat lines. The phone's native layer records and recognises the speech, and calls this component's methods by name. Other
/// devices have no voice input.
/// </summary>
public sealed class VoiceChatInput : WoxComponent
{
    /// <summary>The name of the component's node. The native layer uses it to find the component.</summary>
    public const string NodeName = "VoiceChatInput";

    const float UploadTimeout = 10;

    static VoiceChatInput? m_instance;

    readonly PublisherKit m_flytedSdk = new(ChatDefine.FLYTEK_SDK_CLASS);
    double m_startTime;
    bool m_inited;
    bool m_isTalking;
    /// <summary>Whether the recording was long enough to be sent. Reset when the recognised text has arrived.</summary>
    bool m_isValid;
    string m_chatContent = "";
    /// <summary>
    /// The recipient of a private message. Set when the player begins to speak, since the player may switch to a different conversation before the
    /// speech has been converted to text.
    /// </summary>
    (long Id, string Name) partner = (0, "");

    public static VoiceChatInput Instance => m_instance!;

    public ChatChannelType currentChannel { get; private set; }

    /// <summary>Whether the phone's native layer is ready to record.</summary>
    public bool IsReady => m_inited;

    public bool IsTalking => m_isTalking;

    static string PathOf(string file) => FileUtils.getSaveFilePath() + file;

    internal static void EnsureCreated()
    {
        if (!m_instance.Exists()) new Node(NodeName, GameStart.Instance.Node).Add<VoiceChatInput>();
    }

    public void start(ChatChannelType type)
    {
        (currentChannel, m_startTime) = (type, World.Clock.Time);
        partner = (ChatManager.Instance.data.PartnerId, ChatManager.Instance.data.rolename);
        m_flytedSdk.Tell(ChatDefine.VOICE_CHAT_START_SPEAK);
    }

    public void stop()
    {
        m_isValid = World.Clock.Time - m_startTime >= ChatDefine.VOICE_CHAT_MIN_TIME;
        m_flytedSdk.Tell(ChatDefine.VOICE_CHAT_END_SPEAK);
    }

    public void onInit(string text) => m_inited = true;
    [ForScripts] public void onBeginOfSpeech(string text) => m_isTalking = true;
    [ForScripts] public void onEndOfSpeech(string text) => m_isTalking = false;

    /// <summary>Does nothing, but scripts can replace this method.</summary>
    [ForScripts] public void onVolumeChanged(string volume) { }

    public void onError(string error) { }

    public void onResult(string text)
    {
        if (m_isValid)
        {
            m_chatContent = text;
            if (ReadRecording() is { } recording) post(recording);
        }
        m_isValid = false;
    }

    /// <summary>Returns the recorded file. Null if the file is missing or still being written.</summary>
    byte[]? ReadRecording()
    {
        var path = PathOf(ChatDefine.VOICE_CHAT_MP3_FILE);
        try
        {
            return Disk.Exists(path) ? Disk.ReadAll(path) : null;
        }
        catch (IOException e)
        {
            LoggerHelper.Error($"recording {path} error:{e.Message}");
            return null;
        }
    }

    /// <summary>Uploads the recording, and then sends the chat line.</summary>
    public void post(byte[] data)
    {
        var url = ConfigValues.Setting(AppConfig.CONFIG_OF_CHAT_VOICE_URL) + $"server={LoginData.Instance.serverID}&roleid={MainCharManager.Instance.getAttrValueInt64(AttrKeyDefine.ATTR_ID)}";
        // Creates the chat line before the upload, because the player may start the next recording during the upload and replace the recognised text.
        var line = new ChatVo { content = m_chatContent, type = currentChannel };
        if (currentChannel == ChatChannelType.PRIVATE) (line.roleid, line.rolename) = partner;
        // Drops the chat line if the session ends during the upload. Otherwise, it could be sent in the name of the next player to log in.
        var say = GameStart.Instance.InThisSession(() => SendLine(line));
        WebLoader.Instance.post(url, data, answer =>
        {
            WebLoader.Instance.dispose(url);
            LoggerHelper.Debug("postData success " + answer.Text);
            say();
        }, null, UploadTimeout);
    }

    static void SendLine(ChatVo line)
    {
        if (line.type == ChatChannelType.PRIVATE && line.rolename.Length == 0) Notify("Chat_0010");
        else ChatManager.Instance.send_chat_c2s(line);
    }

    protected override void onCreated()
    {
        m_instance = this;
        JavaBridge.TryCall($"{ChatDefine.FLYTEK_SDK_CLASS}.{ChatDefine.VOICE_CHAT_INITSDK}", out _, PathOf(ChatDefine.VOICE_CHAT_PCM_FILE), PathOf(ChatDefine.VOICE_CHAT_MP3_FILE));
    }

    protected override void onDestroyed()
    {
        if (m_instance == this) m_instance = null;
    }
}
