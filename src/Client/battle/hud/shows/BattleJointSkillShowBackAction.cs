namespace Client;

/// <summary>A band sweeps the joint skill away; behind it the fight is as before.</summary>
public sealed class BattleJointSkillShowBackAction : WoxComponent
{
    public void PlayJointEndAction(Action? fincall)
    {
        Node.Active = true;
        BattleTips.Play(Node, Node, "JointChangeBack", fincall);
    }
}
