namespace Client;

/// <summary>Ends the prologue's battle: the screen turns black, a line of text explains why, and the player wakes up at home.</summary>
public sealed partial class FirstScenarioWnd : BaseWnd
{
    const float TextDelaySeconds = 2, CloseDelaySeconds = 5;
    const int WaitingStep = 0, TextStep = 1;

    [Node("BlackSp")] Node m_blackSp;
    [Node("BlackSp/Content")] UILabel content;

    float m_time;
    int m_step;

    protected override void onCreated()
    {
        m_blackSp.OnClick(onClickBlack);
        content.Text = Text("WND_FIRSTSCENARIO_CONTENT");
        content.Node.Active = false;
    }

    protected override void OnUpdate()
    {
        m_time += World.Clock.Delta;
        if (m_time > TextDelaySeconds && m_step == WaitingStep)
        {
            m_step = TextStep;
            content.Node.Active = true;
        }
        if (m_time > CloseDelaySeconds && m_step == TextStep) leave();
    }

    void onClickBlack(Node node)
    {
        if (m_step == TextStep) leave();
    }

    /// <summary>
    /// Leaves the battle. Reports the end of the prologue to the server. Without this report, the prologue would start again at the next login.
    /// </summary>
    void leave()
    {
        m_step++;
        var battle = BattleManager.Instance;
        if (battle.Rules.IsStory)
        {
            battle.send_role_plot_battle_end_c2s();
            PrologueProgress.End();
        }
        battle.onLeaveBattle(BattleManager.BattleIsFinish.FINISH, BattleManager.BattleLevelType.NORMAL);
    }
}
