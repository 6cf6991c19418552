namespace Shared;

/// <summary>
/// Generates the table rows for the rewards of trust. The more a hero trusts the player, the higher the hero's trust level. The first level brings a
/// greeting, and each further level brings a skill for battles.
/// </summary>
static class TrustRows
{
    const int FirstSkill = 51;

    /// <summary>
    /// Specialities for the last trust level. Each hero gets the first one in this list that is not among the hero's own three specialities.
    /// </summary>
    static readonly string[] last = ["strong", "hardy", "thick", "calm"];

    /// <param name="specialities">The three specialities that the hero can learn.</param>
    public static void Add(GeneratedRows rows, int hero, string[] specialities)
    {
        rows.Add("intimacy_effect_proto", $"{hero}_1", new { skilldes = "TRUST_GIVES_GREETING" });
        foreach (var (index, kind) in specialities.Append(last.First(kind => !specialities.Contains(kind))).Index())
        {
            var skill = hero * 100 + FirstSkill + index;
            HeroSkillRows.AddSpeciality(rows, skill, kind, levels: 0, SkillDefine.DEACTIVE_SKILL_TYPE_BATTLE);
            rows.Add("intimacy_effect_proto", $"{hero}_{index + 2}", new { skilllist = new[] { skill }, skilldes = $"TRUST_GIVES_{kind}" });
        }
    }
}
