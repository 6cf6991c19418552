namespace Client;

// The teams and their members. Teams are in the order in which they joined, and members in the order of their positions.
public sealed partial class BattleCore
{
    /// <summary>Builds both teams, the attackers first. This order must not change, because creating a team generates random numbers.</summary>
    public void prepareBattle(team_bdata attackTeam, team_bdata defenceTeam, byte[] randomKey)
    {
        if (randomKey.Length < 3) throw new InvalidDataException($"the random key of a battle has {randomKey.Length} bytes instead of 3");
        BattleRandom.seed(randomKey[0], randomKey[1], randomKey[2]);
        prepareBattleTeam(attackTeam, Faction.ATTACK);
        prepareBattleTeam(defenceTeam, Faction.DEFENCE);
        foreach (var team in m_teams) team.p_summoner.onJoinWorld();
        teamMembersForeach(member => member.onJoinWorld());
    }

    void prepareBattleTeam(team_bdata team, Faction faction)
    {
        if (getTeamInfo(team.index) is not null) throw new InvalidDataException($"two teams of a battle have the index {team.index}");
        var highest = team.members.Where(member => member.substitute_sign == 0).Select(member => (int)member.location).DefaultIfEmpty(1).Max();
        var made = new BattleTeamInfo(this, team.roleid, team.index, faction, Math.Max(1, highest));
        m_teams.Add(made);
        made.p_summoner = new BattleSummoner(this, team.index, team.team_skillids, team.amulet_skillid);
        foreach (var member in team.members)
        {
            if (member.substitute_sign != 0)
            {
                made.AddSubstitutemembers(member);
                continue;
            }
            var fighter = createController(member.location, team.index, member.skillids, member.skill_adds, member.hero_info);
            if (!m_creatures.TryAdd(fighter.p_id, fighter)) throw new InvalidDataException($"two fighters of a battle have the id {fighter.p_id}");
            made.addMember(fighter);
            // Hides the fighter until the opening animation.
            fighter.p_creature?.setVisible(false);
            if (faction == Faction.DEFENCE && IsBossRow(fighter)) p_bossController = fighter;
        }
    }

    static bool IsBossRow(BattleBaseController fighter) =>
        !fighter.P_IsPlayer && creature_proto.Instance.FindById(fighter.p_data.getValueInt32(AttrKeyDefine.ATTR_PROTOID))?.type == CreatureDefine.TYPE_BOSS;

    /// <summary>Creates a fighter from the server's data. Skills without a row in the table are left out.</summary>
    public BattleBaseController createController(int location, int teamIndex, int[] skillids, int[] skilladds, battle_o hero_o)
    {
        List<BattleHeroActiveSkillData> active = [];
        List<BattleDeActiveSkillData> passive = [];
        foreach (var id in skillids)
        {
            if (skill_proto.Instance.FindById(id) is null)
            {
                LoggerHelper.Error($"fighter {hero_o.objectid} has the skill {id}, which has no row in skill_proto");
                continue;
            }
            var skill = BaseSkillData.createSkillProtoData(id, 1);
            if (skilladds.Length > 0) skill.initDataByServer(id, 1, skilladds);
            if (skill is ActiveSkillData cast) active.Add(new BattleHeroActiveSkillData(cast, hero_o.objectid, false));
            else if (skill is BeActiveSkillData own) passive.Add(new BattleDeActiveSkillData(own, hero_o.objectid));
        }
        var data = DataOf(location, teamIndex, hero_o);
        return new BattleBaseController(this, location, teamIndex, data, MakeFigure?.Invoke(data), hero_o, active, passive);
    }

    BaseData DataOf(int location, int teamIndex, battle_o hero_o)
    {
        var data = new BaseData(hero_o.attrs, hero_o.objectid);
        data.init(AttrKeyDefine.ATTR_TEMP_HP, 0L);
        // Sets the monster's name only if there is a screen to show it.
        if (MakeFigure is not null && data.getValueInt32(AttrKeyDefine.ATTR_TYPE) != CreatureDefine.TYPE_PLAYER
            && creature_proto.Instance.FindById(data.getValueInt32(AttrKeyDefine.ATTR_PROTOID)) is { } row)
            data.init(AttrKeyDefine.ATTR_NAME, Text(row.namekey));
        data.init(AttrKeyDefine.ATTR_TEAM_INDEX, teamIndex);
        data.init(AttrKeyDefine.ATTR_LOCATION_INDEX, location);
        data.init(AttrKeyDefine.ATTR_IS_ATTACK, (int)teamIndex2Faction(teamIndex));
        return data;
    }

