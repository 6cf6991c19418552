/*
 * Writes a skill's icon and cost into a cell, after the data record has chosen which cost applies.
 */
namespace Client;

public sealed record BattleCommandPreSkillCellData(ActiveSkillData p_skillData, bool p_ismonster, int p_costunitvalue)
{
    /// <summary>
    /// A monster's cost comes from the skill itself, any other caster's from the units spent.
    /// </summary>
    public int P_CostValue => p_ismonster ? p_skillData.m_cost_magic : p_costunitvalue;
}

/// <summary>Shows a skill and its cost. Only scripts use this.</summary>
public sealed class BattleCommandPreSkillCell : WoxComponent
{
    public void SetData(BattleCommandPreSkillCellData data)
    {
        Node.Child("skillsp").Get<UISprite>()!.SpriteName = skill_proto.Instance.FindById(data.p_skillData.m_skillId)?.icon ?? "";
        Node.Child("costLb").Get<UILabel>()!.Text = $"{data.P_CostValue}";
    }
}
