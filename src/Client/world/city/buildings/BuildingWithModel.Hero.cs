namespace Client;

// The hero at the building.
public partial class BuildingWithModel
{
    BuildingInterationCreature? m_interheroCreature;

    /// <summary>Adds a hero if the building works and is not under construction.</summary>
    public override void CreateInterHeroModel()
    {
        if (!IsFinishedLoad || m_interheroCreature is not null || !m_data.GetIsCanInterHero()) return;
        m_interheroCreature = BuildingCityManager.Instance.p_interationMgr.CreateBuildingHero(m_data);
        m_interheroCreature?.CreateCreature(PlaceHero);
    }

    public override void RemoveInterHero()
    {
        if (m_interheroCreature is not null) BuildingCityManager.Instance.p_interationMgr.RemoveInterHero(m_interheroCreature);
        m_interheroCreature = null;
    }

    /// <summary>Called when a hero has been placed at one of the building's positions.</summary>
    protected virtual void OnInterHeroAddToPosIndex(int index) { }

    void PlaceHero()
    {
        if (m_interheroCreature is not { } hero || m_buildingGo is null || building_interaction_proto.Instance.FindById(m_data.p_type) is not { } row) return;
        var place = row.hero_pos[row.hero_protoIds.IndexOf(hero.GetHeroData().getValueInt32(AttrKeyDefine.ATTR_PROTOID))];
        var name = string.Format(CultureInfo.InvariantCulture, CreatureDefine.BONE_BUILDING_ANIM_POS, place);
        hero.StandAt(UtilsGame.GetChild(m_buildingGo, name) ?? m_buildingGo, row.action_name);
        OnInterHeroAddToPosIndex(place);
    }
}
