namespace StandIn;

static class HeroAttributes
{
    const int FirstPerMilleEffect = 101;
    const byte AliveState = 1;

    /// <summary>
    /// Returns all attributes of a hero. Maximums come first, since the client needs the maximum health, for example, before the current health.
    /// </summary>
    public static kvobject[] Of(Role role, Hero hero)
    {
        var row = role.HeroRow(hero.Proto);
        var added = BonusesOf(role, hero, row);
        // The bonus to speed (effect 8) also increases accuracy (4) and dodging (5).
        added[4] += added[8];
        added[5] += added[8];
        var attack = Total(row.power, row.addattack, 1);
        var defence = Total(row.defense, row.adddefence, 2);
        var max = Total(row.hp, row.addhp, 3);
        var health = Math.Max(0, max - hero.LostHealth);
        return
        [
            Number(ATTR_SELF_UPEXP, role.ExperienceToNextLevel(hero)), Number(ATTR_HPMAX, max),
            Number(ATTR_STATE, health > 0 ? AliveState : 0), Number(ATTR_HERO_TYPE, Shared.CreatureDefine.HEROTYPE_HERO), Number(ATTR_TYPE, Shared.CreatureDefine.TYPE_PLAYER),
            Number(ATTR_IS_NEW, hero.IsNew ? 1 : 0), Number(ATTR_IS_LOCKED, hero.IsLocked ? 1 : 0),
            Number(ATTR_BREAK_TIMES, hero.BreakThroughs), Number(ATTR_WEAK_TIMES, hero.Awakenings),
            Number(ATTR_PROTOID, hero.Proto), Number(ATTR_CLOTH_DISPLAYID, row.resId), Number(ATTR_JOIN_TIME, hero.JoinTime),
            Number(ATTR_ATTACK, attack), Number(ATTR_DEFENSE, defence),
            Number(ATTR_HIT, Total(row.hit, row.addhit, 4)), Number(ATTR_DODGE, Total(row.dodge, row.adddodge, 5)),
            Number(ATTR_CRITICAL, Total(row.critica, row.addcritica, 6)), Number(ATTR_DECRITICAL, Total(row.decritica, row.adddecritica, 7)),
            Number(ATTR_SPEED, Total(row.speed, 0, 8)), Number(ATTR_CRITICAL_DAMAGE, added[17]),
            Number(ATTR_POWER_PERCENT, added[101]), Number(ATTR_DEFENSE_PERCENT, added[102]), Number(ATTR_HPMAX_PERCENT, added[103]),
            Number(ATTR_DAMAGE_ADD, added[9]), Number(ATTR_DAMAGE_REDUCE, added[10]), Number(ATTR_TREAT_RECOVERY, added[11]),
            Number(ATTR_SELF_EQUIP_SLOT_1, hero.RobotSlots[0]), Number(ATTR_SELF_EQUIP_SLOT_2, hero.RobotSlots[1]),
            Number(ATTR_SELF_PAID, HeroGrowth.EssenceSpentOn(role, hero)), Number(ATTR_SELF_EXP, hero.Experience), Number(ATTR_LEVEL, hero.Level), Number(ATTR_HP, health),
            Number(ATTR_FIGHTFORCE, Shared.HeroRules.ForceOf(attack, defence, max)),
            ToWire(hero.Wounds), new() { key = ATTR_SELF_TINTS_RANGE, value = ToTernaries(hero.OfferedColours) }, ToWire(hero.ClothesColours),
        ];

        long Total(int column, int growth, int effect)
        {
            var plain = column + (long)growth * (hero.Level - 1) / Units.PerMille + added[effect];
            return effect <= 3 ? plain * (Units.PerMille + added[FirstPerMilleEffect - 1 + effect]) / Units.PerMille : plain;
        }
    }

    public static kvobject ToWire(SortedDictionary<byte, byte> wounds) =>
        new() { key = ATTR_SELF_ABNORMALS, value = wounds.Select(static wound => new Pair<byte> { first = wound.Key, second = wound.Value }).ToArray() };

    public static long ForceOf(Role role, Hero hero) => Convert.ToInt64(Array.Find(Of(role, hero), static number => number.key == ATTR_FIGHTFORCE)!.value);

    /// <summary>Returns the bonuses, in thousandths, that a hero on guard gives to a building's efficiency and durability.</summary>
    public static (int Efficiency, int Strength) GuardBonusesOf(Role role, Hero hero)
    {
        var (row, force) = (role.HeroRow(hero.Proto), ForceOf(role, hero));
        return (Shared.HeroRules.GarrisonBonus(force, row.effective_rate), Shared.HeroRules.GarrisonBonus(force, row.durable_rate));
    }

    /// <summary>Returns the changes in the main attributes, for the windows that show what a hero has gained.</summary>
    public static kvobject[] Difference(kvobject[] before, kvobject[] after) =>
    [
        .. from pair in before.Zip(after)
           where pair.First.key is ATTR_FIGHTFORCE or ATTR_HPMAX or ATTR_ATTACK or ATTR_DEFENSE
           let change = Convert.ToInt64(pair.Second.value) - Convert.ToInt64(pair.First.value)
           where change != 0
           select kvobject.Of(pair.First.key, change),
    ];

    /// <summary>Returns the total bonuses from breakthroughs, awakenings and robots. The array's index is the ID of the effect.</summary>
    static long[] BonusesOf(Role role, Hero hero, servant_hero_protoItem row)
    {
        var sums = new long[FirstPerMilleEffect + 3];
        foreach (var step in row.break_add.Take(hero.BreakThroughs).Concat(row.weak_add.Take(hero.Awakenings)))
            foreach (var pair in step.list.Chunk(2)) sums[pair[0]] += pair[1];
        foreach (var slot in hero.RobotSlots.Where(slot => slot > 0))
        {
            var robot = role.ItemAt(slot);
            foreach (var (effect, level) in robot.Effects) sums[effect] += level * BonusPerLevelOf(role, effect, role.Row(robot.Proto)?.starlevel ?? 0);
            foreach (var (effect, value) in Chip.AttributeBonuses(role.Game, robot)) sums[effect] += value;
        }
        return sums;
    }

    static int BonusPerLevelOf(Role role, int effect, int stars) => role.Game.Table<robot_attr_proto>().FindById(effect)?.ValuePerLevel(stars) ?? 0;

    static kvobject Number(int key, long value) => kvobject.Of((uint)key, value);

    internal static kvobject ToWire(int[][] tints) => new() { key = ATTR_SELF_TINTS, value = ToTernaries(tints) };

    static Ternary<int>[] ToTernaries(int[][] colours) =>
        [.. colours.Select(colour => new Ternary<int> { first = colour[0], second = colour[1], third = colour[2] })];
}
