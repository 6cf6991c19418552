namespace Client;

/// <summary>A row of options, one of which is selected. The choice is saved when the player leaves the page or quits the program.</summary>
sealed class SettingChoice
{
    readonly List<SettingGroupBtn> m_groupBtns = [];
    readonly Func<int> read;
    readonly Action<int> write;
    int current;
    int kept;

    /// <param name="options">The node, the value and the text key of each option. See <see cref="SettingGroupBtn.SetData"/>.</param>
    public SettingChoice(Node row, Func<int> read, Action<int> write, params ReadOnlySpan<(string Node, int Value, string Text)> options)
    {
        (this.read, this.write) = (read, write);
        foreach (var (node, value, text) in options)
        {
            var option = row.Child("singleBtn").Child(node).GetOrAdd<SettingGroupBtn>();
            option.SetData(value, text.Length > 0 ? Text(text) : "");
            option.p_chooseFunc = Mark;
            m_groupBtns.Add(option);
        }
        m_groupBtns[0].AtQuit(() =>
        {
            Save();
            Preferences.Save();
        });
    }

    /// <summary>Creates the choice of the graphics quality.</summary>
    public static SettingChoice OfQuality(Node row) =>
        new(row, SettingManager.Instance.getGraphicsQuality, SettingManager.Instance.setGraphicsQuality, ("high", 3, ""), ("middle", 2, ""), ("low", 1, ""));

    public void Load() => Mark(kept = read());

    public void Save()
    {
        if (current == kept) return;
        kept = current;
        write(current);
    }

    void Mark(int value)
    {
        current = value;
        foreach (var option in m_groupBtns) option.SetIsChoosed(option.GetData() == value);
    }
}
