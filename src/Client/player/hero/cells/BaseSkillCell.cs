namespace Client;

/// <param name="p_heroData">The hero that has the skill. Null if no hero has it yet.</param>
public sealed record BaseSkillCellData(BaseSkillData p_skillData, BaseData? p_heroData);

/// <summary>Shows a hero's skill and its level. A tap opens a description of the skill.</summary>
[Template("BaseItem/BaseSkillCell")]
public sealed partial class BaseSkillCell : NewQorBaseCell<BaseSkillCellData>
{
    [Node("iconSp")] UISprite m_iconSp;
    [Node("levelnode")] Node m_levelnode;
    [Node("levelnode/LevelLb")] UILabel m_levelLb;

    protected override void initCell()
    {
        var skill = m_data.p_skillData;
        m_iconSp.SpriteName = skill.m_skill_icon;
        m_levelnode.Active = skill.m_skilllevel >= 1;
        m_levelLb.Text = skill.m_skilllevel.ToString(CultureInfo.InvariantCulture);
    }

    protected override void registEvent() => Node.OnClick(() => TipsManager.Instance.DirectOpenSpecialTips(
        m_data.p_skillData, m_data.p_heroData?.getValueInt32(AttrKeyDefine.ATTR_PROTOID) ?? 0, Node.Parent!.Position, true, 0, 0));
}

/// <summary>Notifies its owner when a skill is pressed and released.</summary>
public sealed class BaseSkillTips : WoxComponent
{
    public Action<bool>? p_action;

    int m_skillId;

    /// <summary>The vertical distance between the skill and the tip that the cell's owner shows.</summary>
    public int m_posydis { get; private set; } = 180;

    [ForScripts] public void setSkillId(int skillId, int posydis)
    {
        (m_skillId, m_posydis) = (skillId, posydis);
        Node.OnPress(pressed =>
        {
            if (m_skillId != 0) p_action?.Invoke(pressed);
        });
    }
}
