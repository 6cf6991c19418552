using static Shared.BattleDefine;

namespace Client;

/// <summary>A team: its members by position, its substitutes, its commander, its turns and its beads. Team 1 is the player's own.</summary>
public sealed partial class BattleTeamInfo
{
    readonly List<BattleBaseController> m_members = [];
    /// <summary>Fallen members who have already been replaced but are still visible, because they have not faded yet.</summary>
    readonly List<BattleBaseController> m_unlogicmembers = [];
    readonly List<BattleBaseController> m_besubstitutemembers = [];
    readonly List<hero_bdata> m_substitutemembers = [];
    readonly List<int> m_creatingsubstitutepos = [];
    readonly OrderedDictionary<int, int> m_needrelivemembers = [];
    readonly Dictionary<long, int> m_hadrelivemembertimes = [];
    bool m_bepvebreakthrough;

    public BattleTeamInfo(BattleCore core, long roleId, int index, BattleCore.Faction faction, int maxlocation)
    {
        p_core = core;
        p_roleId = roleId;
        p_index = index;
        p_faction = faction;
        p_initTeamMaxLocation = maxlocation;
        p_battlerandom.seed(BattleRandom.uniform(255), BattleRandom.uniform(255), BattleRandom.uniform(255));
        InitSpecialGuideData();
    }

    public BattleCore p_core { get; }
    /// <summary>The ID of the player who owns the team, or 0 for monsters.</summary>
    public long p_roleId { get; }
    public int p_index { get; }
    public BattleCore.Faction p_faction { get; }
    public int p_initTeamMaxLocation { get; }
    public BattleSummoner p_summoner { get; internal set; } = null!;
    public BattleTeamRandom p_battlerandom { get; } = new();
    public Vector3Ext location => BattleFormation.CenterOf(p_index);
    public bool p_isDown { get; set; }
    public long p_totalHp { get; private set; }

    public bool GetIsSelfTeam() => p_index == BATTLE_TEAM_ATTACK_INDEX;
    /// <summary>Whether the team consists of monsters. Monsters have no beads. The battle itself chooses their commands.</summary>
    public bool GetIsMonsterTeam() => p_roleId == 0 && p_core.getIsPVEBattle;

    public List<BattleBaseController> getMembers() => m_members;
    public IEnumerable<BattleBaseController> Living => m_members.Where(static member => !member.isDeadHp);
    public List<hero_bdata> getSubstituteMembers() => m_substitutemembers;
    public int getAllMembersWithSubstitu() => m_members.Count + m_substitutemembers.Count;
    public List<BattleBaseController> getWithBeSubstituteMembers() => [.. m_members, .. m_besubstitutemembers];
    public List<BattleBaseController> AllMembers => [.. m_members.Union(m_besubstitutemembers).Union(m_unlogicmembers)];
    public BattleBaseController? getMember(int location) => m_members.Find(member => member.p_position == location);
    public BattleBaseController? getMemberById(long heroId) => m_members.Find(member => member.p_id == heroId);

    public int GetAliveMemberNums() => Living.Count();

    public void addMember(BattleBaseController member)
    {
        p_totalHp += member.p_data.getCurHp();
        Insert(member);
    }

    /// <summary>Adds a revived member, which is a new object and replaces the fallen one.</summary>
    public void reliveMember(BattleBaseController member)
    {
        if (getMember(member.p_position) is { } old) Retire(old);
        Insert(member);
    }

    public void SubstitutMember(BattleBaseController member)
    {
        m_creatingsubstitutepos.Remove(member.p_locationIndex);
        if (getMember(member.p_position) is { } old)
        {
            m_besubstitutemembers.Add(old);
            Retire(old);
        }
        Insert(member);
        member.PlaySubstituteAction();
    }

    public void AddSubstitutemembers(hero_bdata hero) => m_substitutemembers.Add(hero);
    public int GetLeftSubstituteMembeNums() => m_bepvebreakthrough ? 0 : m_substitutemembers.Count;

    /// <summary>Replaces fallen members with substitutes. Returns whether any member was replaced.</summary>
    public bool CheckAndDoSubstituteMember()
    {
        if (m_substitutemembers.Count == 0) return false;
        var hasBegun = false;
        foreach (var member in m_members)
        {
            if (m_substitutemembers.Count == 0) break;
            if (!member.isDeadHp || m_creatingsubstitutepos.Contains(member.p_locationIndex)) continue;
            m_creatingsubstitutepos.Add(member.p_locationIndex);
            var next = m_substitutemembers[0];
            m_substitutemembers.RemoveAt(0);
            p_core.AddSubstituteDynamicController(p_index, member.p_locationIndex, next);
            hasBegun = true;
        }
        if (hasBegun) p_core.p_screen?.onMonsterLeftSubstituteMemberChange();
        return hasBegun;
    }

    public void OnCreatureDestroy(BattleBaseController member) => m_unlogicmembers.Remove(member);

    public BattleBaseEffect? GetTeamEffect(int effecttype) =>
        Living.Select(member => member.p_battleEffectMgr.getEffect(effecttype)).FirstOrDefault(static effect => effect is not null);

