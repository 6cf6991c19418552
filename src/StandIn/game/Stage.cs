namespace StandIn;

/// <summary>The description of a battle that a game mode has prepared for a player.</summary>
public sealed class Stage
{
    const int MaxPerWave = 4, ReducedHealth = 250, ReducedBossHealth = 600, FighterClass = 1;
    const long FirstMonsterId = 1_000_000, IdsPerWave = 1_000;

    public int Type;
    /// <summary>The ID of the battle's row in instance_proto.</summary>
    [JsonPropertyName("Place")] public int InstanceId = 1;
    /// <summary>The ID of the battle's row in battle_outpost_proto; 0 for none.</summary>
    public int Outpost;
    /// <summary>The ID that the game mode uses for the battle, such as a floor or a site.</summary>
    public int Level;
    [JsonPropertyName("MostHeroes")] public int MaxHeroes = 4;
    /// <summary>The IDs of the monsters' rows in creature_proto, by wave and position.</summary>
    public int[][] Waves = [];
    /// <summary>The monsters' health at the start, in thousandths of their maximum.</summary>
    public int Health = Units.PerMille;
    /// <summary>Traits that the monsters would normally have, but lack in this battle.</summary>
    [JsonPropertyName("Tame")] public int[] MissingTraits = [];
    [JsonPropertyName("HadWon")] public bool HasWonBefore;
    /// <summary>Found items that help the team, with their remaining uses.</summary>
    public explore_stuff[] Finds = [];
    /// <summary>Additional skills of all heroes in this battle.</summary>
    public int[] Skills = [];
    /// <summary>Skills of the team as a whole.</summary>
    public int[] TeamSkills = [];
    /// <summary>The role ID of the enemy player; 0 for none.</summary>
    public long Rival;
    /// <summary>The enemy player's heroes. They fight before the first wave.</summary>
    public Combatant[] Rivals = [];
    /// <summary>
    /// The health that each monster has lost in earlier fights, by <see cref="IdOf"/>. Monsters that have lost all their health do not take part in
    /// this battle.
    /// </summary>
    [JsonPropertyName("Hurt")] public SortedDictionary<long, long> LostHealth = [];
    /// <summary>
    /// The goals that the player should reach in this battle with a loan hero (a borrowed hero), as IDs of rows in quest_proto. Empty if the team has
    /// no loan hero.
    /// </summary>
    [JsonPropertyName("Hopes")] public int[] LoanHeroGoalIds = [];

    public IEnumerable<int> TraitsOf(creature_protoItem monster) => monster.passiveskills.Where(trait => !MissingTraits.Contains(trait));

    /// <param name="wave">The wave, from 0.</param>
    /// <param name="index">The monster's position in the wave, from 0.</param>
    public static long IdOf(int wave, int index) => FirstMonsterId + IdsPerWave * wave + index;

    /// <summary>
    /// Returns the monsters' health at the start, in thousandths of their maximum. In the first chapter, it is reduced for teams without a fighter,
    /// since some players begin with a knight or a doctor.
    /// </summary>
    public static int MonsterHealthPerMille(explore_section_protoItem level, battle_outpost_protoItem stage, IEnumerable<servant_hero_protoItem> team) =>
        level.own_chapter != 1 || level.difficulty != 1 || team.Any(static hero => hero.attrtype == FighterClass) ? Units.PerMille
        : stage.difficulty == ModeStages.BossStage ? ReducedBossHealth : ReducedHealth;

    /// <summary>
    /// Returns the monsters of each wave, at most four per wave. If the row lists fewer monsters than the battle needs, the last one in the list is
    /// repeated.
    /// </summary>
    public static int[][] WavesOf(battle_outpost_protoItem row)
    {
        var waves = (row.monsternum + MaxPerWave - 1) / MaxPerWave;
        return [.. Enumerable.Range(0, row.monsternum).Select(index => row.monter_pre[Math.Min(index, row.monter_pre.Count - 1)].list[0]).Chunk((row.monsternum + waves - 1) / waves)];
    }

    /// <summary>Returns the monsters of each wave, for all modes except exploration. The wave with the leader comes last.</summary>
    /// <param name="row">The ID of the mode's own table row.</param>
    public static int[][] WavesOf(Game game, BattleType type, int row) =>
        [.. WavesOf(game.Table<battle_outpost_proto>().FindById(ModeStages.IdOf(type, row)) ?? throw new InvalidDataException($"There is no stage for row {row} of the mode {type}")).Reverse()];
}
