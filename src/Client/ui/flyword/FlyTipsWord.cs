namespace Client;

/// <summary>
/// Shows short notices near the top of the screen. Notices wait while they would cover something important, and some wait until the end of a battle.
/// </summary>
public sealed class FlyTipsWord : BaseFlyer
{
    const int DefaultY = 140;
    /// <summary>
    /// The height above the screen's centre at which notices appear during a battle: above the fighters, and below the boss's health.
    /// </summary>
    const int BattleY = 205;
    /// <summary>The height above the screen's centre at which notices appear in scenes that fill the screen: above the characters' faces.</summary>
    const int TopY = 335;
    const int HalfHeight = 40;
    /// <summary>
    /// For notices that wait until a battle has ended: the height above the screen's centre at which they appear, as a fraction of the screen's
    /// height.
    /// </summary>
    const float AfterBattleHeightRatio = 0.375f;
    const int HistorySize = 20;

    static readonly int[] silentErrors = [ResourceTypeDefine.GOLD_NOT_ENOUGH, ResourceTypeDefine.BAG_NOT_ENOUGH, ResourceTypeDefine.LESS_CHARGE_GOLD];

    readonly ReleasableTemplate m_tipsTemplate = new("FlyTip/SysgoNewTips");
    readonly ToastColumn m_tipsObjects;
    readonly ToastColumn m_tipsFlyObjects;
    readonly Queue<string> m_tipsList = [];
    readonly Queue<TipsFly> m_tipsFlyList = [];
    readonly Queue<string> latestTexts = [];
    bool isWaiting, wasBlocked;
    /// <summary>
    /// The name of the window that was in front during the last update. If it has changed, the player has opened or closed a window.
    /// </summary>
    string window = "";

    public FlyTipsWord() => (m_tipsObjects, m_tipsFlyObjects) = (new ToastColumn(m_tipsTemplate), new ToastColumn(m_tipsTemplate));

    /// <summary>Whether notices must wait, because they would cover something important.</summary>
    internal static bool MustWait => WndNameDefine.WNDS_BEFORE_NOTICES.Any(PopWindowManager.Instance.isOpen) || TipsManager.Instance.IsLevelTipOpen;

    public IReadOnlyList<string> Latest => [.. latestTexts];

    public void showSystemTips(string? tipsTxt, bool iserrortip)
    {
        if (string.IsNullOrEmpty(tipsTxt)) return;
        AddToHistory(tipsTxt);
        SoundManager.Instance.playUIEffectSound(iserrortip ? "error_notice.mp3" : "notice.mp3");
        // Removes the rising texts about changed attributes, because they would cover the error message.
        if (iserrortip) FlyWordManager.Instance.destoryAllattrFly();
        (wasBlocked, window) = (MustWait, PopWindowManager.Instance.getCurrentWnd());
        // Shows error messages immediately, even while other notices must wait.
        if (wasBlocked && iserrortip && m_tipsTemplate.IsReady)
        {
            Show(tipsTxt);
            return;
        }
        m_tipsList.Enqueue(tipsTxt);
        isWaiting = wasBlocked;
        if (!isWaiting) flyTips();
    }

    public void showSystemTipsWithLanguageKey(string? tipsTxt)
    {
        if (!string.IsNullOrEmpty(tipsTxt)) showSystemTips(Text(tipsTxt), false);
    }

    /// <summary>Shows a notice near the upper edge of the screen, for scenes that fill the screen.</summary>
    public void ShowAtTop(string text)
    {
        AddToHistory(text);
        if (m_tipsTemplate.IsReady) m_tipsObjects.Show([text], TopY);
    }

