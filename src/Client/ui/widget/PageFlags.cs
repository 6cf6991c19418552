namespace Client;

/// <summary>A row of dots that shows the current page of a list. There is a dot for each page, and a mark on the current one.</summary>
public sealed class PageFlags : WoxComponent
{
    const int PAGE_FLAG_CELL_W = 28;
    const int PAGE_FLAG_CELL_H = 28;

    /// <summary>The distance from one dot to the next.</summary>
    [Authored] public int widthGap;
    [Authored] public UISprite? m_bgSp;

    readonly List<UISprite> m_spriteList = [];
    UISprite? m_curPageSprite;
    int m_maxPage;
    int m_curIndex = 1;

    public int MaxPage
    {
        get => m_maxPage;
        set
        {
            if (value == 0) return;
            m_maxPage = value;
            Build();
        }
    }

    /// <param name="curIndex">The number of the current page, counted from 1. 0 also means the first page.</param>
    public void UpdateSelectPage(int curIndex)
    {
        m_curIndex = Math.Max(1, curIndex);
        m_curPageSprite?.Node.LocalPosition = PositionOf(m_curIndex - 1);
    }

    void Build()
    {
        m_bgSp ??= Node.Get<UISprite>();
        if (m_bgSp is null)
        {
            LoggerHelper.Warning("please set bg for PageFlag!!!");
            return;
        }
        m_bgSp.Pivot = Pivot.TopLeft;
        while (m_spriteList.Count < m_maxPage) m_spriteList.Add(AddDot("yebiaodi"));
        m_curPageSprite ??= AddDot("yebiaodangqianye");
        for (var i = 0; i < m_spriteList.Count; i++)
        {
            m_spriteList[i].Node.Active = i < m_maxPage;
            m_spriteList[i].Node.LocalPosition = PositionOf(i);
        }
        UpdateSelectPage(m_curIndex);
    }

    UISprite AddDot(string name)
    {
        var depth = UIWidget.NextDepth(Node);
        var dot = new Node(name, Node).Add<UISprite>();
        dot.SpriteName = name;
        dot.Depth = depth;
        dot.SetSize(PAGE_FLAG_CELL_W, PAGE_FLAG_CELL_H);
        return dot;
    }

    Vector3 PositionOf(int page) =>
        new(m_bgSp!.Width / 2 + page * widthGap - widthGap * (m_maxPage - 1) / 2, -(m_bgSp.Height / 2), 0);
}
