using System.Globalization;

namespace Client;

/// <summary>Notices below the titles of windows of all sizes, and those that wait until a battle is over.</summary>
public sealed class FlyTipsWord : IBaseFlyer
{
    const int Place = 140;
    /// <summary>Below the round and the leader's life, above those who fight.</summary>
    const int PlaceInFight = 205;
    /// <summary>Above faces that fill the screen.</summary>
    const int PlaceAtTop = 335;
    /// <summary>Of one notice, with some room.</summary>
    const int HalfHeight = 40;
    /// <summary>Part of the screen's height.</summary>
    const float EvaluatePlace = 0.375f;
    const int Remembered = 20;

    static readonly int[] silent = [ResourceTypeDefine.GOLD_NOT_ENOUGH, ResourceTypeDefine.BAG_NOT_ENOUGH, ResourceTypeDefine.LESS_CHARGE_GOLD];

    readonly ReleasableTemplate m_tipsTemplate = new("FlyTip/SysgoNewTips");
    readonly ToastColumn m_tipsObjects;
    readonly ToastColumn m_tipsFlyObjects;
    readonly Queue<string> m_tipsList = [];
    readonly Queue<TipsFly> m_tipsFlyList = [];
    readonly Queue<string> latest = [];
    bool isWaiting, wasTaken;
    /// <summary>Stands in front of the player.</summary>
    string window = "";

    public FlyTipsWord() => (m_tipsObjects, m_tipsFlyObjects) = (new ToastColumn(m_tipsTemplate), new ToastColumn(m_tipsTemplate));

    /// <summary>The player looks at something that nothing may lie over.</summary>
    internal static bool IsMiddleTaken => WndNameDefine.WNDS_BEFORE_NOTICES.Any(PopWindowManager.Instance.isOpen) || TipsManager.Instance.IsLevelTipOpen;

    /// <summary>The latest notices, oldest first.</summary>
    public IReadOnlyList<string> Latest => [.. latest];

    public void showSystemTips(string? tipsTxt, bool iserrortip)
    {
        if (string.IsNullOrEmpty(tipsTxt)) return;
        Remember(tipsTxt);
        SoundManager.Instance.playUIEffectSound(iserrortip ? "error_notice.mp3" : "notice.mp3");
        // Gains that still rise would cross the words.
        if (iserrortip) FlyWordManager.Instance.destoryAllattrFly();
        (wasTaken, window) = (IsMiddleTaken, PopWindowManager.Instance.getCurrentWnd());
        // Whoever is refused hears why at once. What waits goes on waiting.
        if (wasTaken && iserrortip && m_tipsTemplate.IsReady)
        {
            Show(tipsTxt);
            return;
        }
        m_tipsList.Enqueue(tipsTxt);
        isWaiting = wasTaken;
        if (!isWaiting) flyTips();
    }

    public void showSystemTipsWithLanguageKey(string? tipsTxt)
    {
        if (!string.IsNullOrEmpty(tipsTxt)) showSystemTips(Text(tipsTxt), false);
    }

    /// <summary>For shows that fill the screen.</summary>
    public void ShowAtTop(string key)
    {
        if (m_tipsTemplate.IsReady) m_tipsObjects.Show([Text(key)], PlaceAtTop);
    }

    /// <summary>Tells of an error by its number. Windows of their own tell what the player lacks.</summary>
    public void showSystemError(int id, bool needstopguide)
    {
        SoundManager.Instance.playUIEffectSound("opt_failed.mp3");
        if (ResourceTypeDefine.ITEM_NOT_ENOUGH_IDS.Contains(id)) UIUtils.ShowItemNotEnoughNotice(0, null);
        else if (!silent.Contains(id)) showSystemTips(UIUtils.LackOf(id - ResourceTypeDefine.SOME_NOT_ENOUGH) ?? Text("Error_" + id.ToString(CultureInfo.InvariantCulture)), true);
        if (needstopguide) GuideManager.Instance.stopGuide();
    }

    public void showEvaluateTip(string? tipsTxt)
    {
        if (string.IsNullOrEmpty(tipsTxt)) return;
        Remember(tipsTxt);
        m_tipsFlyList.Enqueue(new TipsFly(TipsFly.TipsFlyType.EVALUATE, tipsTxt));
        if (!BattleManager.Instance.IsInbattleScene && !LoadingManager.Instance.isInSceneLoading()) flyTypeTips();
    }

    /// <summary>The waiting notices take the place of those on screen.</summary>
    public void flyTips()
    {
        if (m_tipsList.Count == 0 || !m_tipsTemplate.IsReady) return;
        Show([.. m_tipsList]);
        m_tipsList.Clear();
    }

    void Show(params string[] texts) => m_tipsObjects.Show(texts, BesideLesson(BattleManager.Instance.IsInbattleScene ? PlaceInFight : Place));

    public void flyTypeTips()
    {
        if (m_tipsFlyList.Count == 0 || !m_tipsTemplate.IsReady) return;
        var isHigh = m_tipsFlyList.Peek().p_type == TipsFly.TipsFlyType.EVALUATE;
        m_tipsFlyObjects.Show([.. m_tipsFlyList.Select(tip => tip.p_tips)], isHigh ? (int)(UIScreen.Instance.getScreenH() * EvaluatePlace) : Place);
        m_tipsFlyList.Clear();
    }

    public void start() => m_tipsTemplate.Load();

    public void update(int time, int interval)
    {
        if (!isWaiting && m_tipsObjects.IsEmpty && m_tipsFlyObjects.IsEmpty) return;
        m_tipsObjects.Top = BesideLesson(m_tipsObjects.Top);
        // What has been read does not follow the player from window to window.
        if (window != PopWindowManager.Instance.getCurrentWnd())
            foreach (var column in (ToastColumn[])[m_tipsObjects, m_tipsFlyObjects]) column.ClearRead();
        window = PopWindowManager.Instance.getCurrentWnd();
        var isTaken = IsMiddleTaken;
        if (isTaken && !wasTaken) MakeRoom();
        wasTaken = isTaken;
        if (!isWaiting || isTaken) return;
        isWaiting = false;
        flyTips();
    }

    public void destoryAll()
    {
        m_tipsObjects.Clear();
        m_tipsList.Clear();
    }

    /// <summary>What still waits stays.</summary>
    public void destoryAllFlyTipsWithOutUnAdd() => m_tipsFlyObjects.Clear();

    public void clearOnChangeScene()
    {
        destoryAll();
        destoryAllFlyTipsWithOutUnAdd();
    }

    public void addOnChangeSceneFin() => flyTypeTips();

    public void Release() => m_tipsTemplate.Release();

    /// <summary>Whoever hears something in a lesson, or just before one, still reads what it asks for.</summary>
    static float BesideLesson(float place) =>
        GuideManager.Instance.Speech is { } speech && place > speech.Bottom - HalfHeight && place < speech.Top + HalfHeight ? speech.Bottom - HalfHeight : place;

    /// <summary>What nobody can have read yet comes again.</summary>
    void MakeRoom()
    {
        foreach (var text in m_tipsObjects.TakeBack()) m_tipsList.Enqueue(text);
        isWaiting = m_tipsList.Count > 0;
    }

    void Remember(string text)
    {
        latest.Enqueue(text);
        if (latest.Count > Remembered) latest.Dequeue();
    }
}
