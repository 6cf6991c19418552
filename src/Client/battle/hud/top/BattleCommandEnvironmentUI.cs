namespace Client;

/// <summary>Shows how the current site of the event dungeon affects the battle. A tap shows the description.</summary>
[Template("Battle/BattleEnvironment")]
public sealed partial class BattleCommandEnvironmentUI : WoxComponent
{
    const int Gap = 8, Margin = 16;

    [Node("namenode/bgsp")] UISprite m_nameBg;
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
        (m_nameLb.Text, m_tipLb.Text) = (skill.m_skillname, skill.m_skillEffectDesc);
        var x = Margin + m_namestrLb.Width + Gap;
        m_nameLb.Node.LocalPosition = new Vector3(x, 0, 0);
        m_nameBg.Width = x + m_nameLb.Width + Margin;
        m_tipnode.Active = false;
        m_nameBg.Node.OnClick(() => m_tipnode.Active = true);
        m_clickAreaGo.OnClick(() => m_tipnode.Active = false);
    }
}
