namespace Client;

public sealed partial class SkillManager : BaseManager<SkillManager>
{
    readonly Dictionary<long, SingleSkillData> m_allSkillData = [];

    public SingleSkillData? getSkillByHeroid(long heroid) => m_allSkillData.GetValueOrDefault(heroid);

    public BaseSkillData? GetSkillByHeroId(long heroid, int skillId) => getSkillByHeroid(heroid)?.p_SkillIds.Find(skill => skill.m_skillId == skillId);

    /// <summary>Creates a skill, whether or not a hero has it. Returns null if the ID has no row.</summary>
    public BaseSkillData? createSkillData(int skillId, int skilllevel, int[]? skillAddIds)
    {
        if (skill_proto.Instance.FindById(skillId) is null)
        {
            LoggerHelper.Debug("NO HAD Skill Id + " + skillId);
            return null;
        }
        var skill = BaseSkillData.createSkillProtoData(skillId, skilllevel);
        if (skillAddIds is { Length: > 0 }) skill.initDataByServer(skillId, skilllevel, skillAddIds);
        return skill;
    }

    public string? getSkillIcon(int skillId) => createSkillData(skillId, 1, null)?.m_skill_icon;

    public void recv_skill_init_s2c(skill_init_s2c msg)
    {
        m_allSkillData.Clear();
        foreach (var hero in msg.hero_skills) Replace(hero.heroid, hero.skills);
    }

    public void recv_skill_add_s2c(skill_add_s2c msg)
    {
        if (getSkillByHeroid(msg.heroid) is not { } known) Replace(msg.heroid, [msg.skill]);
        else if (ToSkill(msg.skill) is { } skill) known.p_SkillIds.Add(skill);
    }

    /// <summary>Updates a skill in place, so that windows that use the skill show its new level.</summary>
    public void recv_skill_update_s2c(skill_update_s2c msg) =>
        GetSkillByHeroId(msg.heroid, msg.skill.skillid)?.initDataByServer(msg.skill.skillid, msg.skill.skilllevel, msg.skill.skilladds);

    public void recv_skill_add_list_s2c(skill_add_list_s2c msg)
    {
        foreach (var hero in msg.hero_skills) Replace(hero.heroid, hero.skills);
    }

    public void recv_skill_reset_s2c(skill_reset_s2c msg) => Replace(msg.heroid, msg.skills);

    void Replace(long heroid, magic_skill[] skills) =>
        m_allSkillData[heroid] = new SingleSkillData { p_SkillIds = [.. skills.Select(ToSkill).OfType<BaseSkillData>()] };

    BaseSkillData? ToSkill(magic_skill skill) => createSkillData(skill.skillid, skill.skilllevel, skill.skilladds);
}

public sealed class SingleSkillData
{
    public List<BaseSkillData> p_SkillIds = [];
}
