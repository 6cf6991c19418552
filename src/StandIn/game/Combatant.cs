using static Client.AttrKeyDefine;

namespace StandIn;

/// <summary>Somebody who can fight: one of the role's own heroes, the copy of a hero, or one who was lent.</summary>
public sealed class Combatant
{
    /// <summary>Copies of other players' heroes are numbered by role, so that none has the number of an own hero.</summary>
    const long OfOneRole = 1_000_000;

    /// <summary>Heroes who are lent count from here.</summary>
    const long FirstLent = TowerRows.FirstHelper;

    public long Id;
    /// <summary>A row of servant_hero_proto.</summary>
    public int Proto;
    public byte Mood = (byte)ExploreDefine.HERO_MOOD_STATU.NORMAL;
    /// <summary>What the fight costs him stays with him at home.</summary>
    public bool IsOwn;
    /// <summary>Health lost before the fight.</summary>
    public long Hurt;
    /// <summary>Wounds from before the fight, with how bad each is.</summary>
    public SortedDictionary<byte, byte> Wounds = [];
    /// <summary>How his clothes are dyed, part by part.</summary>
    public int[][] Tints = [];
    /// <summary>As he fights: what he has learned further is the skill of that level.</summary>
    public int[] Skills = [];
    /// <summary>His specialities with their levels, as his page tells them.</summary>
    public SortedDictionary<int, int> Specialities = [];
    /// <summary>By <see cref="AttrKeyDefine"/>. His health at the beginning follows from what he is hurt.</summary>
    public SortedDictionary<int, long> Numbers = [];

    /// <summary>All of the role's heroes who can go now.</summary>
    public static IEnumerable<Combatant> Own(Role role) => role.Company.Heroes.Where(role.CanFight).Select(hero => Of(role, hero));

    /// <summary>One of the role's heroes in person.</summary>
    public static Combatant Of(Role role, Hero hero) => new()
    {
        Id = hero.Id, Proto = hero.Proto, IsOwn = true, Hurt = hero.Hurt, Wounds = new(hero.Wounds), Tints = hero.Tints, Specialities = new(hero.Specialities),
        Skills = [.. role.Skills(hero).skills.Select(skill => SkillOfLevel(role.Game, skill.skillid, skill.skilllevel)), .. role.GivenByTrust(hero), .. role.GivenByRobots(hero)],
        Numbers = new(HeroNumbers.Of(role, hero).Where(static number => number.value is IConvertible and not string)
            .ToDictionary(static number => (int)number.key, static number => Convert.ToInt64(number.value))),
    };

    /// <summary>Somebody like one of the role's heroes: whole, and what happens to him stays with him.</summary>
    public static Combatant CopyOf(Role role, Hero hero)
    {
        var copy = Of(role, hero);
        (copy.IsOwn, copy.Hurt, copy.Wounds) = (false, 0, []);
        return copy;
    }

    /// <summary>In a fight each level of a skill is one of its own.</summary>
    public static int SkillOfLevel(Game game, int skill, int level) => game.Table<skill_upgrade_proto>().Find($"{skill}_{level}")?.targetskillid ?? skill;

    /// <summary>Copies of all the role's heroes: whole, wherever they are and whatever happens to them.</summary>
    /// <param name="player">Who is going to see them. His own keep their numbers.</param>
    public static IEnumerable<Combatant> Copies(Role role, Role player) => role.Company.Heroes.Select(hero =>
    {
        var copy = CopyOf(role, hero);
        if (role.Id != player.Id) copy.Id = IdOfCopy(role.Id, hero.Id);
        return copy;
    });

    /// <summary>The same hero as one who helps out in a single battle.</summary>
    /// <param name="number">From 0, among all who are lent.</param>
    public Combatant Lent(int number)
    {
        (Id, IsOwn, Hurt, Wounds, Numbers[ATTR_HERO_TYPE]) = (FirstLent + number, false, 0, [], CreatureDefine.HEROTYPE_ASSIST);
        return this;
    }

    /// <summary>The same one for somebody who knows him by another number.</summary>
    internal Combatant Numbered(long id)
    {
        var same = (Combatant)MemberwiseClone();
        same.Id = id;
        return same;
    }

    public static long IdOfCopy(long role, long hero) => role * OfOneRole + hero;

    /// <summary>The role whose hero he is a copy of; 0 for one's own and for lent ones.</summary>
    public long Owner() => Id / OfOneRole;

    public long Health() => Math.Max(0, Numbers.GetValueOrDefault(ATTR_HPMAX) - Hurt);

    /// <param name="skills">What he can do in this battle besides his own.</param>
    /// <param name="amulet">What he owes to his captain's amulet.</param>
    internal hero_bdata ToFight(int place, int[] skills, AmuletGifts? amulet = null)
    {
        var numbers = new Dictionary<int, long>(Numbers) { [ATTR_HP] = Health(), [ATTR_STATE] = Health() > 0 ? 1 : 0 };
        foreach (var (key, more) in amulet?.Numbers ?? []) numbers[key] = numbers.GetValueOrDefault(key) + more;
        var member = BattleMember.Of(Id, place, [.. Skills, .. skills], numbers);
        if (Wounds.Count > 0) member.hero_info.attrs = [.. member.hero_info.attrs, HeroNumbers.ToWire(Wounds)];
        if (Tints.Any(static tint => tint[0] >= 0)) member.hero_info.attrs = [.. member.hero_info.attrs, HeroNumbers.ToWire(Tints)];
        return member;
    }

    /// <summary>As small tiles show him.</summary>
    public display_hero Display() => new(Id, Proto, (int)Numbers.GetValueOrDefault(ATTR_LEVEL), (byte)Numbers.GetValueOrDefault(ATTR_BREAK_TIMES));

    /// <summary>As other players look him up: what he can do, and in whole health.</summary>
    public hero_inspect_info ToPage() =>
        new(Id, [.. Numbers.Select(number => kvobject.Of((uint)number.Key, number.Value))], SkillsOnPage(), [], []);

    public magic_skill[] SkillsOnPage() =>
        [.. Specialities.Select(static skill => new magic_skill(skill.Key, skill.Value, [])), .. Skills.Where(skill => !Specialities.ContainsKey(skill))
            .Select(static skill => new magic_skill(skill, 1, []))];

    /// <summary>As the line-up offers him.</summary>
    internal battle_hero_status ToOffer() => new(Id, Mood, Display(),
        [.. Numbers.Select(number => kvobject.Of((uint)number.Key, number.Key == ATTR_HP ? Health() : number.Value)), HeroNumbers.ToWire(Wounds)]);

    /// <summary>As whoever is going to fight him sees him.</summary>
    internal battle_feature ToFeature() => new(Proto, Id, (int)Numbers.GetValueOrDefault(ATTR_LEVEL), (int)Numbers.GetValueOrDefault(ATTR_FIGHTFORCE), [],
        Numbers.GetValueOrDefault(ATTR_HPMAX), Health());
}
