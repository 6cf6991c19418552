namespace Client;

// Lets scripts control the battle.
public sealed partial class BattleCore
{
    /// <summary>Fighters who only appear when a script shows them.</summary>
    public List<BattleBaseController> m_scenarioHides { get; } = [];

    /// <summary>Whether a script controls the battle. The battle itself ignores this value.</summary>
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
