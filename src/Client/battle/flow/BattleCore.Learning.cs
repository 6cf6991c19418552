namespace Client;

// What a team learns between two waves of an adventure.
public sealed partial class BattleCore
{
    /// <summary>Asks the player, and calls back when the next wave may come. None when nobody watches.</summary>
    public Action<List<int>, Action>? OnChooseSkill { get; init; }

    public bool GetIsNeedChooseSkill() => Rules.Lessons is not null;

    /// <summary>All that can be learnt on a level of an adventure.</summary>
    public static List<int> TeamSkillsOf(BattleManager.BattleType type, int level) => BattleRules.Of(type).Lessons?.Invoke(level) ?? [];

    /// <summary>Three skills by chance, or what is left of them. Without anybody to ask the first of all is learnt, so that such a battle always goes the same way.</summary>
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
        // Whatever made the question go: the record has an answer for each wave.
        if (!GetIsHadActionCommandBattle && p_battledata.GetTeamSkillChooseIndexs().Count < p_battledata.p_currentdefendwave) AddChooseSkillId(0);
        OnNextWave?.Invoke();
    }

    /// <summary>What the player has picked; 0 is nothing. A replay has its choices already.</summary>
    public void AddChooseSkillId(int skillId)
    {
        if (!GetIsHadActionCommandBattle) p_battledata.recordChooseIndex(skillId);
        if (skillId <= 0) return;
        getSelfTeamInfo().p_summoner.AddChooseTeamSkill(skillId);
        p_screen?.AddChooseTeamSkill(skillId);
    }
}
