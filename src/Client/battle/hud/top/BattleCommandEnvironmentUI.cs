namespace Client;

/// <summary>Shows how the current site of the event dungeon affects the battle. A tap shows the description.</summary>
[Template("Battle/BattleEnvironment")]
public sealed partial class BattleCommandEnvironmentUI : WoxComponent
{
    [Node("namenode/bgsp")] Node m_nameBgGo;
    [Node("namenode/namestrLb")] UILabel m_namestrLb;
    [Node("namenode/nameLb")] UILabel m_nameLb;
    [Node("tipnode")] Node m_tipnode;
    [Node("tipnode/clickBtn")] Node m_clickAreaGo;
    [Node("tipnode/tipLb")] UILabel m_tipLb;

    /// <param name="levelId">The ID of a site in the dungeon.</param>
    public void SetData(int levelId)
    {
        var skill = BaseSkillData.createSkillProtoData(flexible_ins_site_proto.Instance.FindById(levelId)?.skillId ?? 0, 1);
        m_namestrLb.Text = Text("FLEXIBLE_SKILL_STR");
        m_nameLb.Node.LocalPosition = m_nameLb.Node.LocalPosition with { X = m_namestrLb.Node.LocalPosition.X + m_namestrLb.Width };
        (m_nameLb.Text, m_tipLb.Text) = (skill.m_skillname, skill.m_skillEffectDesc);
        m_tipnode.Active = false;
        m_nameBgGo.OnClick(() => m_tipnode.Active = true);
        m_clickAreaGo.OnClick(() => m_tipnode.Active = false);
    }
}
