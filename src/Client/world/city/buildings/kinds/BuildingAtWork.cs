namespace Client;

/// <summary>
/// The base class for buildings that show an effect during their work, such as a production. The effect can change with the building's level.
/// </summary>
public abstract class BuildingAtWork(BuildingVo data) : BuildingWithModel(data)
{
    BaseEffect? effect;
    int m_effectId;

    protected abstract bool IsAtWork { get; }

    public override void OnFuncUpdateChange()
    {
        if (IsAtWork) AddEffect();
        else BaseEffect.End(ref effect);
    }

    protected override void _initShowState(bool isfirst)
    {
        // Clears the reference to the effect, which has disappeared together with the previous model.
        BaseEffect.End(ref effect);
        base._initShowState(isfirst);
    }

    public override void ToDestroy()
    {
        BaseEffect.End(ref effect);
        base.ToDestroy();
    }

    void AddEffect()
    {
        var id = building_level_proto.Instance.Find($"{m_data.p_type}_{m_data.p_level}")?.func_effectId ?? 0;
        if (id == 0 || (id == m_effectId && effect is not null) || p_buildingModel is not { p_ModelNode: not null } model) return;
        BaseEffect.End(ref effect);
        m_effectId = id;
        effect = EffectManager.Instance.createEffectByModel(id, model, false);
        effect?.play(null, GetEffectScale(), 1, false);
    }
}
