namespace Client;

/// <summary>One step of the show around a battle. It moves, hides and sounds; the battle's rules never hear of it.</summary>
public abstract class ActionBase
{
    public bool IsActing { get; protected set; }
    public bool IsFininsh { get; protected set; }

    public virtual void TryStart() => IsActing = true;

    /// <param name="frameTime">Milliseconds.</param>
    public virtual void OnUpdate(int frameTime) { }

    public virtual void dispose() { }
}

public sealed class ActionWait(float timems) : ActionBase
{
    float m_runtimems;

    public override void OnUpdate(int frameTime)
    {
        m_runtimems += frameTime;
        IsFininsh = m_runtimems >= timems;
    }
}

/// <summary>An event that comes before the step begins counts.</summary>
public sealed class ActionWaitEvent : ActionBase
{
    int m_eventhandle;

    public ActionWaitEvent(EventCenterType eventtype)
    {
        m_eventhandle = Global.eventcenterMgr.register(eventtype, _ => IsFininsh = true);
    }

    public override void dispose()
    {
        if (m_eventhandle != 0) Global.eventcenterMgr?.unregister(m_eventhandle);
        m_eventhandle = 0;
    }
}

/// <summary>A full-screen banner: its template is loaded, plays once, and goes when the step is over.</summary>
public abstract class ActionBanner<T>(string path, Func<Node?> layer, int staytime = 0) : ActionBase where T : BattleBanner, new()
{
    readonly AsyncTemplate template = new($"Prefabs/UI/Battle/{path}.prefab");
    T? banner;
    bool isReady;
    int m_staytime;

    protected abstract void Play(T banner);

    public override void TryStart()
    {
        IsActing = true;
        template.Use(loaded =>
        {
            isReady = true;
            if (IsFininsh || loaded is null) return;
            banner = loaded.Create(layer()).GetOrAdd<T>();
            banner.Node.Active = true;
            Play(banner);
        });
    }

    public override void OnUpdate(int frameTime)
    {
        if (!isReady || banner is { } playing && playing.getIsPlaying()) return;
        m_staytime += frameTime;
        IsFininsh = m_staytime > staytime;
    }

    public override void dispose()
    {
        IsFininsh = true;
        banner?.Node.Destroy();
        banner = null;
        template.Release();
    }
}

public sealed class ActionBattleStart() : ActionBanner<BattleStartShow>("BattleShow/BattleStartTip", static () => UIManager.Instance.msgLayer)
{
    protected override void Play(BattleStartShow banner) => banner.playAction();
}

public sealed class ActionBossWarning() : ActionBanner<BattleBossWarningUI>("BattleShow/BattleMeetBossTip", static () => UIManager.Instance.wndLayer)
{
    protected override void Play(BattleBossWarningUI banner) => banner.playAction();
}

/// <param name="outpostid">Of the creature that is met.</param>
public sealed class ActionMeetMonster(int outpostid) : ActionBanner<BattleMeetBossShow>("BattleMeetBossShow", static () => UIManager.Instance.wndLayer, staytime: 500)
{
    protected override void Play(BattleMeetBossShow banner) => banner.playAction(outpostid);
}

/// <summary>A hero says something, while the show goes on.</summary>
public sealed class ActionHeroTalk(GOBaseCreature creature, string talkpath) : ActionBase
{
    public override void TryStart()
    {
        IsActing = IsFininsh = true;
        creature.playRoleSoundByModelId(talkpath, null);
    }
}

/// <summary>A script, up to its end.</summary>
public sealed class ActionScenario(int scenarioId) : ActionBase
{
    public override void TryStart()
    {
        IsActing = true;
        BattleManager.Instance.p_ScenarioMgr!.TriggerScenario(scenarioId, () => IsFininsh = true);
    }
}

/// <summary>A talk of the story, to be tapped through.</summary>
public sealed class ActionScenarioTalk(int talkId) : ActionBase
{
    public override void TryStart()
    {
        IsActing = true;
        GuideManager.Instance.OpenTalkWnd(talkId, () => IsFininsh = true);
    }
}
