namespace Client;

// Script commands for single creatures. The first argument is the creature's ID. Missing creatures are skipped.

static class ScenarioConstants
{
    public const string Idle = "idle_battle", Run = "run";
    public const float Thousandth = 0.001f;
}

/// <summary>Plays an animation. Arguments: the creature, the animation, and 0 to wait for its end.</summary>
public sealed class SACreatureAction(scenario_protoItem row, string[] args) : BaseSA(row, args)
{
    public override void Start()
    {
        var (action, isAwaited) = (Text(2), Number(3) == 0);
        if (getCreature(Number(1)) is { IsLoadingModel: false } model) model.FatchActionController().setAction(action, isAwaited ? _ => PlayIdle(model) : null);
        else isAwaited = false;
        if (!isAwaited) setFininsh();
    }

    void PlayIdle(BaseModel model)
    {
        if (!IsDispose) model.FatchActionController().setAction(ScenarioConstants.Idle, null);
        setFininsh();
    }
}

/// <summary>Creates a creature. Arguments: the creature's ID, which must be above 1000, its model and its position.</summary>
public sealed class SACreatureCreate(scenario_protoItem row, string[] args) : BaseSA(row, args)
{
    const int OwnPriority = -1;

    public override void Start()
    {
        var (id, point) = (Number(1), Point(3));
        var model = ModelCacheManager.Instance.loadFromCacheOrCreate(Number(2), float.NaN, BaseModel.ModelType.NORMAL, 0, 0);
        model.asyncCreateModel(() =>
        {
            if (IsDispose)
            {
                ModelCacheManager.Instance.release(model, OwnPriority);
                return;
            }
            (model.p_ModelNode!.Position, model.p_ModelNode.Rotation) = (point.Position, point.Rotation);
            setScenarioCreature(id, model);
            setFininsh();
        });
    }
}

public sealed class SACreatureDestroy(scenario_protoItem row, string[] args) : BaseSA(row, args)
{
    public override void Start()
    {
        removeScenarioCreature(Number(1));
        setFininsh();
    }
}

/// <summary>Sets whether scripts control a creature. Arguments: the creature, and 1 for yes.</summary>
public sealed class SACreatureCtl(scenario_protoItem row, string[] args) : BaseSA(row, args)
{
    public override void Start()
    {
        getBattleCreature(Number(1))?.IsScenarioControl = Number(2) == 1;
        setFininsh();
    }
}

/// <summary>Plays a visual effect on a creature. Arguments: the creature, the effect, and its scale in thousandths.</summary>
public sealed class SACreatureFX(scenario_protoItem row, string[] args) : BaseSA(row, args)
{
    public override void Start()
    {
        if (getCreature(Number(1)) is { } model)
            EffectManager.Instance.createEffectByModel(Number(2), model)?.play(scale: Number(3) * ScenarioConstants.Thousandth);
        setFininsh();
    }
}

/// <summary>Does nothing, since creatures cast skills only in their own turns. Arguments: the creature and the skill.</summary>
public sealed class SACreatureSkill(scenario_protoItem row, string[] args) : BaseSA(row, args);

/// <summary>Plays a sound at a creature. Arguments: the creature and the sound.</summary>
public sealed class SASound(scenario_protoItem row, string[] args) : BaseSA(row, args)
{
    public override void Start()
    {
        getBattleCreature(Number(1))?.p_creature?.playSkillSound(Text(2), false);
        setFininsh();
    }
}

/// <summary>Moves a creature. Arguments: the creature, the duration in milliseconds and the destination.</summary>
public sealed class SACreatureMove(scenario_protoItem row, string[] args) : BaseSA(row, args)
{
    BaseModel? model;
    Vector3 from, to;
    float m_time, m_curTime;

    public override void Start()
    {
        to = Point(3).Position;
        m_time = Number(2);
        model = getCreature(Number(1));
        if (model?.p_ModelNode is not { } node)
        {
            setFininsh();
            return;
        }
        from = node.Position;
        if (m_time == 0)
        {
            SetPosition(to);
            setFininsh();
            return;
        }
        node.WorldAngles = node.WorldAngles with { Y = UtilsGame.caclLookAtAngleY(from, to) };
        model.simplePlayAction(ScenarioConstants.Run, false);
    }

    protected override void onUpdateFinish(int frameTime)
    {
        m_curTime += frameTime;
        SetPosition(Vector3.Lerp(from, to, Math.Min(1, m_curTime / m_time)));
        if (m_curTime <= m_time) return;
        model!.simplePlayAction(ScenarioConstants.Idle, false);
        setFininsh();
    }

    void SetPosition(Vector3 position)
    {
        model!.p_ModelNode?.Position = position;
        HeadManager.Instance.update();
    }
}

/// <summary>Plays a visual effect at a point. Arguments: the effect, the point, and the scale in thousandths.</summary>
public sealed class SAWorldFX(scenario_protoItem row, string[] args) : BaseSA(row, args)
{
    public override void Start()
    {
        var point = Point(2);
        EffectManager.Instance.createWorldEffect(Number(1), point.Position, point.WorldAngles, needCache: false)?.play(scale: Number(3) * ScenarioConstants.Thousandth);
        setFininsh();
    }
}
