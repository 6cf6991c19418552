namespace Client;

// Handles fighters who join during the battle, and projectiles in flight.
public sealed partial class BattleCore
{
    readonly List<DynamicCall> m_dynamicCreating = [];
    readonly List<BattleBaseVitro> m_vitros = [];

    public enum DYNAMIC_CREATE_TYPE { RELIVE = 1, SUBSTITUTE = 2 }

    /// <param name="MinTime">The earliest battle time at which the fighter may enter the battle.</param>
    public sealed record DynamicCall(BattleBaseController p_controller, DYNAMIC_CREATE_TYPE p_createtype, int MinTime)
    {
        public bool p_isRevive => p_createtype == DYNAMIC_CREATE_TYPE.RELIVE;
    }

    public bool hasDynamic => m_dynamicCreating.Count > 0 || m_vitros.Count > 0;
    public bool GetHasDynamicController => m_dynamicCreating.Count > 0;

    public void addVitro(BattleBaseVitro vitro) => m_vitros.Add(vitro);

    void removeAllVitro()
    {
        m_vitros.ForEach(static vitro => vitro.dispose(true));
        m_vitros.Clear();
    }

    public bool GetIsCreatingController(int teamIndex, int posindex) =>
        m_dynamicCreating.Exists(call => call.p_controller.p_teamIndex == teamIndex && call.p_controller.p_position == posindex);

    /// <param name="hppercent">The health after the revival, in thousandths of the maximum.</param>
    public void ReviveDynamicController(int teamIndex, int posindex, int hppercent)
    {
        if (getCreatureInPos(teamIndex, posindex) is not { isDeadHp: true } fallen || GetIsCreatingController(teamIndex, posindex)) return;
        if (p_battledata.GetTeamHeroData(teamIndex, fallen.p_id) is not { } hero) return;
        var again = createController(posindex, teamIndex, hero.skillids, hero.skill_adds, hero.hero_info);
        again.ReInitHp(again.p_data.getValueInt64(AttrKeyDefine.ATTR_HPMAX) * hppercent / 1000);
        QueueNewFighter(again, DYNAMIC_CREATE_TYPE.RELIVE);
    }

    public void AddSubstituteDynamicController(int teamindex, int location, hero_bdata hero) =>
        QueueNewFighter(createController(location, teamindex, hero.skillids, hero.skill_adds, hero.hero_info), DYNAMIC_CREATE_TYPE.SUBSTITUTE);

    void QueueNewFighter(BattleBaseController fighter, DYNAMIC_CREATE_TYPE type)
    {
        // A revived fighter always waits for the same time, even if the fallen one has already disappeared. How long ago the fighter fell depends on how
        // quickly the player chose the last commands, so a replay could otherwise revive the fighter at a different point of the current turn.
        m_dynamicCreating.Add(new DynamicCall(fighter, type, type == DYNAMIC_CREATE_TYPE.RELIVE ? m_battleTime + BattleBaseController.DEAD_ACTION_TIME : 0));
        fighter.onJoinWorld();
        fighter.p_creature?.setVisible(false);
    }

    void updateDynamicThings(int FrameTime)
    {
        if (m_dynamicCreating.Count > 0)
        {
            // Waits until all fallen fighters whose positions are needed have disappeared. All new fighters then enter the battle at the same time.
            if (m_dynamicCreating.Exists(IsTooEarly)) return;
            DynamicCall[] calls = [.. m_dynamicCreating];
            foreach (var call in calls) AddToBattle(call);
            m_dynamicCreating.RemoveRange(0, calls.Length);
        }
        for (var i = 0; i < m_vitros.Count; i++) m_vitros[i].onUpdate(FrameTime);
        m_vitros.RemoveAll(static vitro => vitro.IsDispose);
    }

    bool IsTooEarly(DynamicCall call) =>
        m_battleTime < call.MinTime || getCreatureByLocation(call.p_controller.p_teamIndex, call.p_controller.p_locationIndex) is { DeadActionEnd: false };

    void AddToBattle(DynamicCall call)
    {
        var fighter = call.p_controller;
        fighter.p_teaminfo.RecordHeroChange();
        fighter.onSelfNewCreate();
        fighter.ShowArrival(call.p_isRevive);
        if (call.p_isRevive) fighter.p_teaminfo.reliveMember(fighter);
        else fighter.p_teaminfo.SubstitutMember(fighter);
        // Applies the auras of all living team members, including the new fighter's own, to the new fighter. This is necessary because an aura only
        // reaches the fighters who are in the team when the aura starts.
        foreach (var member in fighter.p_teaminfo.Living) member.p_battleDeActiveSkillManager.ShareAuras(fighter);
        m_creatures[fighter.p_id] = fighter;
        foreach (var member in fighter.p_teaminfo.Living) member.p_battleEffectMgr.apply_on_team_member_joined();
        fighter.p_teaminfo.UpdateWhenSomeOneRelive(fighter);
        RecalculateAttributes();
        if (p_chooseTarget is null or { isDeadHp: true }) DoAotuChooseTarget();
    }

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
            fighter.MoveToFormation();
            if (fighter.p_data.getValueInt32(AttrKeyDefine.ATTR_TYPE) != CreatureDefine.TYPE_BOSS) fighter.p_creature?.createHead();
        }
        m_scenarioHides.Clear();
    }
}
