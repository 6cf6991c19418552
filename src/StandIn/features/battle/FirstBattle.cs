namespace StandIn;

/// <summary>The battle of the prologue. New players fight it with strong heroes whom they do not own.</summary>
public sealed class FirstBattle(Game game) : IFeature
{
    const int BattlegroundId = 7, Outpost = 253_000_001, Level = 40, StatFactor = 6, Active = 1, RewardAmount = 100;

    /// <summary>The random seed of the battle. It gives the heroes the pair of beads that the first lesson points at.</summary>
    static readonly byte[] key = [4, 2, 3];

    /// <summary>The heroes in order of position, as row IDs of servant_hero_proto.</summary>
    static readonly int[] heroes = [50101, 50201, 40201, 40101];
    static readonly int[][] waves = [[101_011, 101_016, 101_016, 101_016], [104_015, 113_013, 104_015], [160_011, 113_013]];

    readonly BattleSimulator field = new(game);

    public void Register(Routes on) => on.Msg<role_plot_battle_end_c2s>(static (role, _) => End(role));

    public void OnLogin(Role role)
    {
        if (!role.State<RoleRecord>().HasFinishedPrologue) SendBattle(role);
    }

    /// <summary>Gives the player resources for the first repairs, no matter whether the player has finished or skipped the battle.</summary>
    static void End(Role role)
    {
        var record = role.State<RoleRecord>();
        if (record.HasFinishedPrologue) return;
        record.HasFinishedPrologue = true;
        role.Give(ResourceTypeDefine.ELECTOR, RewardAmount);
    }

    public void SendBattle(Role role)
    {
        var attack = new team_bdata(1, role.Id, role.Display(), [.. heroes.Select(CreateStrongHero)], [], 0);
        var defense = field.Waves(new Stage { Waves = waves });
        // Removes the monsters' passive skills, since the client would interrupt the battle to explain them.
        foreach (var monster in defense.SelectMany(static wave => wave.members))
            monster.skillids = [.. monster.skillids.Where(skill => game.Table<skill_proto>().FindById(skill)?.type == Active)];
        role.Send(new plot_script_battle_data_s2c([attack], defense, key, BattlegroundId, Outpost));
    }

    hero_bdata CreateStrongHero(int id, int index)
    {
        var row = game.Table<servant_hero_proto>().FindById(id)!;
        return BattleMember.Of(1_000 + index, index + 1, [row.skill_1, row.skill_2, row.skill_3], new Dictionary<int, long>
        {
            [ATTR_STATE] = 1, [ATTR_TYPE] = CreatureDefine.TYPE_PLAYER, [ATTR_HERO_TYPE] = CreatureDefine.HEROTYPE_HERO, [ATTR_LEVEL] = Level, [ATTR_PROTOID] = id, [ATTR_CLOTH_DISPLAYID] = row.resId,
            [ATTR_ATTACK] = StatFactor * row.power, [ATTR_DEFENSE] = StatFactor * row.defense, [ATTR_HP] = StatFactor * row.hp, [ATTR_HPMAX] = StatFactor * row.hp,
            [ATTR_HIT] = row.hit, [ATTR_DODGE] = row.dodge, [ATTR_CRITICAL] = row.critica, [ATTR_DECRITICAL] = row.decritica, [ATTR_SPEED] = row.speed,
        });
    }
}
