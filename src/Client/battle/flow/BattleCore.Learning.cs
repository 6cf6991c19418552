namespace Client;

// The skills that a team learns between two waves of an adventure.
public sealed partial class BattleCore
{
    /// <summary>Asks the player to choose a skill, and calls back when the next wave can start. Null if the battle runs without a screen.</summary>
    public Action<List<int>, Action>? OnChooseSkill { get; init; }

    public bool GetIsNeedChooseSkill() => Rules.TeamSkillsOfLevel is not null;

    /// <summary>Returns all skills that can be learnt on a level of an adventure.</summary>
    public static List<int> TeamSkillsOf(BattleManager.BattleType type, int level) => BattleRules.Of(type).TeamSkillsOfLevel?.Invoke(level) ?? [];

    /// <summary>
    /// Offers three random skills, or fewer if not enough are left. Without a player to ask, the team learns the first one, so that such battles
    /// always go the same way.
    /// </summary>
    void DoShowChooseSkillAction()
    {
        m_statu = BattleStatu.CHOOSE_TEAMSKILL;
        List<int> left = GetIsHadActionCommandBattle ? [] : [.. TeamSkillsOf(m_battletype, p_battledata.p_s_extra_args.FirstOrDefault())];
        foreach (var known in p_battledata.GetTeamSkillChooseIndexs()) left.Remove(known);
        if (left.Count > 0 && OnChooseSkill is { } ask)
        {
            ask([.. GameUtils.getRandomList(left.Count).Take(BattleDefine.BATTLE_INSTANCE_EXPLORE_TEAMSKILL_NUM).Select(place => left[place]).Order()], GoOn);
            return;
        }
        AddChooseSkillId(GetIsHadActionCommandBattle ? p_battledata.GetChooseTeamSkillIndex() : left.FirstOrDefault());
        GoOn();
    }

    void GoOn()
    {
        // Records 0 if the question was closed without an answer, since the record needs one for each wave.
        if (!GetIsHadActionCommandBattle && p_battledata.GetTeamSkillChooseIndexs().Count < p_battledata.p_currentdefendwave) AddChooseSkillId(0);
        OnNextWave?.Invoke();
    }

    /// <summary>Adds the skill that the player has chosen, or 0 for none. A replay already has its choices.</summary>
    public void AddChooseSkillId(int skillId)
    {
        if (!GetIsHadActionCommandBattle) p_battledata.recordChooseIndex(skillId);
        if (skillId <= 0) return;
        getSelfTeamInfo().p_summoner.AddChooseTeamSkill(skillId);
        p_screen?.AddChooseTeamSkill(skillId);
    }
}
