using static Shared.BarDefine;

namespace Client;

/// <summary>The buttons that appear after a recruitment. One closes the window, the other recruits again.</summary>
public sealed class RecruitmentButtons : WoxComponent
{
    Node m_sureBtn = null!, m_againBtn = null!;
    byte m_times;

    /// <summary>Whether the buttons are visible. Until then, the back key does nothing.</summary>
    public bool IsShown => m_sureBtn.ActiveInHierarchy;

    /// <param name="buttons">The node that contains "sureBtn" and "againBtn".</param>
    public void Init(Node buttons, Action leave)
    {
        (m_sureBtn, m_againBtn) = (buttons.Child("sureBtn"), buttons.Child("againBtn"));
        m_sureBtn.Child("btnLb").Get<UILabel>()!.Text = Text("Common_notice_text_0001");
        m_sureBtn.OnClick(leave);
        m_againBtn.OnClick(() => BarManager.Instance.Recruit(m_times, BarDrawContTag.CONT));
    }

    public void Show(byte times)
    {
        m_times = times;
        m_againBtn.Child("btnLb").Get<UILabel>()!.Text = Text("BAR_DRAW_AGAIN_TIMES_STR", times);
        m_againBtn.Child("Cost").GetOrAdd<DrawCost>().Show(times);
    }
}
