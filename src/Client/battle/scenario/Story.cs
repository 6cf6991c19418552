namespace Client;

/// <summary>Shows a dialogue. With "light" as the second argument, the scene is not darkened.</summary>
public sealed class SATalk(scenario_protoItem row, string[] args) : BaseSA(row, args)
{
    public int talkId => Number(1);

    public override void Start()
    {
        if (Has(2)) GuideManager.Instance.OpenTalkWithoutDimming(talkId, setFininsh);
        else GuideManager.Instance.OpenTalkWnd(talkId, setFininsh);
    }
}

/// <summary>Starts a lesson of the tutorial and waits for its end. If the lesson does not start, the script continues.</summary>
public sealed class SAGuide(scenario_protoItem row, string[] args) : BaseSA(row, args)
{
    public override void Start()
    {
        if (!GuideManager.Instance.TriggerEvent(GuideTriggerType.Scenario, setFininsh, Text(1))) setFininsh();
    }
}

/// <summary>Argument: 1 marks the battle as controlled by scripts, 2 removes this mark, and 3 shows all fighters who are still hidden.</summary>
public sealed class SABattleCtl(scenario_protoItem row, string[] args) : BaseSA(row, args)
{
    const int TakeControl = 1, ReturnControl = 2, ShowFighters = 3;

    public override void Start()
    {
        var id = Number(1);
        if (id is TakeControl or ReturnControl) Battle?.IsScenarioControl = id == TakeControl;
        else if (id == ShowFighters) Battle?.ScenarioShow();
        setFininsh();
    }
}

/// <summary>Waits while a boss is announced. Argument: the duration in milliseconds.</summary>
public sealed class SABossApperaTip(scenario_protoItem row, string[] args) : BaseSA(row, args)
{
    float m_duration, m_curTime;

    public override void Start()
    {
        m_duration = Number(1);
        if (m_duration == 0) setFininsh();
    }

    protected override void onUpdateFinish(int frameTime)
    {
        m_curTime += frameTime;
        if (m_curTime >= m_duration) setFininsh();
    }
}

/// <summary>Shows the name of the enemies' leader across the screen.</summary>
public sealed class SABossMeet(scenario_protoItem row, string[] args) : BaseSA(row, args)
{
    ActionMeetMonster? m_show;

    public override void Start()
    {
        if (Battle?.p_bossController is { } boss)
        {
            m_show = new ActionMeetMonster(boss.p_data.getValueInt32(AttrKeyDefine.ATTR_PROTOID));
            m_show.TryStart();
        }
        else setFininsh();
    }

    protected override void onUpdateFinish(int frameTime)
    {
        m_show!.OnUpdate(frameTime);
        if (m_show.IsFininsh) setFininsh();
    }

    public override void dispose()
    {
        base.dispose();
        m_show?.dispose();
    }
}

/// <summary>Plays a cut-scene and waits until its animation has ended.</summary>
public sealed class SADirector(scenario_protoItem row, string[] args) : BaseSA(row, args)
{
    AsyncTemplate? m_curCutSceneTemplate;
    Node? m_curCutSceneGo;
    SADirectorController? m_curCutScene;

    public override void Start()
    {
        m_curCutSceneTemplate = new AsyncTemplate(PathManager.Instance.getSceneTemplatePath(Text(1)));
        m_curCutSceneTemplate.Use(template =>
        {
            m_curCutSceneGo = template?.Create();
            m_curCutScene = m_curCutSceneGo?.Add<SADirectorController>();
            if (m_curCutScene is null) setFininsh();
        });
    }

    protected override void onUpdateFinish(int frameTime)
    {
        if (m_curCutScene is { IsOver: true }) setFininsh();
    }

    public override void dispose()
    {
        base.dispose();
        if (m_curCutSceneGo.Exists()) m_curCutSceneGo.Destroy();
        m_curCutSceneTemplate?.Release();
    }
}
