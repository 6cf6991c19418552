/*
 * Lists the contents of a reward box, as one row of cells for up to five items or as a scrolling
 * grid for more. InitData stores the type of box and the remaining arguments, whose layout depends
 * on that type, and initWnd draws the cells and the bottom from these two fields. The frame must
 * be attached before init and initFixLb run, and initGrid must have run before a long list is
 * shown. A tap on the claim button sends a request to the manager that belongs to the type.
 */
using static Client.RewardGetDefine;

namespace Client;

/// <summary>The contents of a reward box, shown before the player claims them.</summary>
[Template("MessageBox/CommonRewardBoxWnd")]
public sealed partial class CommonBoxRewardWnd : BaseWnd
{
    /// <summary>
    /// Also the limit for the single row: a sixth item switches to the grid. The table of row
    /// positions needs an entry for each count up to this one.
    /// </summary>
    const int Columns = 5;

    /// <summary>For one to five rewards, the X position of the first cell and the distance between cells.</summary>
    static readonly (int First, int Step)[] rows = [(0, 100), (-70, 140), (-130, 130), (-200, 133), (-240, 120)];

    [Asset(PathManager.BASE_ITEM_CELL_PATH)] Template itemCell;
    [Node("bode/conditionform")] Node m_conditionform;
    [Node("bode/itemform")] Node m_rewardform;
    [Node("bode/contentview")] Node m_gridform;
    [Node("bode/contentview/content")] Node m_gridwd;
    [Node("bode/bottom")] Node m_bottom;
    [Node("bode/bottom/getBtn")] UISprite m_getrewardBtn;

    Node m_commmonbgform = null!;
    QorGridList m_grid = null!;
    /// <summary>The type of box. -1 until the window receives its arguments. Until then, the window shows nothing.</summary>
    BoxRewardGetType m_type = (BoxRewardGetType)(-1);
    object?[] m_typeparam = [];

    /// <summary>
    /// Needs a type whose first argument is an int. FROM_DECOMPOSE_BOX passes an array there, so
    /// the cast would throw.
    /// </summary>
    int Id => (int)m_typeparam[0]!;

    public override void SetFrame(Template frame)
    {
        // init and initFixLb look up the close button and the title in this instance.
        m_commmonbgform = frame.Create(Node);
        m_commmonbgform.SiblingIndex = 0;
    }

    protected override void InitData(object?[] list)
    {
        // [type, 7, 3] leaves [7, 3] as the parameters. An empty list or a null type keeps the
        // previous values.
        if (list is [{ } type, ..]) (m_type, m_typeparam) = ((BoxRewardGetType)(int)type, list[1..]);
    }

    protected override void init() => m_closeBtn = m_commmonbgform.Child("shownode/closeBtn");

    protected override void initFixLb() =>
        m_commmonbgform.Child("shownode/titleLb").Get<UILabel>()!.Text = Text("Common_Reward_Str");

    protected override void registEvent() => m_getrewardBtn.Node.OnClick(onGetReward);

    protected override void onInitLoadCompleted() => initGrid();

    void initGrid()
    {
        m_grid = m_gridwd.Add<QorGridList>();
        m_grid.cellW = 140;
        m_grid.cellH = 114;
        m_grid.colNum = Columns;
        m_grid.rowNum = 1;
        m_grid.m_startX = 70;
        m_grid.m_startY = -62;
        m_grid.m_riskdis = -10;
        m_grid.changePageDis = 150;
        (m_grid.direction, m_grid.totaladd) = (QorGridList.ScrollDirection.VERTICAL, false);
        m_grid.cellTemplate = PathManager.Instance.getUITemplatePath(PathManager.BASE_ITEM_CELL_PATH);
        m_grid.setDampenMove(15, 70, 50);
        // Makes the items smaller, so that the stars on their edges do not touch the row above.
        m_grid.InitWith<BaseItemCell>(static cell => cell.Node.LocalScale = new Vector3(0.88f));
    }

    protected override void initWnd()
    {
        initRewardCells();
        initBottom();
    }

    void initRewardCells()
    {
        var items = getShowItemdata();
        // Clears the row even if the grid takes over, so that no old cells stay beside it. ToArray
        // copies the children first, because Destroy may change the collection during the loop.
        foreach (var old in m_rewardform.Children.ToArray()) old.Destroy();
        m_gridform.Active = items.Count > Columns;
        // The row table is indexed by the count minus one: three items take (-130, 130), which
        // puts the cells at -130, 0 and 130. An empty list must skip this, as index -1 would
        // throw.
        if (m_gridform.Active) m_grid.SetData([.. items]);
        else if (items.Count > 0) ItemRow.Show(items, itemCell, m_rewardform, rows[items.Count - 1]);
    }

    /// <summary>
    /// An ID without a table row gives an empty list, because ItemRow.Items accepts null.
    /// FROM_WEAK_BOX names one item by ID and amount, and its further rewards follow in an array.
    /// </summary>
    List<ItemVo> getShowItemdata() => m_type switch
    {
        BoxRewardGetType.FROM_EXPLORE_BOX => ItemRow.Items(explore_box_proto.Instance.FindById(Id)?.rewards),
        BoxRewardGetType.FROM_DECOMPOSE_BOX => ItemRow.Items((rw[])m_typeparam[0]!),
        BoxRewardGetType.FROM_WEAK_BOX => [ItemRow.Item(Id, (int)m_typeparam[1]!), .. ItemRow.Items((rw[])m_typeparam[2]!)],
        BoxRewardGetType.FROM_ADVENTURE => ItemRow.Items(instance_explore_level_proto.Instance.FindById(Id)?.first_rewards),
        BoxRewardGetType.FROM_MIRROR_BOX => ItemRow.Items(mirror_box_proto.Instance.FindById(Id)?.rewards),
        _ => [],
    };

    void initBottom()
    {
        m_conditionform.Active = false;
        m_bottom.Active = m_type is BoxRewardGetType.FROM_EXPLORE_BOX or BoxRewardGetType.FROM_ADVENTURE;
        if (m_type != BoxRewardGetType.FROM_ADVENTURE) return;
        // Reached only for FROM_ADVENTURE, where Id is a level's ID.
        UIUtils.SetEnabledColor(m_getrewardBtn, AdventureManager.Instance.GetLevelPassRewardIsCanGetAndNotGet(Id));
    }

    /// <summary>Requests the rewards. The window stays open until the servers confirm.</summary>
    void onGetReward()
    {
        switch (m_type)
        {
            case BoxRewardGetType.FROM_EXPLORE_BOX:
                ExploreManager.Instance.send_explore_quest_recv_box_c2s(Id);
                break;
            case BoxRewardGetType.FROM_ADVENTURE:
                AdventureManager.Instance.send_adventure_recv_box_c2s(Id);
                break;
            default:
                // Nothing is requested for these types, so the window closes at once.
                PopWindowManager.Instance.hide(MyWndname, true, m_typeparam);
                break;
        }
    }
}
