namespace Client;

/// <summary>The transition from the joint skill back to the fight.</summary>
public sealed class BattleJointSkillShowBackAction : WoxComponent
{
    public void PlayJointEndAction(Action? fincall)
    {
        Node.Active = true;
        BattleTips.Play(Node, Node, "JointChangeBack", fincall);
    }
}
