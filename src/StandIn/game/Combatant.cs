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
    public int[] Skills = [];
    /// <summary>By <see cref="AttrKeyDefine"/>. His health at the beginning follows from what he is hurt.</summary>
    public SortedDictionary<int, long> Numbers = [];

    /// <summary>All of the role's heroes who can go now.</summary>
    public static IEnumerable<Combatant> Own(Role role) => role.Company.Heroes.Where(role.CanFight).Select(hero => Of(role, hero));

    /// <summary>One of the role's heroes in person.</summary>
    public static Combatant Of(Role role, Hero hero) => new()
    {
        Id = hero.Id, Proto = hero.Proto, IsOwn = true, Hurt = hero.Hurt,
        Skills = [.. role.Skills(hero).skills.Select(static skill => skill.skillid), .. role.GivenByTrust(hero), .. role.GivenByRobots(hero)],
        Numbers = new(HeroNumbers.Of(role, hero).Where(static number => number.value is IConvertible and not string).ToDictionary(static number => (int)number.key, static number => Convert.ToInt64(number.value))),
    };

    /// <summary>Copies of all the role's heroes: whole, wherever they are and whatever happens to them.</summary>
    /// <param name="player">Who is going to see them. His own keep their numbers.</param>
    public static IEnumerable<Combatant> Copies(Role role, Role player) => role.Company.Heroes.Select(hero =>
    {
        var copy = Of(role, hero);
        (copy.IsOwn, copy.Hurt) = (false, 0);
        if (role.Id != player.Id) copy.Id = IdOfCopy(role.Id, hero.Id);
        return copy;
    });

    /// <summary>The same hero as one who helps out in a single battle.</summary>
    /// <param name="number">From 0, among all who are lent.</param>
    public Combatant Lent(int number)
    {
        (Id, IsOwn, Hurt, Numbers[ATTR_HERO_TYPE]) = (FirstLent + number, false, 0, CreatureDefine.HEROTYPE_ASSIST);
        return this;
    }

    public static long IdOfCopy(long role, long hero) => role * OfOneRole + hero;

    /// <summary>The role whose hero he is a copy of; 0 for one's own and for lent ones.</summary>
    public long Owner() => Id / OfOneRole;

    public long Health() => Math.Max(0, Numbers.GetValueOrDefault(ATTR_HPMAX) - Hurt);

    /// <param name="skills">What he can do in this battle besides his own.</param>
    internal hero_bdata ToFight(int place, int[] skills) =>
        BattleMember.Of(Id, place, [.. Skills, .. skills], new Dictionary<int, long>(Numbers) { [ATTR_HP] = Health(), [ATTR_STATE] = Health() > 0 ? 1 : 0 });

    /// <summary>As small tiles show him.</summary>
    public display_hero Display() => new(Id, Proto, (int)Numbers.GetValueOrDefault(ATTR_LEVEL), (byte)Numbers.GetValueOrDefault(ATTR_BREAK_TIMES));

    /// <summary>As other players look him up: what he can do, and in whole health.</summary>
    public hero_inspect_info ToPage() =>
        new(Id, [.. Numbers.Select(number => kvobject.Of((uint)number.Key, number.Value))], [.. Skills.Select(static skill => new magic_skill(skill, 1, []))], [], []);

    /// <summary>As the line-up offers him.</summary>
    internal battle_hero_status ToOffer() => new(Id, Mood, Display(),
        [.. Numbers.Select(number => kvobject.Of((uint)number.Key, number.Key == ATTR_HP ? Health() : number.Value))]);

    /// <summary>As whoever is going to fight him sees him.</summary>
    internal battle_feature ToFeature() => new(Proto, Id, (int)Numbers.GetValueOrDefault(ATTR_LEVEL), (int)Numbers.GetValueOrDefault(ATTR_FIGHTFORCE), [], Numbers.GetValueOrDefault(ATTR_HPMAX), Health());
}
