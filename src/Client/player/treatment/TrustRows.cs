namespace Client;

/// <summary>Generates the benefits of a hero's trust: a greeting at the first level, then a skill for battles at each further level.</summary>
static class TrustRows
{
    const int FirstSkill = 51;

    /// <summary>The specialities that the last trust level can bring. The hero gets the first one that is not among their own three.</summary>
    static readonly string[] last = ["strong", "hardy", "thick", "calm"];

    /// <param name="specialities">The three specialities that the hero can learn.</param>
    public static void Add(GeneratedRows rows, int hero, string[] specialities)
    {
        rows.Add("intimacy_effect_proto", $"{hero}_1", new { skilldes = "TRUST_GIVES_GREETING" });
        foreach (var (place, kind) in specialities.Append(last.First(kind => !specialities.Contains(kind))).Index())
        {
            var skill = hero * 100 + FirstSkill + place;
            HeroSkillRows.AddSpeciality(rows, skill, kind, levels: 0, SkillDefine.DEACTIVE_SKILL_TYPE_BATTLE);
            rows.Add("intimacy_effect_proto", $"{hero}_{place + 2}", new { skilllist = new[] { skill }, skilldes = $"TRUST_GIVES_{kind}" });
        }
    }
}
