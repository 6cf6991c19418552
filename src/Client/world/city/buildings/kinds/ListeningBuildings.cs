/*
 * Keeps the signs above three town buildings up to date by passing game events on to m_head, which
 * is read at each event and skipped while null. Each building registers its handlers in its
 * constructor and ends them in ToDestroy before the base class cleans up. The infirmary also
 * starts or ends an effect when OnFuncUpdateChange runs, depending on whether TreatManager reports
 * a treatment for the building's id.
 */
namespace Client;

/// <summary>The arena: its sign tells when the player may fight again.</summary>
public sealed class BuildingMirror : BuildingWithModel
{
    readonly Listening news = new();

    public BuildingMirror(BuildingVo data) : base(data) => news.Add(EventCenterType.MIRROR_FIGHT_TIMES_UPDATE, _ => m_head?.OnMirrorTimesUpdate());

    public override void ToDestroy()
    {
        news.End();
        base.ToDestroy();
    }
}

/// <summary>The wishing pool: its sign tells when a wish is free.</summary>
public sealed class BuildingWishPool : BuildingWithModel
{
    readonly Listening news = new();

    public BuildingWishPool(BuildingVo data) : base(data)
    {
        news.Add(EventCenterType.WISHPOOL_DO_SUC_INSELF, _ => m_head?.OnWishpoolUpdate());
        news.Add(EventCenterType.WISHPOOL_RESET, _ => m_head?.OnWishpoolUpdate());
    }

    public override void ToDestroy()
    {
        news.End();
        base.ToDestroy();
    }
}

/// <summary>The infirmary: its sign tells when somebody could be healed, and an effect that somebody is.</summary>
public sealed class BuildingTreat : BuildingWithModel
{
    static readonly EventCenterType[] ofHeroes =
    [
        EventCenterType.SALLY_UPDATE_LIST, EventCenterType.SALLY_UPDATE_STATU, EventCenterType.TREAT_UPDATE, EventCenterType.CURE_HERO_FINISH, EventCenterType.EXPLORE_QUIT_SUC, EventCenterType.EXPLORE_ENTER_SUC,
    ];

    readonly Listening news = new();
    BaseEffect? m_treatingEffect;
    /// <summary>
    /// Keeps its value after the effect ends, so it only counts together with a non-null
    /// m_treatingEffect.
    /// </summary>
    int m_effectId;

    public BuildingTreat(BuildingVo data) : base(data)
    {
        foreach (var type in ofHeroes) news.Add(type, _ => m_head?.OnSallyUpdateToTreat());
    }

    public override void OnFuncUpdateChange()
    {
        base.OnFuncUpdateChange();
        if (TreatManager.Instance.GetIsTreatIngByBuilingId(m_data.p_id)) AddTreatingEffect();
        else End(ref m_treatingEffect);
    }

    public override void ToDestroy()
    {
        news.End();
        End(ref m_treatingEffect);
        base.ToDestroy();
    }

    void AddTreatingEffect()
    {
        var effect = building_level_proto.Instance.Find($"{m_data.p_type}_{m_data.p_level}")?.func_effectId ?? 0;
        // The id is 0 if the level has no entry. An effect with the same id plays on instead of
        // restarting, while a different id replaces it. Without a model node nothing is created,
        // and the next OnFuncUpdateChange during a treatment tries again.
        if (effect == 0 || (effect == m_effectId && m_treatingEffect is not null) || p_buildingModel is not { p_ModelNode: not null } model) return;
        End(ref m_treatingEffect);
        m_effectId = effect;
        m_treatingEffect = EffectManager.Instance.createEffectByModel(effect, model, false);
        m_treatingEffect?.play(null, GetEffectScale());
    }
}