    /// <summary>Shows the message for an error ID. Some errors, such as a lack of Gold, have their own window and show no message here.</summary>
    public void showSystemError(int id, bool needstopguide)
    {
        SoundManager.Instance.playUIEffectSound("opt_failed.mp3");
        if (ResourceTypeDefine.ITEM_NOT_ENOUGH_IDS.Contains(id)) UIUtils.ShowItemNotEnoughNotice(0, null);
        else if (!silentErrors.Contains(id)) showSystemTips(UIUtils.ShortageTextOf(id) ?? Text("Error_" + id.ToString(CultureInfo.InvariantCulture)), true);
        if (needstopguide) GuideManager.Instance.stopGuide();
    }

    public void showEvaluateTip(string? tipsTxt)
    {
        if (string.IsNullOrEmpty(tipsTxt)) return;
        AddToHistory(tipsTxt);
        m_tipsFlyList.Enqueue(new TipsFly(TipsFly.TipsFlyType.EVALUATE, tipsTxt));
        if (!BattleManager.Instance.IsInbattleScene && !LoadingManager.Instance.isInSceneLoading()) flyTypeTips();
    }

    /// <summary>Shows the notices that are waiting. They replace the visible ones.</summary>
    public void flyTips()
    {
        if (m_tipsList.Count == 0 || !m_tipsTemplate.IsReady) return;
        Show([.. m_tipsList]);
        m_tipsList.Clear();
    }

    void Show(params string[] texts) => m_tipsObjects.Show(texts, AvoidTutorialSpeech(BattleManager.Instance.IsInbattleScene ? BattleY : DefaultY));

    public void flyTypeTips()
    {
        if (m_tipsFlyList.Count == 0 || !m_tipsTemplate.IsReady) return;
        var isHigh = m_tipsFlyList.Peek().p_type == TipsFly.TipsFlyType.EVALUATE;
        m_tipsFlyObjects.Show([.. m_tipsFlyList.Select(tip => tip.p_tips)], isHigh ? (int)(UIScreen.Instance.getScreenH() * AfterBattleHeightRatio) : DefaultY);
        m_tipsFlyList.Clear();
    }

    public override void start() => m_tipsTemplate.Load();

    public override void update(int time, int interval)
    {
        if (!isWaiting && m_tipsObjects.IsEmpty && m_tipsFlyObjects.IsEmpty) return;
        m_tipsObjects.Top = AvoidTutorialSpeech(m_tipsObjects.Top);
        // When a window has opened or closed, removes the notices if the player has had enough time to read them.
        if (window != PopWindowManager.Instance.getCurrentWnd())
            foreach (var column in (ToastColumn[])[m_tipsObjects, m_tipsFlyObjects]) column.ClearRead();
        window = PopWindowManager.Instance.getCurrentWnd();
        var isTaken = MustWait;
        if (isTaken && !wasBlocked) RequeueUnread();
        wasBlocked = isTaken;
        if (!isWaiting || isTaken) return;
        isWaiting = false;
        flyTips();
    }

    public override void destoryAll()
    {
        m_tipsObjects.Clear();
        m_tipsList.Clear();
    }

    public void destoryAllFlyTipsWithOutUnAdd() => m_tipsFlyObjects.Clear();

    public override void clearOnChangeScene()
    {
        destoryAll();
        destoryAllFlyTipsWithOutUnAdd();
    }

    public override void addOnChangeSceneFin() => flyTypeTips();

    public override void Release() => m_tipsTemplate.Release();

    /// <summary>Moves a notice below the tutorial's speech bubble if they would overlap, so that the player can read both.</summary>
    static float AvoidTutorialSpeech(float y) =>
        GuideManager.Instance.SpeechBubbleArea is { } speech && y > speech.Bottom - HalfHeight && y < speech.Top + HalfHeight ? speech.Bottom - HalfHeight : y;

    /// <summary>Puts notices back into the queue if they were not visible long enough to be read.</summary>
    void RequeueUnread()
    {
        foreach (var text in m_tipsObjects.TakeUnread()) m_tipsList.Enqueue(text);
        isWaiting = m_tipsList.Count > 0;
    }

    void AddToHistory(string text)
    {
        latestTexts.Enqueue(text);
        if (latestTexts.Count > HistorySize) latestTexts.Dequeue();
    }
}
