namespace Client;

public sealed partial class MailInfoWnd : BaseWnd
{
    /// <summary>The height of the mail's text. It is smaller if the mail contains items, because they are shown below the text.</summary>
    const int CONTENTMINHEIGHT = 142, CONTENTMAXHEIGHT = 238;
    const int SlotWidth = 120, SlotHeight = 114, SlotsInARow = 6, MaxRows = 4, Margin = 30;
    /// <summary>In pixels. This area is between the text and the button.</summary>
    const float ItemAreaHeight = 150;
    const float ItemScale = 0.8f;

    [Argument] MailVo m_data;
    [Asset(PathManager.BASE_ITEM_CELL_PATH)] Template itemCell;

    [Node("BaseWndBagMiddle2Node/shownode/titleLb")] UILabel titleLb;
    [Node("BaseWndBagMiddle2Node/shownode/closeBtn")] Node closeBtn;
    [Node("TopNode/Node1/valueLb")] UILabel fromLb;
    [Node("TopNode/Node2/valueLb")] UILabel timeLb;
    [Node("LeftMiddle/contentview/content")] QorGridList content;
    [Node("LeftMiddle/contentview/content/contentLb")] UILabel contentLb;
    [Node] Node ItemPos;
    [Node] UISprite getBtn;
    [Node("getBtn/btnLb")] UILabel btnLb;
    [Node] Node replyBtn;

    public bool getIshaveItem() => m_data.HasItems;

    protected override void init()
    {
        m_closeBtn = closeBtn;
        content.init();
    }

    protected override void registEvent()
    {
        getBtn.Node.OnClick(onCliskGet);
        replyBtn.OnClick(() => MailManager.Instance.Reply(m_data));
    }

    protected override void initWnd()
    {
        var hasThings = getIshaveItem();
        titleLb.Text = m_data.getTitle();
        fromLb.Text = m_data.getFromStr();
        timeLb.Text = ServerDataTimeManager.Instance.getDateTimeStrYMD(m_data.p_send_time);
        contentLb.Text = m_data.getContent();
        content.UpdateComponentSize(contentLb.Width, hasThings ? CONTENTMINHEIGHT : CONTENTMAXHEIGHT);
        content.setContainerSize(contentLb.Width, contentLb.Height + Margin);
        ItemPos.Active = hasThings;
        (getBtn.SpriteName, btnLb.Text) = hasThings ? ("anniu_3", Text("MAIL_LANGUAGE_MAIL_GETBTNLB_STR")) : ("anniu_2", Text("MAIL_LANGUAGE_MAIL_DELETEBTNLB_STR"));
        var isFromPlayer = (MailType)m_data.p_type is MailType.PROPLE or MailType.GUILD && !MainCharManager.Instance.getIsSelf(m_data.p_fromid);
        replyBtn.Active = isFromPlayer;
        getBtn.Node.LocalPosition = getBtn.Node.LocalPosition with { X = isFromPlayer ? -replyBtn.LocalPosition.X : 0 };
        initItems();
    }

    void initItems()
    {
        foreach (var old in ItemPos.Children.Where(static child => child.Get<BaseItemCell>() is not null).ToArray()) old.Destroy();
        var things = m_data.p_systemitems;
        if (things.Count == 0) return;
        // Scales the mail's items down if they do not fit. Chooses the number of rows with which the items are as large as possible.
        var rows = Enumerable.Range(1, MaxRows).MaxBy(count => GridScaleOf(count, things.Count));
        ItemPos.LocalScale = new(GridScaleOf(rows, things.Count));
        foreach (var (row, line) in things.Chunk(ItemsPerRow(rows, things.Count)).Index())
        {
            foreach (var (column, thing) in line.Index())
            {
                var cell = itemCell.Create(ItemPos).Add<BaseItemCell>();
                cell.setSizeAction(ItemScale);
                cell.Node.LocalPosition = new(GameUtils.GetContentPosition(SlotWidth, line.Length, column), SlotHeight * ((rows - 1) / 2f - row), 0);
                cell.SetData(ItemRow.Item(thing.protoid, thing.count));
            }
        }
    }

    static int ItemsPerRow(int rows, int count) => (count + rows - 1) / rows;

    static float GridScaleOf(int rows, int count) => Math.Min(1, Math.Min((float)SlotsInARow / ItemsPerRow(rows, count), ItemAreaHeight / (rows * SlotHeight)));

    void onCliskGet()
    {
        if (getIshaveItem()) MailManager.Instance.send_mail_obtain_addition_c2s(m_data.p_mailId);
        else MailManager.Instance.send_mail_delete_c2s(m_data.p_mailId);
        CloseWnd(false);
    }
}
