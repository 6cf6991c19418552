/*
 * Turns one queued command into a small picture by switching on the nodes that suit its type.
 * SetData stores the command, works out the caster and chooses nodes and frame, then Show fills in
 * the fighter's head and, for a player's fighter, the unit and its cost. The queue uses GetData to
 * find the cell of a command and SetIsCurrent to dim the cells that are not next.
 */
using CommandType = Client.BattleTeamInfoActionCommand.BattleTeamInfoActionCommandType;

namespace Client;

/// <summary>
/// A command in the queue. Shows the head of the fighter who will act, or an icon for the amulet's skill or a breakthrough (an attack by the whole
/// team).
/// </summary>
[Template("Battle/BattleRoleCell")]
public sealed partial class BattleCommandRoleCell : WoxComponent
{
    const float InactiveAlpha = 150 / 255f;
    const string OwnFrame = "jifang_kuang", EnemyFrame = "difang_kuang";

    [Node("bgsp")] UISprite m_bgSp;
    [Node("bgsp/iconsp")] UISprite m_iconSp;
    [Node("bgsp/unitnode")] Node m_unitnode;
    [Node("bgsp/unitnode/unitbgsp")] UISprite m_unitbgSp;
    [Node("bgsp/unitnode/unitbgsp/unitSp")] UISprite m_unitSp;
    [Node("bgsp/unitnode/numLb")] UILabel m_unitLb;
    [Node("bgsp/specialnode")] Node m_specialnode;
    [Node("bgsp/specialnode/specialsp")] UISprite m_specialSp;
    [Node("bgsp/teamskillnode")] Node m_teamskillnode;
    [Node("bgsp/teamskillnode/iconsp")] UISprite m_teamskillSp;

    BattleTeamInfoActionCommand m_data = null!;

    public BattleTeamInfoActionCommand GetData() => m_data;

    public void SetIsCurrent(bool iscurrent) => m_bgSp.Alpha = iscurrent ? 1 : InactiveAlpha;

    public void SetData(BattleTeamInfoActionCommand data)
    {
        m_data = data;
        // Stays null for every type but NORMAL, which hides the head and the unit below.
        var caster = data.p_commandtype == CommandType.NORMAL ? data.p_command?.p_actioner : null;
        m_teamskillnode.Active = data.p_commandtype == CommandType.TEAM_SKILL;
        // Covers each type that is neither a normal command nor the team skill, not just the
        // breakthrough.
        m_specialnode.Active = data.p_commandtype is not (CommandType.TEAM_SKILL or CommandType.NORMAL);
        m_iconSp.Node.Active = caster is not null;
        m_unitnode.Active = caster is { P_IsPlayer: true };
        // A command without a caster gets the own frame, so the enemy frame needs a caster from
        // outside the attacking team.
        m_bgSp.SpriteName = caster is null || caster.p_teamIndex == BattleDefine.BATTLE_TEAM_ATTACK_INDEX ? OwnFrame : EnemyFrame;
        if (m_teamskillnode.Active) m_teamskillSp.SpriteName = BattleAmulet.IconOf(BattleManager.Instance.p_BattleCore!.getSelfTeamInfo());
        if (data.GetIsBreakThrough) m_specialSp.SpriteName = "sanxiao";
        if (caster is not null) Show(caster);
    }

    void Show(BattleBaseController caster)
    {
        RoleUtil.setIconByModelResId(m_iconSp, HeroUtil.getHeroResId(caster.p_data));
        // Other fighters show only the head, as SetData has hidden their unit node.
        if (!caster.P_IsPlayer) return;
        var position = caster.p_data.getValueInt32(ATTR_LOCATION_INDEX);
        HeroUtil.SetHeroUnitBgSp(m_unitbgSp, position);
        HeroUtil.SetHeroUnitSmallSp(m_unitSp, caster.p_data.getValueInt32(ATTR_PROTOID), position);
        m_unitLb.Text = $"{m_data.p_costunitnums}";
    }
}
