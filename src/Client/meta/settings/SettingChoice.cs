namespace Client;

/// <summary>A row of options, one of which is selected. The choice is saved when the player leaves the page or quits the program.</summary>
sealed class SettingChoice
{
    readonly List<SettingGroupBtn> m_groupBtns = [];
    readonly Func<int> read;
    readonly Action<int> write;
    int current;
    int savedValue;

    /// <param name="options">The node, the value and the text key of each option. See <see cref="SettingGroupBtn.SetData"/>.</param>
    public SettingChoice(Node row, Func<int> read, Action<int> write, params ReadOnlySpan<(string Node, int Value, string Text)> options)
    {
        (this.read, this.write) = (read, write);
        foreach (var (node, value, text) in options)
        {
            var option = row.Child("singleBtn").Child(node).GetOrAdd<SettingGroupBtn>();
            option.SetData(value, text.Length > 0 ? Text(text) : "");
            option.p_chooseFunc = Select;
            m_groupBtns.Add(option);
        }
        m_groupBtns[0].AtQuit(() =>
        {
            Save();
            Preferences.Save();
        });
    }

    public static SettingChoice CreateQualityChoice(Node row) =>
        new(row, SettingManager.Instance.getGraphicsQuality, SettingManager.Instance.setGraphicsQuality, ("high", 3, ""), ("middle", 2, ""), ("low", 1, ""));

    public void Load() => Select(savedValue = read());

    public void Save()
    {
        if (current == savedValue) return;
        savedValue = current;
        write(current);
    }

    void Select(int value)
    {
        current = value;
        foreach (var option in m_groupBtns) option.SetIsChoosed(option.GetData() == value);
    }
}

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

    /// <summary>Calls the action when the program quits, unless this option has already been destroyed.</summary>
    public void AtQuit(Action action)
    {
        App.Quitting += action;
        AtEnd(() => App.Quitting -= action);
    }

    string getTagStr() => Text($"PERFORMANCE_SETTING_LEVEL_{(m_level is 2 or 3 ? m_level : 1)}");
}
