namespace StandIn;

/// <summary>A battle that a mode offers to a role.</summary>
public sealed class Stage
{
    const int MostAtOnce = 4, Whole = 1000, Tired = 250, Fighter = 1;

    public int Type;
    /// <summary>A row of instance_proto.</summary>
    public int Place = 1;
    /// <summary>A row of battle_outpost_proto; 0 for none.</summary>
    public int Outpost;
    /// <summary>Its number in the mode.</summary>
    public int Level;
    public int MostHeroes = 4;
    /// <summary>What the way there costs.</summary>
    public int Stamina;
    /// <summary>Rows of creature_proto by their places, for each wave.</summary>
    public int[][] Waves = [];
    /// <summary>How much of their health the monsters bring along, in thousandths.</summary>
    public int Health = Whole;
    public bool HadWon;
    /// <summary>What the team brings along, with what is left of it after the fight.</summary>
    public explore_stuff[] Finds = [];
    /// <summary>What all heroes can do here besides their own skills.</summary>
    public int[] Skills = [];

    /// <summary>Captains may begin with a knight or a doctor. Until they know more people, those who wait for them are tired, so that the first road is as long for all.</summary>
    public static int HealthOn(explore_section_protoItem level, IEnumerable<servant_hero_protoItem> team) =>
        level.own_chapter == 1 && level.difficulty == 1 && team.All(static hero => hero.attrtype != Fighter) ? Tired : Whole;

    /// <summary>
    /// The monsters of a stage by their places: each kind that its row shows once, and the last of them again until there are enough.
    /// More than four come in waves.
    /// </summary>
    public static int[][] WavesOf(battle_outpost_protoItem row)
    {
        var waves = (row.monsternum + MostAtOnce - 1) / MostAtOnce;
        return [.. Enumerable.Range(0, row.monsternum).Select(place => row.monter_pre[Math.Min(place, row.monter_pre.Count - 1)].list[0]).Chunk((row.monsternum + waves - 1) / waves)];
    }
}

/// <summary>A mode that has battles. It is told how each of its own ended.</summary>
public interface IBattleMode
{
    int BattleType { get; }

    /// <summary>Whether one of the role's heroes can fight here.</summary>
    bool MayGo(Role role, Hero hero) => role.CanFight(hero);

    /// <summary>The battle that the role stands before, which servers that begin again must know.</summary>
    Stage? AwaitedBy(Role role) => null;

    /// <summary>What the role gets.</summary>
    /// <param name="heroes">The role's own, with the health they have left.</param>
    rw[] OnBattleEnd(Role role, Stage stage, bool isWon, IReadOnlyDictionary<long, long> heroes);
}
