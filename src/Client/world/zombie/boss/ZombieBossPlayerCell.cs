/*
 * Shows one fighter in the member list of ZombieBossWnd. The window supplies the portrait template
 * through SetBaseRoleCellTemplate when the grid creates the cell, and initCell then fills in
 * everything from the member's data. Later messages change that data, and the window calls
 * UpdateHurt or UpdateComBatTag to redraw only the affected part.
 */
using static Client.ColorDefine;

namespace Client;

[Template("NewZombie/ZombieBossPlayerCell")]
public sealed partial class ZombieBossPlayerCell : NewQorBaseCell<ZombieBossMemberVo>
{
    [Node("node/bgtex/rolepos")] Node rolepos;
    [Node("node/bgtex/typeLb")] UILabel typeLb;
    [Node("node/bgtex/nameLb")] UILabel nameLb;
    [Node("node/bgtex/timesLb")] UILabel timesLb;
    [Node("node/bgtex/damageLb")] UILabel damageLb;
    [Node("node/bgtex/attack")] Node attack;

    BaseRoleCell? m_role;

    /// <summary>
    /// The grid finds a cell by this ID, which lets the window match a message's roleid to its
    /// cell.
    /// </summary>
    public override object GetDataId() => m_data.p_role.roleid;

    public void SetBaseRoleCellTemplate(Template template)
    {
        // Keeps an existing portrait, so a second call does not stack another one under rolepos.
        if (m_role is not null) return;
        m_role = template.Create(rolepos).Add<BaseRoleCell>();
        m_role.OnChooseCellCall = static role => RoleManager.Instance.send_inspect_role_base_generic_c2s(role.getValueInt64(AttrKeyDefine.ATTR_ID));
    }

    /// <summary>
    /// The finder label takes precedence, so players who found the boss see it in their own row
    /// too.
    /// </summary>
    protected override void initCell()
    {
        m_role?.SetData(new BaseData(m_data.p_role));
        nameLb.Text = m_data.p_role.rolename;
        (typeLb.Text, typeLb.Color) = m_data switch
        {
            { IsFinder: true } => (Text("ZOMBIETIDE_BOSS_FINDER_STR"), ZOMBIE_YELLOW_COLOR),
            _ when MainCharManager.Instance.getIsSelf(m_data.p_role.roleid) => (Text("GUILD_MYSELF_STR"), ZOMBIE_CLEAN_COLOR),
            _ => (Text("ZOMBIETIDE_BOSS_AIDER_STR"), NORMALWHITE),
        };
        UpdateHurt();
    }

    public void UpdateHurt()
    {
        (timesLb.Text, damageLb.Text) = ($"{m_data.p_fight_times}", NumberTexts.Of(m_data.p_total_damage));
        UpdateComBatTag();
    }

    public void UpdateComBatTag() => attack.Active = m_data.GetIsInComBat();
}
