/*
 * Shows the helper's goal count and opens the goal window from its button; BuildAssistant connects
 * the click and the goal event, whose handler redraws through ShowAssistant.
 */
namespace Client;

// The loan hero of this battle, and the number of goals that have been reached.
public sealed partial class BattleUIWnd
{
    const int AllTargets = 4;

    [Node("BattleUINode/TopLeft/tipinfo/assistant")] Node m_assistantform;
    [Node("BattleUINode/TopLeft/tipinfo/assistant/chooseBtn")] Node m_assistantBtn;
    [Node("BattleUINode/TopLeft/tipinfo/assistant/chooseBtn/disp/numLb")] UILabel m_assistantLb;

    void BuildAssistant()
    {
        m_assistantBtn.OnClick(() =>
        {
            // Read on each click, not when building, so the window receives the button's current
            // place.
            var place = m_assistantBtn.Position;
            PopWindowManager.Instance.open(WndNameDefine.BATTLE_ASSISTANT_TARGET_WND, [place.X, place.Y, place.Z]);
        });
        Subscribe(Event.ON_BATTLE_TARGET_CHANGE, type =>
        {
            // Null either without a helper or when the helper returns null for this type; both
            // skip the animation and the redraw.
            if (Battle.GetAssistantController()?.GetCanStatisticsQuest(type) is null) return;
            m_assistantform.GetOrAdd<QorPlayAnimtion>().PlayAndReset("assistant");
            ShowAssistant();
        });
    }

    void ShowAssistant()
    {
        m_assistantform.Active = Battle.Rules.HasHelperGoals;
        // Without a helper, the label keeps its previous text.
        if (!m_assistantform.Active || Battle.GetAssistantController() is not { } helper) return;
        m_assistantLb.Text = Text("COMMON_FENHAO_STR", helper.GetAssistantFinNum(), AllTargets);
    }
}
