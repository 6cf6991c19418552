namespace Client;

/// <summary>Shows the results of both guilds in a plunder war, side by side.</summary>
public sealed partial class GuildTerritoryResultPanel : BaseWnd
{
    [Argument] PlunderWar war;

    [Node("TitleNode/leftheronode")] Node m_lefttitleNode;
    [Node("TitleNode/rightheronode")] Node m_righttitleNode;
    [Node("InfoNode/mySelf/{0..4}/nameLb")] UILabel[] m_leftdes;
    [Node("InfoNode/mySelf/{0..4}/ValueLb")] UILabel[] m_leftvalueLb;
    [Node("InfoNode/enemy/{0..4}/nameLb")] UILabel[] m_rightdes;
    [Node("InfoNode/enemy/{0..4}/ValueLb")] UILabel[] m_rightvalueLb;

    protected override void initFixLb()
    {
        for (var i = 0; i < PlunderSide.Rows; i++) m_leftdes[i].Text = m_rightdes[i].Text = Text($"GUILD_RESULTDES_{i}_STR");
    }

    protected override void initWnd()
    {
        Show(war.Own, m_lefttitleNode, m_leftvalueLb);
        Show(war.Enemy, m_righttitleNode, m_rightvalueLb);
    }

    static void Show(PlunderSide side, Node title, UILabel[] values)
    {
        title.Child("cellNode").GetOrAdd<GuildSymbolCell>().SetData(side.Code, side.Symbol);
        (title.Child("nameLb").Get<UILabel>()!.Text, title.Child("serverLb").Get<UILabel>()!.Text) = (side.Name, side.Server);
        foreach (var (label, value) in values.Zip(side.Values)) label.Text = NumberTexts.Of(value);
    }
}
