using static Shared.ActivityDefine;

namespace Client;

/// <summary>The hub, which lists all current activities.</summary>
public sealed partial class ActivityEntryWnd : BaseWnd
{
    /// <summary>The number of activities that are fully visible without scrolling.</summary>
    const int VisibleCount = 4;

    /// <summary>The scroll position. It is an argument of the window, so that the hub reopens at the same position.</summary>
    [Argument] int page = 1;
    [Node("contentnode")] Node m_contentnode;
    [Node("contentnode/contentview/content")] QorGridList m_grid;
    [Node("contentnode/leftrowsp")] Node m_leftrowGo;
    [Node("placetex/rightrowsp")] Node m_rightrowGo;
    [Node("contentnode/leftrowsp/tips")] Node newsBefore;
    [Node("placetex/rightrowsp/tips")] Node newsBehind;

    protected override void init()
    {
        var arrows = m_contentnode.Add<QorGridRow>();
        arrows.InitRow(m_leftrowGo, m_rightrowGo);
        m_grid.InitWith<ActivityEntryCell>(gridrow: arrows);
    }

    protected override void initWnd()
    {
        m_grid.SetData([.. activity_proto.Instance._table.Where(IsListed).OrderBy(static row => row.order)]);
        m_grid.DirectSetPage(page);
        ShowArrowBadges();
    }

    /// <summary>Shows a badge on a scroll arrow if an activity with a badge is hidden in that direction.</summary>
    void ShowArrowBadges()
    {
        var badges = m_grid.getDatas().Cast<activity_protoItem>().Select(static row => ActivityManager.Instance.GetOneActivityTipsShow(row.Number)).ToArray();
        newsBefore.Active = badges.Take(page - 1).Contains(true);
        newsBehind.Active = badges.Skip(page - 1 + VisibleCount).Contains(true);
    }

    protected override void OnUpdate()
    {
        if (!getIsInit() || page == m_grid.CrtPage) return;
        Arguments = [page = m_grid.CrtPage];
        ShowArrowBadges();
    }

    static bool IsListed(activity_protoItem row) => row.show_type == (int)ActivityType.NORMAL && ActivityManager.Instance.GetActivityIsOpen(row.Number);

    /// <summary>
    /// Updates the badges of all activities, not only of the given one. Some activities change at the start of a new day without reporting the
    /// change.
    /// </summary>
    /// <param name="activityId">The activity that has changed. Not used.</param>
    public void UpdateActivityTips(int activityId)
    {
        foreach (var cell in m_grid.GetAllCells().OfType<ActivityEntryCell>()) cell.UpdateTips();
        ShowArrowBadges();
    }
}

public sealed partial class ActivityEntryCell : QorBaseCell
{
    [Node("choosewd")] Node m_chooseBtn;
    [Node("choosewd/bg")] UISprite m_iconSp;
    [Node("choosewd/nameLb")] UILabel m_nameLb;
    [Node("choosewd/desLb")] UILabel desLb;
    [Node("choosewd/tips")] Node m_tipsnode;

    activity_protoItem m_data = null!;

    int Id => m_data.Number;

    public override object GetData() => m_data;

    public override object GetDataId() => Id;

    public override void SetData(object data)
    {
        m_data = (activity_protoItem)data;
        // The tutorial finds the cell by this name.
        Node.Name = $"activity_{m_data.id}";
        (m_iconSp.SpriteName, m_nameLb.Text) = (m_data.icon, Text(m_data.name_key));
        desLb.Text = ActivityManager.IsLocked(m_data) ? Text("ACTIVELEVEL_STR", m_data.limittime) : Text(m_data.des_key);
        UpdateTips();
    }

    public void UpdateTips() => m_tipsnode.Active = ActivityManager.Instance.GetOneActivityTipsShow(Id);

    protected override void onCreated()
    {
        m_chooseBtn.Add<QorDragScrollView>();
        m_chooseBtn.OnClick(() => ActivityManager.Instance.OpenActivity(m_data));
    }
}
