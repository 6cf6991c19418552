namespace Client;

// What scripts may do with the battle.
public sealed partial class BattleCore
{
    /// <summary>Who comes only when a script lets him.</summary>
    public List<BattleBaseController> m_scenarioHides { get; } = [];

    /// <summary>A script has the word. The battle itself does not look at it.</summary>
    public bool IsScenarioControl { get; set; }

    public void ScenarioShow()
    {
        foreach (var fighter in m_scenarioHides)
        {
            fighter.p_teaminfo.addMember(fighter);
            m_creatures[fighter.p_id] = fighter;
            fighter.onStartBattle();
            fighter.p_creature?.setVisible(true);
            fighter.PutInPlace();
            if (fighter.p_data.getValueInt32(AttrKeyDefine.ATTR_TYPE) != CreatureDefine.TYPE_BOSS) fighter.p_creature?.createHead();
        }
        m_scenarioHides.Clear();
    }
}