    public BattleBuff? GetTeamMemberBuff(int buffId, out BattleBaseController? carrier)
    {
        carrier = Living.FirstOrDefault(member => member.p_buffMgr.getHadBuff(buffId));
        return carrier?.p_buffMgr.getBuffById(buffId);
    }

    /// <summary>
    /// Whether no member in the front positions is alive. Living members further back do not count, since they cannot continue the battle alone.
    /// </summary>
    public bool GetIsFieldEmpty => m_members.TrueForAll(static member => member.isDead || member.p_position > TEAM_POSITION_DOWN_CHECK);
    /// <summary>Whether the team is beaten: no member in the front positions is alive, and no substitute is left.</summary>
    public bool GetIsTeamDown() => m_creatingsubstitutepos.Count == 0 && GetLeftSubstituteMembeNums() == 0 && GetIsFieldEmpty;

    public long getTotalHpMax() => m_members.Where(member => !member.isDead).Sum(member => member.p_data.getValueInt64(AttrKeyDefine.ATTR_HPMAX));

    [ForScripts] public int getLoseHpPercent() =>
        p_totalHp == 0 ? 0 : (int)((p_totalHp - m_members.Where(member => !member.isDead).Sum(member => member.p_data.getCurHp())) * 100 / p_totalHp);

    /// <summary>Kills all members of this team. Called when the player has won the wave with a breakthrough (an attack by the whole team).</summary>
    public void SetBePVEBreakThrough()
    {
        m_bepvebreakthrough = true;
        foreach (var member in Living)
        {
            member.p_data.update(AttrKeyDefine.ATTR_HP, 0L);
            member.updateDeadStatu();
        }
    }

    public bool GetIsBePVEBreakThrough() => m_bepvebreakthrough;

    public bool GetIsHadReliveShow =>
        m_members.Exists(static member => member.GetIsNeedShowRelive) || m_unlogicmembers.Exists(static member => member.GetIsNeedShowRelive);

    // Revivals after the last member has fallen

    public void AddMemberToReliveWhenNearTeamDown(long heroId, int position, int percent)
    {
        m_hadrelivemembertimes[heroId] = GetMemberHadReliveTimes(heroId) + 1;
        m_needrelivemembers.TryAdd(position, percent);
    }

    public int GetMemberHadReliveTimes(long heroId) => m_hadrelivemembertimes.GetValueOrDefault(heroId);
    public void ClearMemberRelives() => m_needrelivemembers.Clear();

    public void ReliveNeedReliveMembers()
    {
        foreach (var (position, percent) in m_needrelivemembers.ToArray()) p_core.ReviveDynamicController(p_index, position, percent);
        ClearMemberRelives();
    }

    public void onStartBattle()
    {
        foreach (var member in m_members) member.onStartBattle();
        m_actioncommands.Clear();
        InitSelfActionUnit();
    }

    /// <summary>Prepares the player's team for the next wave. Not called for the enemy team, since each wave has a new one.</summary>
    public void onReStartBattle()
    {
        // Applies the commander's new skills first, since some of them act when a wave begins.
        p_summoner.onReStartBattle();
        foreach (var member in m_members) member.onReStartBattle();
        p_summoner.RefundUnusedSkills(m_actioncommands.Count(static command => command.p_commandtype == BattleTeamInfoActionCommand.BattleTeamInfoActionCommandType.TEAM_SKILL));
        m_actioncommands.Clear();
        p_roundactiontimes = p_roundhadRunactiontimes = p_beforeenemyhadsetactiontimes = p_beforemonsterhadrunactiontimes = p_beforemonstermaxactiontimes = 0;
        p_lastcostunitnums = -1;
        p_thiscostunitnums = 0;
        m_commandsetformIndex = m_commandsettoIndex = -1;
        SetNewBreakScheme();
        if (GetIsSelfTeam()) p_core.p_screen?.OnBattleWaveEnd();
    }

    public void OnBigRoundIn()
    {
        foreach (var (index, member) in Living.Index()) member.OnBigRoundIn(index == 0);
    }

    public void procClearToNext()
    {
        p_summoner.procClearToNext();
        foreach (var member in Living) member.procClearToNext();
    }

    public void procBattleEnd(bool isWin)
    {
        p_summoner.p_buffMgr.clearAll(true);
        foreach (var member in Living) member.procBattleEnd(isWin);
    }

    public void updateBattleReflect(int step)
    {
        p_summoner.onUpdateBattleReflect();
        foreach (var member in m_members) member.onUpdateReflect(step);
    }

    public void updateBattle(int step)
    {
        p_summoner.onUpdate(step);
        foreach (var member in m_members) member.onUpdate(step);
        // Also updates dead members until their figures have faded. Loops backwards, because faded members are removed from the list.
        for (var i = m_unlogicmembers.Count - 1; i >= 0; i--) m_unlogicmembers[i].creatureUpdate(step);
    }

    void Insert(BattleBaseController member)
    {
        var index = m_members.FindIndex(each => each.p_position > member.p_position);
        m_members.Insert(index < 0 ? m_members.Count : index, member);
    }

    void Retire(BattleBaseController old)
    {
        m_members.Remove(old);
        m_unlogicmembers.Add(old);
    }
}
