namespace Client;

/// <summary>Finds the skill behind a speciality. Each level of a speciality is a skill of its own.</summary>
static class SpecialitySkills
{
    public static BaseSkillData? At(int speciality, int level) =>
        skill_upgrade_proto.Instance.Find($"{speciality}_{level}") is { } row ? SkillManager.Instance.createSkillData(row.targetskillid, level, null) : null;

    public static string EffectAt(int speciality, int level) => At(speciality, level)?.m_skillEffectDesc ?? "";
}
