using BattleType = Client.BattleManager.BattleType;

namespace StandIn;

/// <summary>A battle that a mode offers to a role.</summary>
public sealed class Stage
{
    const int MaxAtOnce = 4, Whole = 1000, Tired = 250, Fighter = 1;
    const long FirstMonster = 1_000_000, WaveStep = 1_000;

    public int Type;
    /// <summary>A row of instance_proto.</summary>
    public int Place = 1;
    /// <summary>A row of battle_outpost_proto; 0 for none.</summary>
    public int Outpost;
    /// <summary>Its number in the mode.</summary>
    public int Level;
    public int MostHeroes = 4;
    /// <summary>Rows of creature_proto by their places, for each wave.</summary>
    public int[][] Waves = [];
    /// <summary>How much of their health the monsters bring along, in thousandths.</summary>
    public int Health = Whole;
    /// <summary>Traits that the monsters here do not have yet.</summary>
    public int[] Tame = [];
    public bool HadWon;
    /// <summary>What the team brings along, with what is left of it after the fight.</summary>
    public explore_stuff[] Finds = [];
    /// <summary>What all heroes can do here besides their own skills.</summary>
    public int[] Skills = [];
    /// <summary>What the team as a whole can do here.</summary>
    public int[] TeamSkills = [];
    /// <summary>The other player, when the enemy is one.</summary>
    public long Rival;
    /// <summary>The other player's heroes. They defend before any wave.</summary>
    public Combatant[] Rivals = [];
    /// <summary>Health that monsters have lost in earlier fights, by <see cref="IdOf"/>. The fallen stay away.</summary>
    public SortedDictionary<long, long> Hurt = [];
    /// <summary>What a lent hero hopes for: rows of quest_proto.</summary>
    public int[] Hopes = [];

    public IEnumerable<int> TraitsOf(creature_protoItem monster) => monster.passiveskills.Where(trait => !Tame.Contains(trait));

    /// <summary>The number of a monster in its battle, by wave and place from 0.</summary>
    public static long IdOf(int wave, int place) => FirstMonster + WaveStep * wave + place;

    /// <summary>Captains may begin with a knight or a doctor. Until they know more people, those who wait for them are tired, so that the first road is as long for all.</summary>
    public static int HealthOn(explore_section_protoItem level, IEnumerable<servant_hero_protoItem> team) =>
        level.own_chapter == 1 && level.difficulty == 1 && team.All(static hero => hero.attrtype != Fighter) ? Tired : Whole;

    /// <summary>
    /// The monsters of a stage by their places: each kind that its row shows once, and the last of them again until there are enough.
    /// More than four come in waves.
    /// </summary>
    public static int[][] WavesOf(battle_outpost_protoItem row)
    {
        var waves = (row.monsternum + MaxAtOnce - 1) / MaxAtOnce;
        return [.. Enumerable.Range(0, row.monsternum).Select(place => row.monter_pre[Math.Min(place, row.monter_pre.Count - 1)].list[0]).Chunk((row.monsternum + waves - 1) / waves)];
    }

    /// <summary>The same in modes away from the road, where whoever leads them comes last.</summary>
    /// <param name="row">The mode's own row.</param>
    public static int[][] WavesOf(Game game, BattleType type, int row) =>
        [.. WavesOf(game.Table<battle_outpost_proto>().FindById(ModeStages.IdOf(type, row)) ?? throw new InvalidDataException($"There is no stage for {type} {row}")).Reverse()];
}
