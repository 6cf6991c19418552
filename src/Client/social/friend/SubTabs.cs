namespace Client;

/// <summary>Creates the two tabs above a panel of the friends window. The nodes are named 0 and 1, and a highlight moves between them.</summary>
static class SubTabs
{
    public static WoxIconTab Make(Node bar, Action<int> chosen, params string[] titles)
    {
        var tabs = bar.Add<WoxIconTab>();
        tabs.InitIconTab(bar.Child("ChooseSp").Get<UISprite>());
        foreach (var (i, title) in titles.Index())
        {
            var tab = bar.Child($"{i}");
            var label = tab.Child("Label").Get<UILabel>()!;
            label.Text = Text(title);
            tabs.addBtn(new WoxIconButton(new IconButtonVo(tab) { p_titleLb = label }));
        }
        tabs.OnTabChange += chosen;
        return tabs;
    }
}
