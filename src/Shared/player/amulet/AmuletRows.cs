/*
 * Turns each amulet in amulets.json into a main skill, an upgrade row and an amulet row, with IDs
 * derived from the amulet's own. Make adds the minor skills once, and every amulet row lists them
 * all. Costs come from constants here, not from the JSON.
 */
using System.Text.Json;

namespace Shared;

/// <summary>Generates the table rows for amulets and their skills, and for the costs of levels, grades and resets.</summary>
[NotForScripts]
public sealed class AmuletRows : IRowGenerator
{
    const int FirstAmulet = 12_000, FirstMainSkill = 3_000, FirstMinorSkill = 3_110, MinorLevels = 2;
    const int LastLevel = 70, LevelsPerGrade = 10;

    /// <summary>
    /// The position determines the skill's ID (strong 3110, thick 3120), so reordering renumbers
    /// skills.
    /// </summary>
    static readonly string[] minorSkills = ["strong", "thick", "hardy", "sharp", "light", "keen", "calm", "heavy", "warm"];
    static readonly int[] coreCosts = [5, 10, 15, 20, 30, 40];
    static readonly int[] resetCosts = [0, 50, 100, 150, 200];

    public string File => "amulets.json";

    public void Make(JsonElement file, GeneratedRows rows)
    {
        var pool = minorSkills.Select((_, index) => FirstMinorSkill + 10 * index).ToArray();
        foreach (var (index, kind) in minorSkills.Index()) HeroSkillRows.AddSpeciality(rows, pool[index], kind, MinorLevels, SkillDefine.DEACTIVE_SKILL_TYPE_BATTLE_AURA);
        foreach (var amulet in file.EnumerateObject())
        {
            var id = int.Parse(amulet.Name, CultureInfo.InvariantCulture);
            // Amulet 12005 gets skill 3005. From 12110 on, IDs would reach the minor skills'
            // range.
            var skill = id - FirstAmulet + FirstMainSkill;
            HeroSkillRows.AddSkill(rows, skill, 0, amulet.Value, new SkillLook("light", "staff"));
            rows.Add("skill_upgrade_proto", $"{skill}_1", new { targetskillid = skill });
            // The add columns are thousandths per level: AmuletRules.ValueOf gives 20 + 1200 * 70
            // / 1000 = 104 accuracy at level 70.
            rows.Add("amulet_proto", id, new
            {
                mainskill = skill, firstname = $"ITEM_{id}_NAME", picpath = amulet.Value.GetProperty("picture").GetString(),
                normalhit = 20, addhit = 1200, normaldodge = 10, adddodge = 800, normalcrit = 10, addcrit = 800, normalanti = 10, addanti = 800,
                secondaryskill = pool.Select(minor => new[] { minor }),
            });
        }
        for (var level = 1; level <= LastLevel; level++) rows.Add("amulet_level_proto", level, new { needresource = 10 + 2 * level });
        // Grade 1 needs level 10 and 5 cores, grade 6 level 60 and 40.
        foreach (var (grade, core) in coreCosts.Index()) rows.Add("amulet_grade_proto", grade + 1, new { level = (grade + 1) * LevelsPerGrade, needcore = core });
        foreach (var (time, gold) in resetCosts.Index()) rows.Add("amulet_reset_proto", time + 1, new { speed = gold });
    }
}
