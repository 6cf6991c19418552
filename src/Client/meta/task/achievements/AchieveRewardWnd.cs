namespace Client;

/// <summary>The chests that achievement points unlock.</summary>
public sealed partial class AchieveRewardWnd : BaseWnd
{
    [Asset(PathManager.BASE_ITEM_CELL_PATH)] Template itemCell;
    [Node("Content/Node")] QorGridList m_grid;
    [Node("TopRight/AchievePointNode")] Node m_activePoint;

    object[] m_allrewards = [];

    static TaskManager Tasks => TaskManager.Instance;

    public override void SetFrame(Template template) => AddFrame(template, "ACHIEVE_REWARD_STR");

    protected override void OnArguments() => m_allrewards = [.. achieve_box_proto.Instance._table.Select(static row => (object)row.Number)];

    protected override void init() => m_activePoint.Add<TopTitleCell>().setResType(ResourceTypeDefine.ACHIEVEPOINT, false, false, false);

    protected override void onInitLoadCompleted()
    {
        m_grid.OnCreateCell += node => node.GetOrAdd<AchieveRewardCell>().SetCellGo(itemCell);
        m_grid.init();
    }

    protected override void registEvent() => Subscribe(Event.ACHIEVE_ADD, () => OfferAll(static () => Tasks.ChestClaims));

    /// <summary>Scrolls to the first chest that is still closed.</summary>
    protected override void initWnd()
    {
        m_grid.SetData(m_allrewards);
        OfferAll(static () => Tasks.ChestClaims);
        m_grid.DirectToIndex(Array.FindIndex(m_allrewards, static chest => !Tasks.AchieveRewardState((int)chest)) + 1);
    }
}
