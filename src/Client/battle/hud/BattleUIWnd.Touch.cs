namespace Client;

// Touches on fighters: a tap makes an enemy the target, a long press opens a fighter's details.
public sealed partial class BattleUIWnd
{
    const int PRESS_EVENT_TRIGGER_TIME = 500;

    BattleBaseController? m_pressedController;
    long m_presstime;

    void onClickTouchUI(Node go)
    {
        if (go != touchCollider) Aim(FighterAt(go));
    }

    /// <summary>Makes an enemy the target, after a tap on the figure or its health bar.</summary>
    internal static void Aim(BattleBaseController? fighter)
    {
        if (fighter is not { isDeadHp: false, p_teamIndex: BattleDefine.BATTLE_TEAM_DEFENCE_INDEX } foe) return;
        SoundManager.Instance.playUIEffectSound("dianxuanrenwu.mp3");
        Battle.SetTargetChooseController(foe);
        GuideManager.Instance.OnFoeChosen();
    }

    void onPressTouchUI(Node go, bool pressed)
    {
        m_pressedController = pressed && Session.IsInbattle && !GuideManager.Instance.getIsGuiding() && FighterAt(go) is { isDeadHp: false } fighter ? fighter : null;
        m_presstime = TimeUtils.GetTimeStampMS(true);
    }

    static BattleBaseController? FighterAt(Node go)
    {
        BattleBaseController? found = null;
        Battle.teamMembersForeach(member =>
        {
            if (member.p_creature?.p_Model?.p_ModelNode is { } model && IsWithin(go, model)) found = member;
        });
        return found;
    }

    static bool IsWithin(Node node, Node top)
    {
        for (Node? above = node; above is not null; above = above.Parent)
            if (above == top) return true;
        return false;
    }

    void UpdatePress()
    {
        if (m_pressedController is not { } fighter || TimeUtils.GetTimeStampMS(true) - m_presstime <= PRESS_EVENT_TRIGGER_TIME) return;
        m_pressedController = null;
        Session.DoOpenBattleBuffInfoWnd(fighter, BattleCheckInfoWnd.BattleCheckInfoWndType.NULL, null);
    }
}
