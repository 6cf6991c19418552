namespace Client;

/// <summary>A skill that the player has chosen for this battle.</summary>
[Template("Battle/BattleBoard", "TopLeft/chooseskillnode/ChooseSkillCell")]
public sealed partial class BattleChooseSkillShowCell : WoxComponent
{
    [Node("bgsp/skillsp")] UISprite m_skillSp;

    public void SetSkill(int skillId) => m_skillSp.SpriteName = BaseSkillData.createSkillProtoData(skillId, 1).m_skill_icon;
}
