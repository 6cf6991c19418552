using System.Text.RegularExpressions;

namespace Client;

/// <summary>A window with a title and a long text that scrolls.</summary>
public abstract partial class LongTextWnd : BaseWnd
{
    /// <summary>The space below the text keeps the last line above the fade at the lower edge.</summary>
    const int Margin = 40, BottomMargin = 90;

    Node frame = null!;
    QorGridList list = null!;

    protected abstract UILabel Body { get; }

    protected abstract Node Content { get; }

    public override void SetFrame(Template template) => frame = template.Create(Node);

    protected override void init()
    {
        m_closeBtn = frame.Child("shownode/closeBtn");
        list = Content.Add<QorGridList>();
        list.changePageDis = 20;
        list.irregularity = true;
        list.direction = QorGridList.ScrollDirection.VERTICAL;
        list.init();
    }

    protected void ShowTitle(string title) => frame.Child("shownode/titlenode/titleLb").Get<UILabel>()!.Text = title;

    protected void ShowText(string text)
    {
        Body.Text = Heading().Replace(text, static heading => HtmlUtils.getUIColorText(heading.Value, ColorDefine.NEW_YELLOW_HTML));
        list.setContainerSize(Body.Width + Margin, Body.Height + BottomMargin);
    }

    /// <summary>A numbered line that begins a section: "2. Your account".</summary>
    [GeneratedRegex(@"(?<=^|\n)\d+\. [^\n]{1,60}(?=\n)")]
    private static partial Regex Heading();
}

[Template("Setting/TermInfoWnd")]
public sealed partial class TermInfoWnd : LongTextWnd
{
    [Node("ContNode/Node")] Node m_content;
    [Node("ContNode/Node/Label")] UILabel m_infoLb;

    [Argument] string m_titleStr = "";
    [Argument] string m_infoStr = "";

    protected override UILabel Body => m_infoLb;
    protected override Node Content => m_content;

    protected override void initWnd()
    {
        ShowTitle(m_titleStr);
        ShowText(m_infoStr);
    }
}

[Template("Setting/TermTabInfoWnd")]
public sealed partial class TermTabInfoWnd : LongTextWnd
{
    [Node("tabs/LeftTabNode")] Node LeftTabNode;
    [Node("ContNode/Node")] Node m_content;
    [Node("ContNode/Node/Label")] UILabel m_infoLb;

    // These arguments are text keys, not texts.
    [Argument] string m_titlestr = "";
    [Argument] string[] m_titleStr = [];
    [Argument] string[] m_infoStr = [];

    BaseIconTab m_tab = null!;
    int m_currentTab = -1;

    protected override UILabel Body => m_infoLb;
    protected override Node Content => m_content;

    protected override void init()
    {
        m_tab = LeftTabNode.Add<BaseIconTab>();
        m_tab.titlestr = m_titleStr;
        m_tab.choosestr = m_tab.unchoosestr = [.. m_titleStr.Select(static _ => "")];
        m_tab.ClickAction = setChooseTab;
        m_tab.init();
        base.init();
    }

    protected override void initWnd()
    {
        ShowTitle(Text(m_titlestr));
        m_currentTab = -1;
        m_tab.UpdateTab(0);
    }

    void setChooseTab(int index)
    {
        if (index == m_currentTab) return;
        m_currentTab = index;
        ShowText(Text(m_infoStr[index]));
    }
}
