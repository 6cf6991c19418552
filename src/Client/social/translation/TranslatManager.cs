namespace Client;

public sealed class TranslatManager : BaseManager<TranslatManager>
{
    const int MaxJobs = 6;

    public static int MAX_CACHED_INDEX = 20;

    /// <param name="time">The time of the translation, in seconds since the start of the program.</param>
    sealed record CachedContent(string key, string content, int time);

    readonly Dictionary<string, CachedContent> m_key2content = [];
    /// <summary>The callbacks for translations that have been requested but not received yet, by cache key.</summary>
    readonly Dictionary<string, Action<bool, string>> m_curJob = [];
    TranslatTips? m_Tips;

    public TranslatManager() => PopWindowManager.Instance.registFunc(WndNameDefine.TRANSLATE_TIPS, OpenTip, CloseTip);

    public bool isOpen() => true;

    public void translat(BaseTranslatVo chatvo, BaseComponent widget)
    {
        if (!widget.IsLive || chatvo.p_transStatu == TranslatStatu.TRANSLATING) return;
        chatvo.p_transStatu = TranslatStatu.TRANSLATING;
        LoggerHelper.Debug("translat:" + chatvo.content);
        translat(chatvo.content, chatvo.language, (isDone, text) =>
        {
            chatvo.p_transStatu = TranslatStatu.NULL;
            if (!isDone) return;
            chatvo.oriContent = chatvo.content;
            chatvo.content = TextRules.StripTags(text);
            chatvo.p_isShowTranslated = true;
            Refresh(chatvo, widget);
        });
    }

    /// <summary>
    /// Translates a text. The callback receives false if the request fails or if too many requests are running. If the same text has already been
    /// requested, waits for that response instead of sending a second request.
    /// </summary>
    public void translat(string contentori, int source_language, Action<bool, string> callback)
    {
        var key = CacheKey(contentori);
        if (m_key2content.TryGetValue(key, out var cached)) callback(true, cached.content);
        else if (m_curJob.ContainsKey(key)) m_curJob[key] += callback;
        else if (m_curJob.Count >= MaxJobs) callback(false, "");
        else
        {
            m_curJob.Add(key, callback);
            TranslationService.Ask(contentori, source_language, translation => Finish(key, translation));
        }
    }

    public void redoTranslat(BaseTranslatVo chatvo, BaseComponent widget)
    {
        if (!widget.IsLive) return;
        (chatvo.p_isShowTranslated, chatvo.content) = (false, chatvo.oriContent);
        Refresh(chatvo, widget);
    }

    public bool getInitTranslat(string content, out string transStr)
    {
        var isCached = m_key2content.TryGetValue(CacheKey(content), out var cached);
        transStr = cached?.content ?? "";
        return isCached;
    }

    /// <summary>Does nothing, but scripts can replace this method.</summary>
    public void clear() { }

    public BaseWnd OpenTip(Template[] templates, object?[]? args)
    {
        CloseTip(null);
        m_Tips = templates[0].Create(UIManager.Instance.tipsLayer).Add<TranslatTips>();
        m_Tips.setData(args);
        return m_Tips;
    }

    public void CloseTip(object?[]? args)
    {
        m_Tips?.toDestory();
        m_Tips = null;
    }

    static string CacheKey(string text) => UtilsGame.MD5Encrypt($"{(int)GameLanguageManager.Instance.Lan}{text}");

    void Finish(string key, string? translation)
    {
        if (!m_curJob.Remove(key, out var callback)) return;
        if (translation is not null) AddToCache(key, translation);
        callback(translation is not null, translation ?? "");
    }

    void AddToCache(string key, string translation)
    {
        if (m_key2content.Count >= MAX_CACHED_INDEX) m_key2content.Remove(m_key2content.Values.MinBy(cached => cached.time)!.key);
        m_key2content[key] = new CachedContent(key, translation, (int)World.Current.Clock.RealTime);
    }

    /// <summary>Updates the cell of a translated chat line, unless the list has reused the cell for a different line.</summary>
    static void Refresh(BaseTranslatVo chatvo, BaseComponent widget)
    {
        if (chatvo.p_transType == TranslatTipsType.CHAT_CELL && widget is NewChatCell { IsLive: true } cell && cell.GetData() == chatvo) cell.updateContent();
    }
}
