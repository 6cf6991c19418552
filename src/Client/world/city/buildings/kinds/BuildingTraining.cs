namespace Client;

/// <summary>The training yard. A hero who practises there can be seen to do so.</summary>
public sealed class BuildingTraining(BuildingVo data) : BuildingWithModel(data)
{
    const int FirstPlace = 90_001, SecondPlace = 90_002, OtherPlaces = 90_003;

    BaseEffect? m_interEffect;

    public override void RemoveInterHero()
    {
        End(ref m_interEffect);
        base.RemoveInterHero();
    }

    protected override void OnInterHeroAddToPosIndex(int index)
    {
        base.OnInterHeroAddToPosIndex(index);
        if (m_interEffect is not null || p_buildingModel is not { p_ModelNode: not null } model) return;
        m_interEffect = EffectManager.Instance.createEffectByModel(GetEffectId(index), model, false);
        m_interEffect?.play();
    }

    static int GetEffectId(int index) => index switch { 1 => FirstPlace, 2 => SecondPlace, _ => OtherPlaces };
}
