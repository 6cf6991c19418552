using System.Globalization;

namespace Client;

/// <summary>The chests that glory opens, one after the other.</summary>
public sealed partial class AchieveRewardWnd : BaseWnd
{
    [Node("Content/Node")] QorGridList m_grid;
    [Node("TopRight/AchievePointNode")] Node m_activePoint;

    object[] m_allrewards = [];

    public void setBgCell(Template template) => AddFrame(template, "ACHIEVE_REWARD_STR");

    public override void setData(object?[]? list)
    {
        if (m_nsyncnameList.Count == 0) m_nsyncnameList.Add(PathManager.Instance.getUITemplatePath(PathManager.BASE_ITEM_CELL_PATH));
        base.setData(list);
    }

    protected override void InitData(object?[] list) => m_allrewards = [.. achieve_box_proto.Instance._table.Select(static row => (object)int.Parse(row.id, CultureInfo.InvariantCulture))];

    protected override void init()
    {
        m_activePoint.Add<TopTitleCell>().setResType(ResourceTypeDefine.ACHIEVEPOINT, false, false, false);
        base.init();
    }

    protected override void onInitLoadCompleted()
    {
        m_grid.OnCreateCell += node => node.GetOrAdd<AchieveRewardCell>().SetCellGo((Template)m_nsyncObjList[0]!);
        m_grid.init();
        base.onInitLoadCompleted();
    }

    /// <summary>Begins with the first chest that is still closed.</summary>
    protected override void initWnd()
    {
        m_grid.SetData(m_allrewards);
        m_grid.DirectToIndex(Array.FindIndex(m_allrewards, static chest => !TaskManager.Instance.AchieveRewardState((int)chest)) + 1);
    }
}
