namespace Client;

/// <summary>
/// Sets up tabs that are already part of a window's template. The nodes of the tabs are named 0, 1 and so on, and each contains a label.
/// </summary>
static class TabRow
{
    /// <param name="onTap">Called when the player taps a tab, with the tab's index. Also called if the tab is already selected.</param>
    /// <param name="sprites">The sprites of the selected tab and of the others. Null if a highlight moves to the selected tab instead.</param>
    /// <param name="titles">The text keys of the tabs' labels.</param>
    public static WoxIconTab Create(Node bar, Action<int> onTap, (string Selected, string Other)? sprites, params string[] titles)
    {
        var tabs = bar.Add<WoxIconTab>();
        tabs.InitIconTab(sprites is null ? bar.Child("ChooseSp").Get<UISprite>() : null);
        foreach (var (i, title) in titles.Index())
        {
            var tab = bar.Child($"{i}");
            var label = tab.Child("Label").Get<UILabel>()!;
            label.Text = Text(title);
            var parts = new IconButtonVo(tab) { p_titleLb = label };
            if (sprites is { } names)
            {
                parts.p_tabsp = [tab.Get<UISprite>()!];
                parts.p_chosestr = [names.Selected];
                parts.p_unchosestr = [names.Other];
            }
            tabs.addBtn(new WoxIconButton(parts));
        }
        tabs.OnTabChange += onTap;
        return tabs;
    }
}
