namespace StandIn;

/// <summary>Sets up battles and simulates them, either from a client's record or with both sides played by the computer.</summary>
sealed class BattleSimulator(Game game)
{
    const int Attack = 1, Defence = 2, MaxTraits = 4;

    /// <summary>Returns the start message of a battle between the team and the enemies of the stage.</summary>
    /// <param name="amulet">The player's amulet, or null.</param>
    public battle_data_init_s2c SetUp(Role role, Stage stage, IReadOnlyList<Combatant> team, BagItem? amulet = null)
    {
        var gifts = amulet is null ? null : AmuletBonuses.Of(game, amulet);
        hero_bdata[] heroes = [.. team.Select((hero, i) => hero.ToBattleData(i + 1, stage.Skills, gifts))];
        var attack = new team_bdata(Attack, role.Id, role.Display(), heroes, [.. stage.TeamSkills, .. gifts?.Skills ?? []], gifts?.MainSkill ?? 0);
        return new battle_data_init_s2c((byte)stage.Type, [attack], Defenders(stage), GameRandom.Key(),
            stage.InstanceId, [], [], [], stage.Outpost, (byte)(stage.HasWonBefore ? 1 : 0), stage.Finds, [stage.Level]);
    }

    team_bdata[] Defenders(Stage stage)
    {
        hero_bdata[] rivals = [.. stage.Rivals.Select(static (hero, i) => (hero, i))
            .Where(static rival => rival.hero.Health() > 0).Select(rival => rival.hero.ToBattleData(rival.i + 1, stage.Skills))];
        team_bdata[] all = rivals.Length == 0 ? Waves(stage) : [new team_bdata(Defence, stage.Rival, game.Role(stage.Rival).Display(), rivals, [], 0), .. Waves(stage)];
        Refusal.If(all.Length == 0, Refusal.NotFound);
        return all;
    }

    /// <summary>Returns the monsters of all waves, without those that fell in earlier fights.</summary>
    public team_bdata[] Waves(Stage stage) =>
    [
        .. stage.Waves.Select((wave, number) => wave.Select((row, i) => Monster(stage, row, Stage.IdOf(number, i), i + 1)).OfType<hero_bdata>().ToArray())
            .Where(static wave => wave.Length > 0).Select(static wave => new team_bdata(Defence, 0, new display_role(0, "", 0, 0, 0, 0), wave, [], 0)),
    ];

    hero_bdata? Monster(Stage stage, int id, long objectid, int position)
    {
        var row = RowOf(id);
        var monster = BattleMember.Of(row, objectid, position, stage.Health);
        monster.skillids = [.. row.skills, .. stage.TraitsOf(row)];
        var left = Array.Find(monster.hero_info.attrs, static number => number.key == ATTR_HP)!;
        var health = Convert.ToInt64(left.value) - stage.LostHealth.GetValueOrDefault(objectid);
        if (health <= 0) return null;
        left.value = health;
        return monster;
    }

    creature_protoItem RowOf(int monster) => game.Table<creature_proto>().GetRequired(monster);

    /// <summary>
    /// Returns the enemies to show before the battle. Normally lists each kind of monster once. In modes where monsters keep their wounds, lists
    /// every monster, since each has its own health.
    /// </summary>
    public battle_feature[] Features(Stage stage)
    {
        var isHealthTold = BattleRules.Of((BattleType)stage.Type).EnemiesStayWounded;
        var monsters = stage.Waves.SelectMany((wave, number) => wave.Select((row, i) => (Row: row, Id: Stage.IdOf(number, i))));
        if (!isHealthTold) monsters = monsters.DistinctBy(static monster => monster.Row);
        return
        [
            .. stage.Rivals.Select(static rival => rival.ToFeature()),
            .. monsters.Select(monster => Feature(RowOf(monster.Row), [.. stage.TraitsOf(RowOf(monster.Row)).Take(MaxTraits)],
                isHealthTold ? stage.Health : 0, stage.LostHealth.GetValueOrDefault(monster.Id))),
        ];
    }

    /// <param name="health">The monster's health before its first fight, in thousandths of its maximum. 0 if the client does not show the health.</param>
    static battle_feature Feature(creature_protoItem row, int[] traits, int health, long hurt)
    {
        var max = (long)row.hpmax * health / 1000;
        return new(row.Number, 0, row.level, 2 * row.power + 2 * row.defence + (int)(row.hpmax / 5), traits, max, Math.Max(0, max - hurt));
    }

    /// <summary>Replays a battle from the client's record. The result comes from this replay, not from the client.</summary>
    public BattleOutcome ReplayBattle(Battle battle, battle_result_c2s record)
    {
        game.ShareTables();
        var start = battle.ReadStart();
        List<int> learnable = [.. BattleRules.TeamSkillsOf((BattleType)start.battle_type, start.s_extra_args.FirstOrDefault())];
        Refusal.If(record.teamskillIndexs.Any(skill => skill != 0 && !learnable.Remove(skill)), Refusal.Failed);
        var data = DataOf(start);
        data.addSkillCommandSeqs(record.commands, record.teamskillIndexs, record.extra_args);
        return game.Battles.Replay(data, (BattleType)start.battle_type, GoalsOf(battle.Stage));
    }

    /// <summary>Simulates a battle in which the computer plays both sides. Stores nothing.</summary>
    public BattleOutcome Fight(Stage stage, IReadOnlyList<Combatant> team, BagItem? amulet = null)
    {
        game.ShareTables();
        return game.Battles.Fight(DataOf(SetUp(game.Role(team[0].Owner()), stage, team, amulet)), (BattleType)stage.Type, GoalsOf(stage));
    }

    IEnumerable<quest_protoItem> GoalsOf(Stage stage) => stage.LoanHeroGoalIds.Select(hope => game.Table<quest_proto>().GetRequired(hope));

    static BattleData DataOf(battle_data_init_s2c start)
    {
        var data = new BattleData();
        data.initBattle(start.instance_protoid, start.attack, start.defense, start.random_key, start.s_extra_args, battle_outpostid: start.battle_outpostid,
            iswon: start.is_won, stuffs: start.explore_stuffs);
        return data;
    }
}
