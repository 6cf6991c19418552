namespace Client;

/// <summary>A passive skill: a trait, a speciality or a wound.</summary>
public sealed class BeActiveSkillData : BaseSkillData
{
    const int Trait = 1, Wound = 3;

    public int p_type { get; private set; }
    /// <summary>The fighters whom the skill affects, as one of the DEACTIVE constants of <see cref="SkillDefine"/>.</summary>
    public int p_deactiveType { get; private set; }
    /// <summary>0 if the skill's visual effect is always shown, or 1 if it is shown when the skill takes effect.</summary>
    public int p_displayType { get; private set; }
    public int p_displayEffectId { get; private set; }
    public SkillEffectData p_skilleffectData { get; } = new();

    [ForScripts] public bool GetIsTeXingSkill() => p_type == Trait;

    [ForScripts] public bool GetIsUnUsualSkill() => p_type == Wound;

    /// <summary>Loads the skill's type and effect from its own rows, and its appearance from the rows of skillId.</summary>
    /// <param name="skillId">The ID of this skill, or of a different skill whose appearance this skill has.</param>
    public override void initProtoData(int skillId)
    {
        base.initProtoData(skillId);
        if (passive_skill_proto.Instance.FindById(m_skillId) is not { } own || passive_skill_proto.Instance.FindById(skillId) is not { } shown)
        {
            LoggerHelper.Error($"there is no passive skill {skillId}");
            return;
        }
        p_type = own.type;
        p_deactiveType = own.effecttype;
        p_displayType = shown.displaytype;
        p_displayEffectId = shown.displayeffectid;
        p_skilleffectData.initEffectData(own.effectid);
    }

    public override string getDescStr(string tag)
    {
        var (name, argument, _) = SkillTexts.Read(tag);
        return SkillTexts.EffectValueText(name, p_skilleffectData, argument);
    }

    protected override void addtionAttrbute(IEnumerable<skilladd_protoItem> additions)
    {
        if (p_skilleffectData.m_effectId == 0) return;
        foreach (var addition in additions) Add(p_skilleffectData, addition.effect_add1, addition.effect_add2, addition.effect_add3, addition.effect_add4);
    }
}
