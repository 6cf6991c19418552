using static Client.ActivityDefine;

namespace Client;

/// <summary>The hub: a poster for each activity that goes on now.</summary>
public sealed partial class ActivityEntryWnd : BaseWnd
{
    /// <summary>So many posters are seen whole.</summary>
    const int Seen = 4;

    /// <summary>Whoever comes back from a tent stands where he has left.</summary>
    [Argument] int page = 1;
    [Node] Node closeBtn;
    [Node("contentnode")] Node m_contentnode;
    [Node("contentnode/contentview/content")] QorGridList m_grid;
    [Node("contentnode/leftrowsp")] Node m_leftrowGo;
    [Node("placetex/rightrowsp")] Node m_rightrowGo;
    [Node("contentnode/leftrowsp/tips")] Node newsBefore;
    [Node("placetex/rightrowsp/tips")] Node newsBehind;

    protected override void init()
    {
        m_closeBtn = closeBtn;
        var arrows = m_contentnode.Add<QorGridRow>();
        arrows.InitRow(m_leftrowGo, m_rightrowGo);
        m_grid.OnCreateCell += static cell => cell.GetOrAdd<ActivityEntryCell>();
        m_grid.init(gridrow: arrows);
        base.init();
    }

    protected override void initWnd()
    {
        m_grid.SetData([.. activity_proto.Instance._table.Where(IsListed).OrderBy(static row => row.order)]);
        m_grid.DirectSetPage(page);
        ShowNewsOutside();
    }

    /// <summary>The arrows say what waits where they lead.</summary>
    void ShowNewsOutside()
    {
        var news = m_grid.getDatas().Cast<activity_protoItem>().Select(static row => ActivityManager.Instance.GetOneActivityTipsShow(row.Number)).ToArray();
        newsBefore.Active = news.Take(page - 1).Contains(true);
        newsBehind.Active = news.Skip(page - 1 + Seen).Contains(true);
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (!getIsInit() || page == m_grid.CrtPage) return;
        Arguments = [page = m_grid.CrtPage];
        ShowNewsOutside();
    }

    static bool IsListed(activity_protoItem row) => row.show_type == (int)ActivityType.NORMAL && ActivityManager.Instance.GetActivityIsOpen(row.Number);

    /// <summary>Looks at all of them: a new day brings news to some that say nothing themselves.</summary>
    /// <param name="activityId">The one that has news.</param>
    public void UpdateActivityTips(int activityId)
    {
        foreach (var cell in m_grid.GetAllCells().OfType<ActivityEntryCell>()) cell.UpdateTips();
        ShowNewsOutside();
    }
}
