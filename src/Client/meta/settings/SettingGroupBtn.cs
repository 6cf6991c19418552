namespace Client;

/// <summary>An option of a setting.</summary>
[Template("Setting/SettingWnd", "shownode/battlenode/heroNode/singleBtn/high")]
public sealed partial class SettingGroupBtn : WoxComponent
{
    [Node("chooseBtn")] Node m_chooseBtn;
    [Node("chooseBtn/tagsp")] Node m_choosedtagnode;
    [Node("chooseBtn/tagLb")] UILabel m_tagLb;

    int m_level;

    public Action<int>? p_chooseFunc;

    /// <param name="text">If empty, the option shows the name of a graphics quality.</param>
    public void SetData(int level, string text)
    {
        m_level = level;
        m_tagLb.Text = text.Length > 0 ? text : getTagStr();
        m_chooseBtn.OnClick(() => p_chooseFunc?.Invoke(m_level));
    }

    public int GetData() => m_level;

    public void SetIsChoosed(bool chosen) => m_choosedtagnode.Active = chosen;

    /// <summary>Calls the action if the program quits while the option exists.</summary>
    public void AtQuit(Action action)
    {
        App.Quitting += action;
        AtEnd(() => App.Quitting -= action);
    }

    string getTagStr() => Text($"PERFORMANCE_SETTING_LEVEL_{(m_level is 2 or 3 ? m_level : 1)}");
}
