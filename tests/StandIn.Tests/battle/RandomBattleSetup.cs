using System.Globalization;
using Client;
using static Shared.AttrKeyDefine;

namespace StandIn.Tests;

/// <summary>
/// Creates random battles of any mode, with everything that heroes can have, such as robots, specialities and wounds. In a third of the battles, the
/// heroes have the highest possible levels.
/// </summary>
sealed class RandomBattleSetup(Role role, Random dice)
{
    const int MaxAmuletLevel = 60, MaxAmuletGrade = 6, MaxRobotEffect = 20, MaxChipLevel = 10;

    readonly Game game = role.Game;
    readonly bool isMaxed = dice.Next(3) == 0;

    T PickRandom<T>(IEnumerable<T> all) => dice.GetItems([.. all], 1)[0];

    /// <param name="min">The lowest possible value: 1 for levels, 0 for anything that a team may lack.</param>
    int RandomUpTo(int max, int min = 1) => isMaxed ? max : dice.Next(min, max + 1);

    bool IsIncluded() => isMaxed || dice.Next(2) == 0;

    public (Stage Stage, Combatant[] Team, BagItem? Amulet) Of(BattleType type)
    {
        role.Bag.Items.Clear();
        role.Company.Heroes.Clear();
        var team = RandomTeam(0);
        var stage = StageOf(type);
        stage.Type = (int)type;
        if (type == BattleType.ADVENTURE_ASSIST) team[^1] = team[^1].Lent(0);
        return (stage, team, IsIncluded() ? RandomAmulet() : null);
    }

    BagItem RandomAmulet()
    {
        var amulet = new BagItem { Proto = PickRandom(game.Table<amulet_proto>()._table).Number, Count = 1, Level = RandomUpTo(MaxAmuletLevel), Grade = (byte)RandomUpTo(MaxAmuletGrade, 0) };
        amulet.Skills = ItemRandomizer.DrawSkills(role, amulet.Proto);
        return amulet;
    }

    /// <summary>Returns one to four heroes, sometimes all of one class.</summary>
    Combatant[] RandomTeam(long firstId)
    {
        var rows = game.Table<servant_hero_proto>()._table.Where(static row => row.Isopen == 1).ToArray();
        if (dice.Next(5) == 0) rows = [.. PickRandom(rows.GroupBy(static row => row.attrtype))];
        dice.Shuffle(rows);
        return [.. rows.Take(dice.Next(1, 5)).Select((row, i) => Hero(row, firstId + i + 1))];
    }

    Combatant Hero(servant_hero_protoItem row, long id)
    {
        var hero = new Hero { Id = id, Proto = row.Number, BreakThroughs = RandomUpTo(row.break_add.Count, 0), Awakenings = RandomUpTo(row.weak_add.Count, 0), TrustLevel = RandomUpTo(5) };
        hero.Level = RandomUpTo(role.LevelCap(hero));
        hero.Specialities = new(row.specialids.Where(_ => IsIncluded()).ToDictionary(static one => one, one => RandomUpTo(Math.Max(1, HeroUtil.getmaxskillbyHeroid(row.Number, one)))));
        hero.RobotSlots = [Robot(row.Number), Robot(row.Number)];
        role.Company.Heroes.Add(hero);
        var fighter = Combatant.Of(role, hero);
        if (dice.Next(3) > 0) return fighter;
        fighter.LostHealth = dice.NextInt64(fighter.Attributes[ATTR_HPMAX]);
        fighter.Wounds[byte.Parse(PickRandom(game.Table<unusual_level_proto>()._table).id.Split('_')[0], CultureInfo.InvariantCulture)] = (byte)dice.Next(1, WoundRows.Levels + 1);
        return fighter;
    }

    int Robot(int hero)
    {
        if (!IsIncluded()) return 0;
        var robot = new BagItem
        {
            Proto = PickRandom(game.Table<robot_proto>()._table.Where(row => row.heroproto == 0 || row.heroproto == hero)).Number, Count = 1,
            Slot = ItemDefine.EQUIP_SLOT_INDEX + role.Bag.Items.Count,
        };
        ItemRandomizer.AddRandomProperties(role, robot);
        foreach (var row in game.Table<robot_attr_proto>()._table.Where(_ => IsIncluded())) robot.Effects[row.Number] = RandomUpTo(MaxRobotEffect);
        foreach (var slot in Enumerable.Range(1, robot.Circuits.Count).Where(_ => IsIncluded()))
            robot.Chips[slot] = new Chip { Proto = PickRandom(game.Table<robot_ic_proto>()._table).Number, Level = RandomUpTo(MaxChipLevel), Ports = Chip.DrawPorts(game) };
        role.Bag.Items.Add(robot);
        return robot.Slot;
    }

