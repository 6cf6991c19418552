namespace Client;

// Lets features schedule an action, such as opening a window, for the time when the town is visible. Only one action can be scheduled at a time.
public sealed partial class WorldManager
{
    public enum SceneCallPriority
    {
        BACK_WND = 0,
        CLICK_WND = 1,
        /// <summary>An action with this priority runs even during a tutorial, and stops the tutorial.</summary>
        GUIDE_HIGH = 2,
    }

    public delegate void SceneFinFunc(object?[]? args);

    public delegate void SceneReplaceFunc();

    /// <summary>An action that is scheduled for the time when the town is visible.</summary>
    /// <param name="p_replacefunc">Called if this action is dropped in favour of a different one.</param>
    /// <param name="p_needLoading">Whether the loading screen stays until the action has run.</param>
    public sealed record SceneCall(SceneFinFunc p_func, object?[]? p_args, SceneCallPriority p_priority, SceneReplaceFunc? p_replacefunc, bool p_needLoading);

    SceneCall? m_sceneFunc;

    public bool getIsHaveSceneChangedFunc() => m_sceneFunc is not null;

    /// <summary>
    /// Schedules an action for the time when the town is visible. If another action is already scheduled, keeps only the one with the higher
    /// priority, or the new one if both have the same priority.
    /// </summary>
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

    /// <summary>
    /// Called when the town is ready for the player. Runs the scheduled action. If there is none, shows the messages that were held back while the
    /// town was loading.
    /// </summary>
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

    /// <summary>Whether the player has just started the game and has not yet seen what happened while the game was closed.</summary>
    bool hasJustStarted;

    bool IHomeNews.CanShow => hasJustStarted && (InterruptedFight.IsPending || SettingManager.Instance.HasNewTitle);

    void IHomeNews.Show()
    {
        hasJustStarted = false;
        InterruptedFight.ShowNotice();
        SettingManager.Instance.OpenNewTitle();
    }

    /// <summary>
    /// Called when the player enters the town for the first time in a session. Shows what happened while the game was closed, unless the tutorial or
    /// a scheduled action comes first.
    /// </summary>
    public void callWhenFirstInMainCity()
    {
        m_isfirstFin = hasJustStarted = true;
        OwnHero.Save();
        var guide = GuideManager.Instance;
        if (BoolIsInGuide || guide.getIsGuiding() || guide.getIsCanTriggerEvent(GuideTriggerType.JoinScene, SceneDefine.SCENE_ID_MAINCITY) || getIsHaveSceneChangedFunc())
            return;
        ((IHomeNews)this).Show();
        SmallTipsManager.Instance.ShowSmallTipsOnFirstJoinGame();
        ZombieManager.Instance.OnFirstJoinGame();
        ActiveChargeManager.Instance.TestOpenChargeTips();
    }

    /// <summary>Runs the scheduled action. During a tutorial, drops the action instead, unless its priority is GUIDE_HIGH.</summary>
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
