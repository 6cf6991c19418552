namespace Client;

/// <summary>The Training Yard. If a hero trains there, shows an effect at the hero's position.</summary>
public sealed class BuildingTraining(BuildingVo data) : BuildingWithModel(data)
{
    /// <summary>Positions 1 and 2 in the yard have their own effects, and all other positions use the third one.</summary>
    const int EffectCount = 3;

    BaseEffect? m_interEffect;

    public override void RemoveInterHero()
    {
        BaseEffect.End(ref m_interEffect);
        base.RemoveInterHero();
    }

    protected override void OnInterHeroAddToPosIndex(int index)
    {
        if (m_interEffect is not null) return;
        m_interEffect = EffectManager.Instance.createEffectByModel(GameValueDefine.EFFECT_ID_BUILDING_TRAINING_EFFECT_1 + (index is 1 or 2 ? index : EffectCount) - 1, p_buildingModel!, false);
        m_interEffect?.play(null, 1, 1, false);
    }
}
