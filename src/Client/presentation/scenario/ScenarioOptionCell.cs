using System.Collections;

namespace Client;

/// <summary>One of the answers that the player can choose in a dialogue. The answers appear one after the other.</summary>
[Template("Guide/ScenarioOptionCell")]
public sealed partial class ScenarioOptionCell : NewQorBaseCell
{
    const float times = 0.2f;

    [Node("bg")] Node m_bg;
    [Node("bg/Label")] UILabel m_label;
    [Node("bg/ressp")] Node m_resgo;
    [Node("bg/symbolLbGo")] Node m_symbolLbGo;

    SymbolLabel m_symbolInfo = null!;
    QorPlayAnimtion m_animation = null!;
    string m_str = "";
    int m_nextTalkId;
    /// <summary>Whether the answer is fully visible. Earlier taps are ignored, since the player probably only wanted to continue the talk.</summary>
    bool m_isReadable;

    public void SetData(int index, string str, int nextTalkId)
    {
        m_str = str;
        m_nextTalkId = nextTalkId;
        m_isReadable = false;
        m_bg.Active = false;
        StartCoroutine(AppearAfter(times * index));
    }

    public override object GetData() => m_nextTalkId;

    protected override void onCreated()
    {
        var position = m_label.Node.Position;
        m_symbolInfo = m_symbolLbGo.Add<SymbolLabel>();
        m_symbolInfo.setLabelAndSprite(m_label, m_resgo);
        m_label.Node.Position = position;
        m_animation = Node.Add<QorPlayAnimtion>();
        m_animation.setAnimatorEnable(false);
        m_bg.OnClick(onBgClick);
    }

    /// <summary>Shows the answer after a delay in real time, because the battle may be paused.</summary>
    IEnumerator AppearAfter(float seconds)
    {
        if (seconds > 0) yield return new WaitReal(seconds);
        m_bg.Active = true;
        m_animation.PlayAndReset("optionPos", ShowText);
    }

    void ShowText()
    {
        m_animation.setAnimatorEnable(false);
        var answer = m_str is ['"', .. var words, '"'] ? Text("TALK_ANSWER_STR", words) : m_str;
        m_symbolInfo.text = answer.Replace("{player_name}", ScenarioTalkWnd.PlayerNameText, StringComparison.Ordinal);
        m_isReadable = true;
    }

    void onBgClick()
    {
        if (!m_isReadable) return;
        var windows = PopWindowManager.Instance;
        windows.hide(WndNameDefine.SCENARIO_OPTION_WND, false);
        if (m_nextTalkId > 0) windows.open(WndNameDefine.SCENARIOTALK_WND_NAME, [m_nextTalkId]);
        else if (m_nextTalkId == -1) windows.hide(WndNameDefine.SCENARIOTALK_WND_NAME, false);
    }
}
