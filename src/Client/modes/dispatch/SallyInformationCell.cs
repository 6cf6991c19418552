/*
 * Shows one condition of an errand as a row with its icon, effect text and met or unmet state. The
 * row, SallyInformationCell, creates a BaseSallyInfoCell from a template and hands it the same
 * SallyInfoVo. SetSkillTemplateGo must run before the row gets its data, because initCell uses the
 * icon at once. After that, UpdateIsMeetCondition(false) can be called whenever the team changes,
 * and it redraws only the parts that depend on the team.
 */
namespace Client;

/// <summary>A condition of an errand, its effect, and whether the team meets it.</summary>
[Template("Sally/InformationCell")]
public sealed partial class SallyInformationCell : NewQorBaseCell<SallyInfoVo>
{
    const float UnmetAlpha = 0.5f;

    /// <summary>
    /// Decides whether the team meets the condition. While it is null, the condition counts as
    /// unmet.
    /// </summary>
    public Func<SallyInfoVo, bool>? p_getIsMeetCondition;

    [Node("bgnode/bgsp")] UISprite bgsp;
    [Node("bgnode/skillnode")] Node skillnode;
    [Node("bgnode/skillnode/unknownnode")] Node unknownnode;
    [Node("bgnode/effectnode")] Node effectnode;
    [Node("bgnode/effectnode/conditionsp")] Node conditionsp;
    [Node("bgnode/gradeLb")] UILabel gradeLb;
    [Node("bgnode/effectstrLb")] UILabel effectstrLb;
    [Node("bgnode/effectLb")] UILabel effectLb;

    BaseSallyInfoCell icon = null!;
    /// <summary>
    /// Whether the "Scale" animation has already played for the current met state. An unmet result
    /// clears it.
    /// </summary>
    bool m_ishadpayaction;

    public void SetSkillTemplateGo(Template template) => icon = template.Create(skillnode).Add<BaseSallyInfoCell>();

    protected override void initCell()
    {
        (effectstrLb.Text, effectLb.Text) = (m_data.EffectName, m_data.EffectText);
        (unknownnode.Active, icon.Node.Active) = (m_data.IsHidden, !m_data.IsHidden);
        if (!m_data.IsHidden) icon.SetData(m_data);
        UpdateIsMeetCondition(true);
    }

    /// <param name="isinit">Whether the cell is new. If so, no animation is played.</param>
    public void UpdateIsMeetCondition(bool isinit)
    {
        // A hidden condition counts as unmet without the delegate being asked, so the row reveals
        // nothing about it.
        var isMet = !m_data.IsHidden && p_getIsMeetCondition?.Invoke(m_data) == true;
        effectnode.Active = isMet;
        bgsp.Alpha = isMet ? 1 : UnmetAlpha;
        gradeLb.Text = Text(m_data.IsHidden ? "SALLY_STATUS_UNKNOW_STR" : isMet ? "SALLY_STATUS_MEET_STR" : "SALLY_STATUS_UNMEET_STR");
        gradeLb.Color = effectLb.Color = isMet ? ColorDefine.NORMALGREEN : ColorDefine.NORMALWHITE;
        if (m_data.IsHidden) return;
        if (isMet && !isinit && !m_ishadpayaction) conditionsp.GetOrAdd<QorPlayAnimtion>().PlayAndReset("Scale");
        // Makes the animation play once per change. With updates unmet, met, met (isinit false),
        // the flag goes false, true, true, and only the second update plays it.
        m_ishadpayaction = isMet && (!isinit || m_ishadpayaction);
    }

    protected override void registEvent() => bgsp.Node.OnClick(() => TipsManager.Instance.DirectOpenSallyInfoTips(m_data, skillnode.Position, 0, 0));
}

[Template("BaseItem/BaseSallyInfoCell")]
public sealed partial class BaseSallyInfoCell : NewQorBaseCell<SallyInfoVo>
{
    [Node("iconSp")] UISprite iconSp;
    [Node("levelnode")] Node levelnode;
    [Node("levelnode/LevelLb")] UILabel levelLb;

    protected override void initCell()
    {
        if (m_data.Skill is not { } skill) return;
        iconSp.SpriteName = skill.m_skill_icon;
        // A skill level below 1 hides the level badge.
        levelnode.Active = skill.m_skilllevel >= 1;
        levelLb.Text = $"{skill.m_skilllevel}";
    }

    protected override void registEvent() => Node.OnClick(() => TipsManager.Instance.DirectOpenSallyInfoTips(m_data, Node.Parent!.Position, 0, 0));
}
