namespace Client;

/// <summary>Announces that an item from the exploration takes effect in the fight.</summary>
[Template("BattleShow/BattleItemEffectTip")]
public sealed partial class BattleItemEffectTip : WoxComponent
{
    [Node("actionnode")] Node m_actionnode;
    [Node("actionnode/Itemnode/itemsp")] UISprite itemsp;
    [Node("actionnode/Itemnode/itemstrLb")] UILabel itemstrLb;

    public void ShowItemEffetcTip(int stuffId, Action? fincall)
    {
        Node.Active = true;
        itemstrLb.Text = Text("BATTLE_ITEM_EFFECT_STR");
        itemsp.SpriteName = explore_stuff_proto.Instance.FindById(stuffId)?.icon ?? "";
        BattleTipAnimation.Play(Node, m_actionnode, "BattleItemEffectTip", fincall);
        SoundManager.Instance.playUIEffectSound("daojushengxiao.mp3");
    }
}

/// <summary>Announces that a breakthrough, which is an attack by the whole team, has beaten all enemies of the wave.</summary>
[Template("BattleShow/BattleBreakThroughTip")]
public sealed partial class BattleBreakSchemeTip : WoxComponent
{
    [Node("actionnode")] Node m_actionnode;
    [Node("actionnode/bottomnode/whiteLb")] UILabel m_whiteLb;
    [Node("actionnode/maskpanel/blackLb")] UILabel m_blackLb;

    public void ShowBreakSchemeTip(Action? fincall)
    {
        m_whiteLb.Text = m_blackLb.Text = Text("BREAK_SCHEME_TITLE_TIP_STR");
        Node.Active = true;
        BattleTipAnimation.Play(Node, m_actionnode, "BattleBreakThroughTip", fincall);
    }
}

static class BattleTipAnimation
{
    public static void Play(Node show, Node moving, string state, Action? fincall) => moving.GetOrAdd<QorPlayAnimtion>().PlayAndReset(state, () =>
    {
        show.Active = false;
        fincall?.Invoke();
    });
}

/// <summary>Plays the transition from the joint skill back to the fight.</summary>
public sealed class BattleJointSkillShowBackAction : WoxComponent
{
    public void PlayJointEndAction(Action? fincall)
    {
        Node.Active = true;
        BattleTipAnimation.Play(Node, Node, "JointChangeBack", fincall);
    }
}
