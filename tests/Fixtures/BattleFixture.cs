using static Shared.AttrKeyDefine;

namespace Client.Tests.Battle;

/// <summary>
/// Base class for battle tests without a window. Tests create each fighter in one line. They use the game's own skills, or load additional table
/// rows.
/// </summary>
public abstract class BattleFixture : GameFixture
{
    public const int AttackSkill = 5010101, Cure = 5040102;

    /// <summary>The first of the skills that robots give to heroes. Their IDs are consecutive.</summary>
    protected const int FirstRobotSkill = 4001;
    /// <summary>The first of the skills that teams learn between waves. Their IDs are consecutive.</summary>
    protected const int FirstTeamSkill = 5001;

    protected BattleFixture() => LoadGameTables();

    /// <summary>Returns the IDs of a group of skills, which are numbered consecutively.</summary>
    /// <param name="first">The lowest ID.</param>
    protected static int[] SkillIdsFrom(int first) => [.. Enumerable.Range(first, 100).TakeWhile(static id => skill_proto.Instance.Find($"{id}") is not null)];

    /// <summary>Creates a fighter. A hero's ID is its position, and a monster's ID is its position plus 100.</summary>
    public static hero_bdata Fighter(int position, bool isMonster, int[] skills, params (int Key, long Value)[] attrs)
    {
        Dictionary<int, long> all = new()
        {
            [ATTR_STATE] = 1, [ATTR_TYPE] = isMonster ? CreatureDefine.TYPE_MONSTER : CreatureDefine.TYPE_PLAYER, [ATTR_LEVEL] = 1, [ATTR_CLOTH_DISPLAYID] = 50101,
            [ATTR_PROTOID] = isMonster ? 1 : 50101, [ATTR_ATTACK] = 1000, [ATTR_DEFENSE] = 100, [ATTR_HP] = 5000, [ATTR_HPMAX] = 5000,
        };
        foreach (var (key, value) in attrs) all[key] = value;
        return BattleMember.Of(isMonster ? position + 100 : position, position, skills, all);
    }

    public static hero_bdata Hero(int position, params (int Key, long Value)[] attrs) => Fighter(position, isMonster: false, [AttackSkill], attrs);
    public static hero_bdata Monster(int position, params (int Key, long Value)[] attrs) => Fighter(position, isMonster: true, [AttackSkill], attrs);

    /// <param name="waves">One team of defenders per wave.</param>
    public static BattleData Data(hero_bdata[] heroes, params hero_bdata[][] waves)
    {
        var data = new BattleData();
        data.initBattle(1, [Team(1, 7, heroes)], [.. waves.Select(wave => Team(2, 0, wave))], [1, 2, 3]);
        return data;
    }

    public static team_bdata Team(int index, long role, hero_bdata[] members) => new(index, role, new display_role(), members, [], 0);

    /// <summary>Starts a battle. The test advances it with <see cref="Step"/>.</summary>
    public static BattleCore Begin(BattleData data, BattleType type = BattleType.MAIN_QUEST) => Begin(data, new BattleCore(data, type));

    /// <summary>
    /// Starts a battle that runs without the player: heroes choose their actions automatically, and each wave is followed by the next.
    /// </summary>
    public static BattleCore BeginAuto(BattleData data, BattleCore core)
    {
        core.OnNextWave = () => NextWave(core);
        Begin(data, core).setIsAuto(true);
        return core;
    }

    public static void NextWave(BattleCore core)
    {
        BattleRun.NextWave(core);
        ShowAll(core);
    }

    public static BattleCore Begin(BattleData data, BattleCore core)
    {
        core.prepareBattle(data.p_attack[0], data.p_defense[0], data.p_random_key);
        core.OnTeamsReady();
        core.startWorld();
        ShowAll(core);
        return core;
    }

    static void ShowAll(BattleCore core) => core.teamMembersForeach(static member => member.p_creature?.setVisible(true));

    public static void Step(BattleCore core, int times = 1)
    {
        for (var i = 0; i < times; i++) core.onUpdate(BattleDefine.FRAME_TIME);
    }

    /// <summary>
    /// Replaces the beads on a team's board. "A" is a bead of the first hero, "B" one of the second, and so on. "w" is a wildcard that fits any hero.
    /// A "*" after a bead marks it as joined with its neighbour.
    /// </summary>
    public static void SetBeads(BattleTeamInfo team, string units)
    {
        var board = team.GetAllActionUnits();
        board.Clear();
        foreach (var unit in units)
        {
            if (unit == '*') board[^1].SetState(BattleDefine.BATTLE_ACTION_UNIT_STATE_JOINT);
            else if (unit == 'w') board.Add(new(BattleDefine.BATTLE_ACTION_UNIT_SPECIAL, 1, BattleDefine.BATTLE_ACTION_UNIT_STATE_NORMAL));
            else board.Add(new(BattleDefine.BATTLE_ACTION_UNIT_NORMAL, unit - 'A' + 1, BattleDefine.BATTLE_ACTION_UNIT_STATE_NORMAL));
        }
    }

    protected void LoadRows(Iproto table, params TableRow[] rows) => LoadTable(table, Samples.TableText(rows));
}
