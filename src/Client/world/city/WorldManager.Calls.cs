namespace Client;

// What another feature leaves to be done once the city is on the screen: one call at a time.
public sealed partial class WorldManager
{
    public enum SceneCallPriority
    {
        BACK_WND = 0,
        CLICK_WND = 1,
        /// <summary>Also runs while the tutorial does, and ends it.</summary>
        GUIDE_HIGH = 2,
    }

    public delegate void SceneFinFunc(object?[]? args);

    public delegate void SceneReplaceFunc();

    /// <param name="p_replacefunc">Runs when another call takes the place, or this one gets none.</param>
    /// <param name="p_needLoading">The screen stays covered until the call has run.</param>
    public sealed record SceneCall(SceneFinFunc p_func, object?[]? p_args, SceneCallPriority p_priority, SceneReplaceFunc? p_replacefunc, bool p_needLoading);

    SceneCall? m_sceneFunc;

    public bool getIsHaveSceneChangedFunc() => m_sceneFunc is not null;

    /// <summary>Takes the place of a call that waits, unless that one matters more.</summary>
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

    /// <summary>The city is ready for the player.</summary>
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

    /// <summary>The player has not heard yet what has happened while he was away.</summary>
    bool isJustBack;

    bool IHomeNews.IsNews => isJustBack && (InterruptedFight.IsUntold || SettingManager.Instance.HasNewTitle);

    void IHomeNews.Tell()
    {
        isJustBack = false;
        InterruptedFight.Tell();
        SettingManager.Instance.OpenNewTitle();
    }

    /// <summary>The first sight of the city in this session is over. Unless a lesson or another window comes now, the player hears what is new. What he has missed is told after them.</summary>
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

    /// <summary>The tutorial drops what matters less than itself.</summary>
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
