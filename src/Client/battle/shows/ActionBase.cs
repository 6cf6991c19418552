namespace Client;

/// <summary>
/// Base class for an action in the show before or after a battle, such as a movement or a sound. The show has no effect on the battle itself.
/// </summary>
public abstract class ActionBase
{
    public bool IsActing { get; protected set; }
    public bool IsFininsh { get; protected set; }

    public virtual void TryStart() => IsActing = true;

    /// <param name="frameTime">The time since the previous call, in milliseconds.</param>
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

/// <summary>Waits for an event. If the event occurs after this object was created but before the wait begins, the action ends immediately.</summary>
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

/// <summary>Plays a full-screen banner once. The banner is removed when all actions of this step of the show have ended.</summary>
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

/// <param name="outpostid">The ID of a creature, not of an outpost.</param>
public sealed class ActionMeetMonster(int outpostid) : ActionBanner<BattleMeetBossShow>("BattleMeetBossShow", static () => UIManager.Instance.wndLayer, staytime: 500)
{
    protected override void Play(BattleMeetBossShow banner) => banner.playAction(outpostid);
}

/// <summary>Plays a hero's voice line without waiting for its end.</summary>
public sealed class ActionHeroTalk(GOBaseCreature creature, string talkpath) : ActionBase
{
    public override void TryStart()
    {
        IsActing = IsFininsh = true;
        creature.playRoleSoundByModelId(talkpath, null);
    }
}

public sealed class ActionScenario(int scenarioId) : ActionBase
{
    public override void TryStart()
    {
        IsActing = true;
        BattleManager.Instance.p_ScenarioMgr!.TriggerScenario(scenarioId, () => IsFininsh = true);
    }
}

/// <summary>Shows a dialogue of the story and waits until the player has read it.</summary>
public sealed class ActionScenarioTalk(int talkId) : ActionBase
{
    public override void TryStart()
    {
        IsActing = true;
        GuideManager.Instance.OpenTalkWnd(talkId, () => IsFininsh = true);
    }
}
