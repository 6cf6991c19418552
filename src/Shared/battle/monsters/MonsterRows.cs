using System.Text.Json;

namespace Shared;

/// <summary>
/// Generates the monsters of monsters.json. A monster's ID is the ID of its kind × 1000 + its level. The ID of its first skill is the ID of its kind
/// × 100 + 1.
/// </summary>
[NotForScripts]
public sealed class MonsterRows : IRowGenerator
{
    /// <summary>Added to the ID of a kind of monster, this gives the ID of its elite variant.</summary>
    internal const int EliteOffset = 20;

    const int HardenedTraitId = 1020, WoundRate = 30, FirstBossLevel = 5;
    const string NoMusic = "0", BossMusic = "BGM_Boss.mp3";

    /// <summary>The limit for explorations.</summary>
    internal const int MaxLevel = 98;

    /// <summary>Elite monsters and bosses also exist at levels above <see cref="MaxLevel"/>, as opponents for strong teams.</summary>
    const int ExtraLevelCount = 30, ExtraLevelGap = 4;

    /// <summary>
    /// Experienced heroes also have awakenings, robots and other improvements. At high levels, monsters therefore get a bonus to their strength, in
    /// thousandths for each level. The first of these levels bring the higher bonus.
    /// </summary>
    const int BonusStartLevel = 40, HighBonusLevels = 20, HighBonusPerLevel = 25, LowBonusPerLevel = 10;

    /// <param name="Levels">The levels at which the monsters appear.</param>
    sealed record Rank(int Type, int Attack, int Defence, int Health, IEnumerable<int> Levels);

    static readonly Rank plain = new(CreatureDefine.TYPE_MONSTER, 160, 40, 240, LevelsFrom(1)), elite = new(CreatureDefine.TYPE_ELITE, 230, 55, 520, LevelsForStrongTeams(1));
    static readonly Rank boss = new(CreatureDefine.TYPE_BOSS, 680, 60, 2200, LevelsForStrongTeams(FirstBossLevel));

    readonly Dictionary<int, List<int>> traits = [];

    public string File => "monsters.json";

    public void Make(JsonElement file, GeneratedRows rows)
    {
        foreach (var trait in file.GetProperty("traits").EnumerateObject())
        {
            HeroSkillRows.AddTalent(rows, Id(trait), trait.Value, "_plum");
            rows.Add("monster_feature_proto", Id(trait), new { des = new[] { $"SKILL_{Id(trait)}_DES" }, suggest = new[] { $"TRAIT_{Id(trait)}_ADVICE" }, helps = Words(trait.Value, "helps") });
        }
        foreach (var monster in file.GetProperty("kinds").EnumerateObject())
        {
            AddKind(rows, monster, plain);
            AddElite(rows, monster);
        }
        foreach (var monster in file.GetProperty("guests").EnumerateObject()) AddKind(rows, monster, elite);
        foreach (var monster in file.GetProperty("bosses").EnumerateObject()) AddKind(rows, monster, boss);
        new RoadRows(rows, traits).Make(file.GetProperty("road"));
    }

    void AddKind(GeneratedRows rows, JsonProperty monster, Rank rank)
    {
        var first = Id(monster) * 100 + 1;
        var element = monster.Value.Text("element", "gloom");
        foreach (var (index, skill) in monster.Value.GetProperty("skills").EnumerateArray().Index())
            HeroSkillRows.AddSkill(rows, first + index, skill.TryGetProperty("wait", out var wait) ? wait.GetInt32() - 1 : 0, skill,
                new SkillLook(element, IsBoss: rank == boss), rank == boss ? HeroSkillRows.BossStopDistance : HeroSkillRows.StopDistance);
        AddLevels(rows, Id(monster), monster, rank, Numbers(monster.Value, "traits"));
    }

    void AddElite(GeneratedRows rows, JsonProperty monster) =>
        AddLevels(rows, Id(monster) + EliteOffset, monster, elite, [.. Numbers(monster.Value, "traits"), HardenedTraitId]);

    void AddLevels(GeneratedRows rows, int kind, JsonProperty monster, Rank rank, List<int> passiveskills)
    {
        traits.Add(kind, passiveskills);
        var wounds = Numbers(monster.Value, "wounds");
        int[] skills = [.. monster.Value.GetProperty("skills").EnumerateArray().Index().Where(static skill => !skill.Item.TryGetProperty("for", out _))
            .Select(skill => Id(monster) * 100 + skill.Index + 1)];
        var music = rank.Type != CreatureDefine.TYPE_BOSS ? NoMusic : monster.Value.TryGetProperty("music", out var value) ? value.GetString() : BossMusic;
        var health = rank.Health * (monster.Value.TryGetProperty("health", out var share) ? share.GetInt32() : 100) / 100;
        foreach (var level in rank.Levels)
        {
            var grown = GrowthFactor(level);
            rows.Add("creature_proto", kind * 1000 + level, new
            {
                namekey = $"MONSTER_{kind}_NAME", modelid = kind, type = rank.Type, pre_boss_bgm = NoMusic, boss_bgm = music, level, attrtype = 1, trend = 1,
                power = rank.Attack * grown / 10000, defence = rank.Defence * (95 + 5 * level) / 100, hpmax = health * grown / 10000, dodge = rank == boss ? 0 : Dodge(level),
                skills, passiveskills, drops = new[] { rank == boss ? 3 : rank == elite ? 2 : 1 }, unusual_rate = wounds.Count > 0 ? WoundRate : 0, unusual_range = wounds,
            });
        }
    }

    /// <summary>Returns the normal health of a boss at a level. Some kinds of bosses have more or less than this.</summary>
    internal static int HealthOfBoss(int level) => boss.Health * GrowthFactor(level) / 10000;

    /// <summary>The levels of elite monsters and bosses.</summary>
    /// <param name="first">The lowest level to return.</param>
    internal static IEnumerable<int> LevelsForStrongTeams(int first) =>
        [.. LevelsFrom(first), .. Enumerable.Range(1, ExtraLevelCount).Select(static step => MaxLevel + ExtraLevelGap * step)];

    static IEnumerable<int> LevelsFrom(int first) => Enumerable.Range(first, MaxLevel - first + 1);

    /// <summary>
    /// Returns the dodge value of normal and elite monsters. It equals the hit value of heroes at the same level, so that heroes sometimes miss and
    /// benefit from a higher hit value. At the first levels, monsters hardly ever dodge.
    /// </summary>
    static int Dodge(int level) => Math.Min(6 * level, 50 + level);

    static int GrowthFactor(int level) => (100 + 8 * (level - 1)) * (99 + level)
        * (Units.PerMille + HighBonusPerLevel * Math.Clamp(level - BonusStartLevel, 0, HighBonusLevels)
            + LowBonusPerLevel * Math.Clamp(level - BonusStartLevel - HighBonusLevels, 0, MaxLevel - BonusStartLevel - HighBonusLevels)) / Units.PerMille;

    static int Id(JsonProperty property) => int.Parse(property.Name, CultureInfo.InvariantCulture);

    static string[] Words(JsonElement source, string name) =>
        source.TryGetProperty(name, out var list) ? [.. list.EnumerateArray().Select(static word => word.GetString()!)] : [];

    static List<int> Numbers(JsonElement source, string name) =>
        source.TryGetProperty(name, out var list) ? [.. list.EnumerateArray().Select(number => number.GetInt32())] : [];
}
