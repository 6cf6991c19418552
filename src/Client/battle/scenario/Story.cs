namespace Client;

// What is told, and what holds the battle meanwhile.

/// <summary>A talk, to be tapped through. With "light" behind it, the place stays as bright as it is.</summary>
public sealed class SATalk(scenario_protoItem row, string[] args) : BaseSA(row, args)
{
    public int talkId => Number(1);

    public override void Start()
    {
        if (Has(2)) GuideManager.Instance.OpenTalkInLight(talkId, setFininsh);
        else GuideManager.Instance.OpenTalkWnd(talkId, setFininsh);
    }
}

/// <summary>A lesson of the tutorial. Without one there is nothing to wait for.</summary>
public sealed class SAGuide(scenario_protoItem row, string[] args) : BaseSA(row, args)
{
    public override void Start()
    {
        if (!GuideManager.Instance.TriggerEvent(GuideTriggerType.Scenario, setFininsh, Text(1))) setFininsh();
    }
}

/// <summary>Lets those come who were held back, or says whether scripts have the word.</summary>
public sealed class SABattleCtl(scenario_protoItem row, string[] args) : BaseSA(row, args)
{
    const int Takes = 1, GivesBack = 2, Brings = 3;

    public override void Start()
    {
        var id = Number(1);
        if (id is Takes or GivesBack) Battle?.IsScenarioControl = id == Takes;
        else if (id == Brings) Battle?.ScenarioShow();
        setFininsh();
    }
}

/// <summary>Holds the script for as long as a boss is announced.</summary>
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

/// <summary>The leader of the foes is named, over the whole screen.</summary>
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

/// <summary>A scene that plays by itself. It is over when its animation has played through.</summary>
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
