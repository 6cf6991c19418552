namespace Client;

// The list of places where the player can get more of the item.
public sealed partial class ItemTips
{
    const int SourcesWidth = 408, HeightWithoutSources = 295, StartY = -32, AddY = -54, SourceX = 204, SourcesMargin = 20;

    // Types of places where the player can get an item. If the player taps a place that is still locked, a message appears. These three types have
    // their own messages. All other types share one message.
    const int FunctionSource = 17, MirrorSource = 12, KitchenSource = 113;

    [Node("bg/gotoBtn")] Node m_gotoBtn;
    [Node("bg/gotoBtn/Label")] UILabel m_gotoBtnLb;
    [Node("bg/Content")] Node m_content;
    [Node("bg/Content/Cell")] Node m_gotoCell;
    [Node("bg/Content/Node")] QorGridList m_grid;

    readonly List<Node> m_cellpool = [];

    List<int> Sources => ItemSources.Of(m_data);

    /// <summary>Returns the row of the list with this number (counted from 1), so that the tutorial can point at it.</summary>
    public UIWidget? GetGuideArea(int needindex) => m_cellpool.Where(cell => cell.Active).ElementAtOrDefault(needindex - 1)?.Get<UIWidget>();

    void SetUpSources()
    {
        m_gotoBtnLb.Text = Text("ITEM_GOTO_STR");
        m_gotoBtn.OnClick(UpdetaGrid);
        m_grid.init();
        m_content.Active = m_gotoCell.Active = false;
    }

    /// <summary>Shows the places where the player can get the item, instead of the item's description.</summary>
    void UpdetaGrid()
    {
        m_content.Active = true;
        m_desBg.Node.Active = m_gotoBtn.Active = false;
        m_grid.UpdateComponentSize(SourcesWidth, m_bgSp.Height - HeightWithoutSources);
        foreach (var old in m_cellpool) old.Active = false;
        foreach (var (i, source) in Sources.Index()) ShowSource(i, source);
        m_grid.setContainerSize(SourcesWidth, -AddY * Sources.Count + SourcesMargin);
    }

    void ShowSource(int index, int source)
    {
        if (index == m_cellpool.Count) m_cellpool.Add(m_gotoCell.Clone(m_grid.Node));
        var cell = m_cellpool[index];
        var label = cell.Child("Label").Get<UILabel>()!;
        label.Text = TaskManager.Instance.DestinationName(source);
        label.Color = TaskManager.Instance.IsCanJump(source) ? ColorDefine.UnFinishConditionFlashColor : ColorDefine.UnFinishConditionColor;
        cell.LocalPosition = new Vector3(SourceX, StartY + index * AddY, 0);
        cell.Active = true;
        cell.OnClick(() => OnclickGain(source, quest_goto_proto.Instance.FindById(source)?.type ?? 0));
    }

    static void OnclickGain(int source, int type)
    {
        if (!TaskManager.Instance.IsCanJump(source))
        {
            ShowLockReason(type);
            return;
        }
        TaskManager.Instance.openOtherWnd(source, []);
        TipsManager.Instance.DirectCloseItemTip();
        PopWindowManager.Instance.hide(WndNameDefine.BOX_REWARD_SUCCESS_WND, false);
    }

    static void ShowLockReason(int type)
    {
        switch (type)
        {
            case FunctionSource:
                FlyWordManager.Instance.showNotOpen();
                break;
            case MirrorSource:
                FunctionOpenManager.Instance.checkandFlyTip(FunctionOpenDefine.FUNC_MIRROR, false);
                break;
            case KitchenSource:
                NotifyError("FOODSHOW_ISNOTOPEN_STR");
                break;
            default:
                Notify("EXPLORENOTOPEN_STR");
                break;
        }
    }
}
