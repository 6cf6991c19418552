namespace Client;

// A call that a feature schedules for when the town is on the screen. Only one can wait at a time.
public sealed partial class WorldManager
{
    public enum SceneCallPriority
    {
        BACK_WND = 0,
        CLICK_WND = 1,
        /// <summary>Runs even during the tutorial, and ends the tutorial.</summary>
        GUIDE_HIGH = 2,
    }

    public delegate void SceneFinFunc(object?[]? args);

    public delegate void SceneReplaceFunc();

    /// <param name="p_replacefunc">Called if another call replaces this one or is kept instead.</param>
    /// <param name="p_needLoading">Whether the loading screen stays until the call has run.</param>
    public sealed record SceneCall(SceneFinFunc p_func, object?[]? p_args, SceneCallPriority p_priority, SceneReplaceFunc? p_replacefunc, bool p_needLoading);

    SceneCall? m_sceneFunc;

    public bool getIsHaveSceneChangedFunc() => m_sceneFunc is not null;

    /// <summary>Schedules a call. Replaces the one that is already waiting, unless that has a higher priority.</summary>
    public void addSceneChangedFunc(SceneFinFunc backfunc, object?[]? args, SceneCallPriority priority, SceneReplaceFunc? replacefunc, bool needLoading)
    {
        if (m_sceneFunc is { } waiting && waiting.p_priority > priority)
        {
            replacefunc?.Invoke();
            return;
        }
        var displaced = m_sceneFunc;
        m_sceneFunc = new(backfunc, args, priority, replacefunc, needLoading);
        displaced?.p_replacefunc?.Invoke();
    }

    /// <summary>Runs the waiting call, if any, once the town is ready for the player.</summary>
    public void callSceneChangedFunc(bool isfirstJoin)
    {
        m_isfirstFin |= isfirstJoin;
        if (m_sceneFunc is { } call) Run(call);
        else if (!GuideManager.Instance.IsTeaching && !SceneManager.Instance.getIsInBattleScene())
        {
            FlyWordManager.Instance.addOnChangeSceneFin();
            SmallTipsManager.Instance.OnChangeSceneFin();
        }
        if (!GuideManager.Instance.IsTeaching && SceneManager.Instance.P_IsInMainCity) SendBackHomeMsg();
    }

    /// <summary>Whether the player still has to see what happened while they were away.</summary>
    bool isJustBack;

    bool IHomeNews.IsNews => isJustBack && (InterruptedFight.IsPending || SettingManager.Instance.HasNewTitle);

    void IHomeNews.Tell()
    {
        isJustBack = false;
        InterruptedFight.ShowNotice();
        SettingManager.Instance.OpenNewTitle();
    }

    /// <summary>
    /// Called when the player first sees the town in this session. Shows all news, unless the tutorial or a scheduled call comes first. What happened
    /// while the player was away is then shown later.
    /// </summary>
    public void callWhenFirstInMainCity()
    {
        m_isfirstFin = isJustBack = true;
        OwnHero.Remember();
        var guide = GuideManager.Instance;
        if (BoolIsInGuide || guide.getIsGuiding() || guide.getIsCanTriggerEvent(GuideTriggerType.JoinScene, SceneDefine.SCENE_ID_MAINCITY) || getIsHaveSceneChangedFunc()) return;
        ((IHomeNews)this).Tell();
        SmallTipsManager.Instance.ShowSmallTipsOnFirstJoinGame();
        ZombieManager.Instance.OnFirstJoinGame();
        ActiveChargeManager.Instance.TestOpenChargeTips();
    }

    /// <summary>Runs the call, or drops it if the tutorial has a higher priority.</summary>
    void Run(SceneCall call)
    {
        try
        {
            if (GuideManager.Instance.IsTeaching)
            {
                if (call.p_priority < SceneCallPriority.GUIDE_HIGH) return;
                GuideManager.Instance.stopGuide();
            }
            call.p_func(call.p_args);
        }
        finally
        {
            m_sceneFunc = null;
        }
    }
}
