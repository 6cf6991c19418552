namespace Client;

/// <summary>A row of options of which one holds. What the player chooses is kept when the page is left, or the program.</summary>
sealed class SettingChoice
{
    readonly List<SettingGroupBtn> m_groupBtns = [];
    readonly Func<int> read;
    readonly Action<int> write;
    int current;
    int kept;

    /// <param name="options">Node, value and key of the text; see <see cref="SettingGroupBtn.SetData"/>.</param>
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

    /// <summary>The quality of pictures.</summary>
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