    public List<BattleTeamInfo> Teams => m_teams;

    public void teamMembersForeach(Action<BattleBaseController> action, int teamIndex = TEAM_INDEX_NULL)
    {
        foreach (var team in TeamsOf(teamIndex)) team.getMembers().ForEach(action);
    }

    IEnumerable<BattleTeamInfo> TeamsOf(int teamIndex) => m_teams.Where(team => teamIndex == TEAM_INDEX_NULL || team.p_index == teamIndex);

    internal IEnumerable<BattleBaseController> Living => m_teams.SelectMany(static team => team.Living);

    public void teamMembersForeachByFaction(Action<BattleBaseController> action, Faction faction)
    {
        foreach (var team in m_teams.Where(team => faction == Faction.NULL || team.p_faction == faction)) team.getMembers().ForEach(action);
    }

    // Uses a loop, since every step calls this method often, and a query would allocate memory each time.
    public BattleTeamInfo? getTeamInfo(int teamIndex)
    {
        foreach (var team in m_teams)
        {
            if (team.p_index == teamIndex) return team;
        }
        return null;
    }

    public BattleTeamInfo getSelfTeamInfo() => getTeamInfo(BattleDefine.BATTLE_TEAM_ATTACK_INDEX)!;
    public BattleBaseController? getCreatureById(long id) => m_creatures.GetValueOrDefault(id);
    public List<BattleBaseController> getTeamAllController(int teamIndex) => getTeamInfo(teamIndex)?.getMembers().FindAll(member => !member.isDeadHp) ?? [];
    public List<BattleBaseController> getTeamAllControllerWithDead(int teamIndex) => [.. getTeamInfo(teamIndex)?.getMembers() ?? []];

    public int getTeamAliveNum(int teamIndex) => TeamsOf(teamIndex).Sum(static team => team.GetAliveMemberNums());

    public Faction teamIndex2Faction(int teamIndex) => getTeamInfo(teamIndex)?.p_faction ?? Faction.NULL;
    public static Faction getOpposeFaction(Faction faction) => faction == Faction.ATTACK ? Faction.DEFENCE : Faction.ATTACK;
    /// <summary>Returns the index of the team that fights against the given one. The attackers have the index 1, and the defenders 2.</summary>
    public int getOpposeTeam(int teamIndex) => (int)getOpposeFaction(teamIndex2Faction(teamIndex));

    public BattleBaseController? getCreatureInPos(int teamIndex, int pos) => getTeamInfo(teamIndex)?.getMember(pos);

    /// <summary>Returns the last member with this position, living or dead.</summary>
    public BattleBaseController? getCreatureByLocation(int teamIndex, int location)
    {
        BattleBaseController? found = null;
        teamMembersForeach(member => found = member.p_locationIndex == location ? member : found, teamIndex);
        return found;
    }

    public long getTotalFightByFaction(Faction faction)
    {
        var sum = 0L;
        teamMembersForeachByFaction(member => sum += member.isDeadHp ? 0 : member.p_data.getValueInt64(AttrKeyDefine.ATTR_FIGHTFORCE), faction);
        return sum;
    }

    /// <summary>Returns the weaker side, or the defenders if both sides are equally strong.</summary>
    [ForScripts] public Faction getTotalFightLowerFaction() =>
        getTotalFightByFaction(Faction.ATTACK) < getTotalFightByFaction(Faction.DEFENCE) ? Faction.ATTACK : Faction.DEFENCE;

    [ForScripts] public long getTeamRoleId(int teamIndex) => getTeamInfo(teamIndex)?.p_roleId ?? 0;
    [ForScripts] public int getTeamAllControllerNum(int teamIndex) => getTeamAllController(teamIndex).Count;
    [ForScripts] public List<BattleBuff> getCreatureAddBuffs(long id) => getCreatureById(id)?.p_buffMgr.getAllBuffs() ?? [];
}
