namespace StandIn;

/// <summary>A hero in a battle: one of the player's own heroes, a copy of any player's hero, or a loan hero for a single battle.</summary>
public sealed class Combatant
{
    /// <summary>
    /// If another player's hero takes part in a battle as a copy, the ID of the copy is the owner's role ID times this number, plus the original
    /// hero's ID. The player's own heroes have IDs below this number.
    /// </summary>
    const long IdsPerRole = 1_000_000;

    const long FirstLoanId = TowerRows.FirstLoanHeroId;

    public long Id;
    /// <summary>The hero's row in servant_hero_proto.</summary>
    public int Proto;
    public byte Mood = (byte)ExploreDefine.HERO_MOOD_STATU.NORMAL;
    /// <summary>Whether this is the player's own hero, who keeps the wounds from the battle.</summary>
    public bool IsOwn;
    /// <summary>Health lost before the fight.</summary>
    [JsonPropertyName("Hurt")] public long LostHealth;
    /// <summary>Wounds from before the fight, with their severity.</summary>
    public SortedDictionary<byte, byte> Wounds = [];
    [JsonPropertyName("Tints")] public int[][] ClothesColours = [];
    /// <summary>IDs of skills in battles. Each level of a skill has its own ID.</summary>
    public int[] Skills = [];
    /// <summary>Levels of specialities, as shown on the hero's page.</summary>
    public SortedDictionary<int, int> Specialities = [];
    /// <summary>Attributes by <see cref="AttrKeyDefine"/>. Use <see cref="Health"/> for the current health.</summary>
    [JsonPropertyName("Numbers")] public SortedDictionary<int, long> Attributes = [];

    public static IEnumerable<Combatant> OwnHeroes(Role role) => role.Company.Heroes.Where(role.CanFight).Select(hero => Of(role, hero));

    public static Combatant Of(Role role, Hero hero) => new()
    {
        Id = hero.Id, Proto = hero.Proto, IsOwn = true, LostHealth = hero.LostHealth, Wounds = new(hero.Wounds), ClothesColours = hero.ClothesColours, Specialities = new(hero.Specialities),
        Skills = [.. role.Skills(hero).skills.Select(skill => SkillOfLevel(role.Game, skill.skillid, skill.skilllevel)), .. role.SkillsFromTrust(hero), .. role.SkillsFromRobots(hero)],
        Attributes = new(HeroAttributes.Of(role, hero).Where(static number => number.value is IConvertible and not string)
            .ToDictionary(static number => (int)number.key, static number => Convert.ToInt64(number.value))),
    };

    /// <summary>Returns an unhurt copy of a hero. Wounds of the copy do not affect the original.</summary>
    public static Combatant CopyOf(Role role, Hero hero)
    {
        var copy = Of(role, hero);
        copy.IsOwn = false;
        copy.LostHealth = 0;
        copy.Wounds = [];
        return copy;
    }

    public static int SkillOfLevel(Game game, int skill, int level) => game.Table<skill_upgrade_proto>().Find($"{skill}_{level}")?.targetskillid ?? skill;

    /// <summary>Returns unhurt copies of all the role's heroes, including busy ones.</summary>
    /// <param name="player">The player who will see them. Copies of the player's own heroes keep their IDs.</param>
    public static IEnumerable<Combatant> CopiesOf(Role role, Role player) => role.Company.Heroes.Select(hero =>
    {
        var copy = CopyOf(role, hero);
        if (role.Id != player.Id) copy.Id = IdOfCopy(role.Id, hero.Id);
        return copy;
    });

    /// <summary>Turns this hero into a loan hero for a single battle.</summary>
    /// <param name="number">The index of the loan hero in the battle, counted from 0.</param>
    public Combatant Lent(int number)
    {
        Id = FirstLoanId + number;
        IsOwn = false;
        LostHealth = 0;
        Wounds = [];
        Attributes[ATTR_HERO_TYPE] = CreatureDefine.HEROTYPE_ASSIST;
        return this;
    }

    internal void Strengthen(int numerator, int denominator)
    {
        foreach (var key in (int[])[ATTR_ATTACK, ATTR_DEFENSE, ATTR_HPMAX]) Attributes[key] = Attributes[key] * numerator / denominator;
    }

    internal Combatant WithId(long id)
    {
        var same = (Combatant)MemberwiseClone();
        same.Id = id;
        return same;
    }

    public static long IdOfCopy(long role, long hero) => role * IdsPerRole + hero;

    /// <summary>
    /// For a copy of another player's hero, returns the role ID of that player. Returns 0 for the player's own heroes and for loan heroes.
    /// </summary>
    public long Owner() => Id / IdsPerRole;

    public long Health() => Math.Max(0, Attributes.GetValueOrDefault(ATTR_HPMAX) - LostHealth);

    /// <param name="skills">Additional skills for this battle.</param>
    /// <param name="amulet">The bonuses of the player's amulet, or null.</param>
    internal hero_bdata ToBattleData(int position, int[] skills, AmuletBonuses? amulet = null)
    {
        var numbers = new Dictionary<int, long>(Attributes) { [ATTR_HP] = Health(), [ATTR_STATE] = Health() > 0 ? 1 : 0 };
        foreach (var (key, more) in amulet?.Numbers ?? []) numbers[key] = numbers.GetValueOrDefault(key) + more;
        var member = BattleMember.Of(Id, position, [.. Skills, .. skills], numbers);
        if (Wounds.Count > 0) member.hero_info.attrs = [.. member.hero_info.attrs, HeroAttributes.ToWire(Wounds)];
        if (ClothesColours.Any(static tint => tint[0] >= 0)) member.hero_info.attrs = [.. member.hero_info.attrs, HeroAttributes.ToWire(ClothesColours)];
        return member;
    }

    public display_hero Display() => new(Id, Proto, (int)Attributes.GetValueOrDefault(ATTR_LEVEL), (byte)Attributes.GetValueOrDefault(ATTR_BREAK_TIMES));

    /// <summary>Returns the data for the hero's page, as other players see it: with full health.</summary>
    public hero_inspect_info ToInspectInfo() =>
        new(Id, [.. Attributes.Select(number => kvobject.Of((uint)number.Key, number.Value))], SkillsToWire(), [], []);

    public magic_skill[] SkillsToWire() =>
        [.. Specialities.Select(static skill => new magic_skill(skill.Key, skill.Value, [])), .. Skills.Where(skill => !Specialities.ContainsKey(skill))
            .Select(static skill => new magic_skill(skill, 1, []))];

    /// <summary>Returns the hero's data for the window in which players choose a team.</summary>
    internal battle_hero_status ToBattleStatus() => new(Id, Mood, Display(),
        [.. Attributes.Select(number => kvobject.Of((uint)number.Key, number.Key == ATTR_HP ? Health() : number.Value)), HeroAttributes.ToWire(Wounds)]);

    /// <summary>Returns the hero's data for the list of enemies before a battle.</summary>
    internal battle_feature ToFeature() => new(Proto, Id, (int)Attributes.GetValueOrDefault(ATTR_LEVEL), (int)Attributes.GetValueOrDefault(ATTR_FIGHTFORCE), [],
        Attributes.GetValueOrDefault(ATTR_HPMAX), Health());
}
