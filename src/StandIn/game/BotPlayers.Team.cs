namespace StandIn;

public static partial class BotPlayers
{
    const int Defender = 2;

    /// <summary>Returns the team of a simulated player: the hero from the player's portrait, and heroes of different classes.</summary>
    /// <param name="bot">The team's owner, whose saved data is not changed.</param>
    /// <param name="force">The strength of the whole team.</param>
    /// <param name="highest">The maximum level of the heroes; 0 for the game's maximum.</param>
    /// <param name="taken">Heroes of other teams. They are only chosen if their class has no other heroes.</param>
    public static Combatant[] Team(Role bot, int seed, long force, int size = 4, int highest = 0, params int[] taken)
    {
        var kinds = PickHeroes(bot, new Random(seed), size, taken);
        var (low, high) = (1, Math.Max(1, highest > 0 ? highest : bot.CommonSetting(CommonValueDefine.COMMON_HEROMAXLEVEL)));
        while (low < high)
        {
            var middle = (low + high + 1) / 2;
            if (Force(AtLevel(middle)) <= force) low = middle;
            else high = middle - 1;
        }
        var team = AtLevel(low);
        var rest = (double)force / Math.Max(1, Force(team));
        foreach (var hero in team) Strengthen(hero, rest);
        return team;

        Combatant[] AtLevel(int level) => [.. kinds.Select((kind, i) => CreateCombatant(bot, i + 1, kind, level))];
    }

    public static long Force(IEnumerable<Combatant> team) => team.Sum(static hero => hero.Attributes.GetValueOrDefault(ATTR_FIGHTFORCE));

    /// <summary>Returns the strength of the best team that a player could send.</summary>
    public static long StrengthOf(Role role, int size) =>
        Force(Combatant.CopiesOf(role, role).OrderByDescending(static hero => hero.Attributes[ATTR_FIGHTFORCE]).DistinctBy(static hero => hero.Proto).Take(size));

    /// <summary>Picks heroes of as many classes as possible, with defenders in front.</summary>
    static int[] PickHeroes(Role bot, Random dice, int size, int[] taken)
    {
        servant_hero_protoItem[] open = [.. bot.Game.Table<servant_hero_proto>()._table.Where(static row => row.Isopen == 1).OrderBy(static row => row.Number)];
        dice.Shuffle(open);
        var face = $"{Find(bot.Id)?.PortraitHero}";
        var chosen = open.OrderBy(row => taken.Contains(row.Number)).ThenByDescending(row => row.id == face).GroupBy(static row => row.attrtype)
            .SelectMany(static rows => rows.Select(static (row, i) => (row, i))).OrderBy(static one => one.i).Take(size);
        return [.. chosen.OrderByDescending(static one => one.row.attrtype == Defender).Select(static one => one.row.Number)];
    }

    static Combatant CreateCombatant(Role bot, int number, int kind, int level)
    {
        var hero = new Hero { Id = Combatant.IdOfCopy(bot.Id, number), Proto = kind, Level = level };
        while (bot.LevelCap(hero) < level && bot.Game.Table<hero_break_limit_proto>().FindById(hero.BreakThroughs + 1) is not null) hero.BreakThroughs++;
        return Combatant.CopyOf(bot, hero);
    }

    static void Strengthen(Combatant hero, double factor)
    {
        var numbers = hero.Attributes;
        foreach (var key in (int[])[ATTR_ATTACK, ATTR_DEFENSE, ATTR_HPMAX]) numbers[key] = Math.Max(1, (long)(numbers[key] * factor));
        numbers[ATTR_HP] = numbers[ATTR_HPMAX];
        numbers[ATTR_FIGHTFORCE] = HeroRules.ForceOf(numbers[ATTR_ATTACK], numbers[ATTR_DEFENSE], numbers[ATTR_HPMAX]);
    }
}
