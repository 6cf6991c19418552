using System.Globalization;
using System.Text.Json;

namespace Client;

/// <summary>The rows of the monsters from monsters.json: kind × 1000 + level, with skills kind × 100 + 1 and on.</summary>
[NotForScripts]
public sealed class MonsterRows : IRowRule
{
    const int Cousin = 20, Hardened = 1020, WoundRate = 30;
    const string NoMusic = "0";

    /// <param name="First">The levels at which they are met.</param>
    readonly record struct Rank(int Type, int Attack, int Defence, int Health, int First, int Last);

    static readonly Rank plain = new(CreatureDefine.TYPE_MONSTER, 140, 40, 170, 1, 52), elite = new(CreatureDefine.TYPE_ELITE, 190, 55, 420, 21, 92);

    public string File => "monsters.json";

    public void Make(JsonElement file, RuledRows rows)
    {
        foreach (var trait in file.GetProperty("traits").EnumerateObject()) HeroSkillRows.AddTalent(rows, Id(trait), trait.Value, "_plum");
        foreach (var monster in file.GetProperty("kinds").EnumerateObject())
        {
            var kind = Id(monster);
            List<int> skills = [], traits = Numbers(monster.Value, "traits");
            foreach (var skill in monster.Value.GetProperty("skills").EnumerateArray())
            {
                skills.Add(kind * 100 + skills.Count + 1);
                HeroSkillRows.AddSkill(rows, skills[^1], skill.TryGetProperty("wait", out var wait) ? wait.GetInt32() - 1 : 0, skill, "gloom", isFar: false);
            }
            var wounds = Numbers(monster.Value, "wounds");
            Add(rows, kind, plain, skills, traits, wounds);
            Add(rows, kind + Cousin, elite, skills, [.. traits, Hardened], wounds);
        }
    }

    static void Add(RuledRows rows, int kind, Rank rank, List<int> skills, List<int> passiveskills, List<int> wounds)
    {
        for (var level = rank.First; level <= rank.Last; level++)
        {
            var grown = (100 + 8 * (level - 1)) * (99 + level);
            rows.Add("creature_proto", kind * 1000 + level, new
            {
                namekey = $"MONSTER_{kind}_NAME", modelid = kind, type = rank.Type, pre_boss_bgm = NoMusic, boss_bgm = NoMusic, level, attrtype = 1, trend = 1,
                power = rank.Attack * grown / 10000, defence = rank.Defence * (95 + 5 * level) / 100, hpmax = rank.Health * grown / 10000,
                skills, passiveskills, unusual_rate = wounds.Count > 0 ? WoundRate : 0, unusual_range = wounds,
            });
        }
    }

    static int Id(JsonProperty property) => int.Parse(property.Name, CultureInfo.InvariantCulture);

    static List<int> Numbers(JsonElement source, string name) => source.TryGetProperty(name, out var list) ? [.. list.EnumerateArray().Select(number => number.GetInt32())] : [];
}