    Stage StageOf(BattleType type) => type switch
    {
        BattleType.EXPLORE => ExplorationStage(),
        BattleType.INSTANCE_EXPLORE => Towers.StageOf(game, type, PickRandom(game.Table<instance_explore_level_proto>()._table), false, []),
        BattleType.ADVENTURE_ASSIST => Towers.StageOf(game, type, PickRandom(game.Table<instance_explore_level_proto>()._table), false, PickGoals()),
        BattleType.MIRROR => new Stage { Rival = role.Id, Rivals = RandomTeam(1000), Skills = [Arena.DamageGrowthSkill] },
        BattleType.ZOMBIE_TIDE => AddWounds(EnemyScaling.Of(game, PickRandom(game.Table<zombie_tide_group_proto>()._table).Number)),
        BattleType.ZOMBIEBOSS => new Stage { Waves = [[PickRandom(Levels(WatchRows.BossKind))]], Health = WatchRows.BossHealthFactor * Units.PerMille },
        BattleType.FLEXIBLE => MarketStage(PickRandom(game.Table<flexible_ins_site_proto>()._table)),
        BattleType.LIMIT_ADVENTURE => KilnTrialStage(PickRandom(game.Table<limit_explore_level_proto>()._table).Number),
        BattleType.GROUP_CHALLENGE => StageAt(PickRandom(PickRandom(game.Table<group_challenge_outpost_proto>()._table).levelids)),
        BattleType.GUILD_MYSTRAY => StageAt(PickRandom(PickRandom(game.Table<guild_mystery_level_proto>()._table).boss_outpostIds)),
        _ => AddWounds(StageAt(PickRandom(game.Table<battle_outpost_proto>()._table).Number)),
    };

    IEnumerable<int> Levels(int kind) => game.Table<creature_proto>()._table.Select(static row => row.Number).Where(row => row / 1000 == kind);

    Stage StageAt(int outpost) => new() { Outpost = outpost, Waves = Stage.WavesOf(game.Table<battle_outpost_proto>().FindById(outpost)!) };

    Stage MarketStage(flexible_ins_site_protoItem site) =>
        new() { Outpost = site.battle_outpostId, Level = site.Number, Waves = Stage.WavesOf(game, BattleType.FLEXIBLE, site.Number), TeamSkills = [site.skillId] };

    Stage KilnTrialStage(int floor) => new() { Level = floor, Waves = Stage.WavesOf(game, BattleType.LIMIT_ADVENTURE, floor) };

    Stage ExplorationStage()
    {
        var stage = StageAt(PickRandom(game.Table<battle_outpost_proto>()._table.Where(static row => row.Number < 1_000_000)).Number);
        explore_stuff_protoItem[] finds = [.. game.Table<explore_stuff_proto>()._table.Where(_ => dice.Next(4) == 0)];
        stage.Skills = [.. finds.SelectMany(static find => find.effectIds)];
        stage.Finds = [.. finds.Select((find, i) => new explore_stuff((byte)(i + 1), find.Number, (short)dice.Next(1, 6), 0))];
        return stage;
    }

    int[] PickGoals()
    {
        var all = game.Table<quest_proto>()._table.Where(static row => row.desType is >= (int)TaskDefine.TaskType.KILL_BOSS and <= (int)TaskDefine.TaskType.ASSIST_WIN_WITH_BUFF).ToArray();
        dice.Shuffle(all);
        return [.. all.DistinctBy(static row => row.desType).Take(3).Select(static row => row.Number)];
    }

    /// <summary>Wounds some of the enemies, as earlier fights would.</summary>
    Stage AddWounds(Stage stage)
    {
        foreach (var (wave, monsters) in stage.Waves.Index())
            foreach (var (index, monster) in monsters.Index().Where(_ => dice.Next(3) == 0))
                stage.LostHealth[Stage.IdOf(wave, index)] = dice.NextInt64(game.Table<creature_proto>().FindById(monster)!.hpmax);
        return stage;
    }
}
