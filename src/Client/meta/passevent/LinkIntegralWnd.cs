/*
 * Lists the stamp offers for the running edition under a countdown of the event. LinkIntegralWnd
 * filters the offer table once in initWnd and gives each remaining row to a LinkIntegralCell,
 * which shows the price and the level, and starts the purchase through LinkagePriceBtn. Level and
 * score events refresh only the level text of the cells.
 */
using static Client.Event;

namespace Client;

/// <summary>Sells stamps, which raise the player's level in the pass event.</summary>
public sealed partial class LinkIntegralWnd : BaseWnd
{
    [Node("TimeLb")] UILabel m_timeLb;
    [Node("emptyLb")] UILabel m_emptyLb;
    [Node("Content/Node")] QorGridList m_grid;

    readonly IntervalTimer oncetime = new();
    Template m_frame = null!;
    bool updateTime;

    /// <summary>
    /// Only stores the frame. It must be called before init, which passes it to AddFrame.
    /// </summary>
    public override void SetFrame(Template frame) => m_frame = frame;

    protected override void init()
    {
        AddFrame(m_frame, "LINK_INTEGRAL_STR");
        m_grid.InitWith<LinkIntegralCell>();
    }

    /// <summary>Shows the offers of this edition of the game. Their IDs start with the edition's number.</summary>
    protected override void initWnd()
    {
        var edition = ((int)ChargeManager.Edition).ToString(CultureInfo.InvariantCulture);
        // The IDs are compared as text: for edition 3, the IDs 301 and 302 are kept and 401 is
        // dropped.
        object[] offers = [.. linkage_score_mall_proto.Instance._table.Where(row => row.id.StartsWith(edition, StringComparison.Ordinal))];
        m_emptyLb.Node.Active = offers.Length == 0;
        m_grid.SetData(offers);
        UpdateTime();
        updateTime = true;
    }

    protected override void OnUpdate()
    {
        // The flag comes first, so the timer does not tick until initWnd has run.
        if (updateTime && oncetime.Tick(World.Clock.Delta)) UpdateTime();
    }

    void UpdateTime() => m_timeLb.Text = Text("LINKAGE_ACTIVE_STR", LinkageManager.Instance.getLeftTimeStr());
}

/// <summary>An offer of stamps, with the level that the player would reach with them.</summary>
[Template("Linkage/LinkIntegralWnd", "CellGo")]
public sealed partial class LinkIntegralCell : NewQorBaseCell<linkage_score_mall_protoItem>
{
    [Node("bg")] Node m_bgForm;
    [Node("bg/Title/TitleLb")] UILabel m_titleLb;
    [Node("bg/TopLb")] UILabel m_topLb;
    [Node("bg/BtnNode")] Node m_buyBtn;
    [Node("bg/ItemCon/itemsp")] UISprite m_iconSp;
    [Node("bg/ItemCon/itembgsp")] UISprite m_iconBgSp;

    static LinkageManager Pass => LinkageManager.Instance;

    protected override void registEvent()
    {
        m_bgForm.GetOrAdd<QorDragScrollView>();
        m_buyBtn.OnClick(ClickBuy);
        Subscribe(ShowLevel, LINKAGE_UPLEVEL, LINKAGE_UPDATESCORE);
    }

    protected override void initCell()
    {
        ItemUtil.setItemBgSp(m_iconBgSp, ResourceTypeDefine.LINKAGE_SCORE);
        m_iconSp.SpriteName = ItemUtil.getIconPath(ResourceTypeDefine.LINKAGE_SCORE);
        m_titleLb.Text = Text("LINKAGE_SCORE_STR", NumberTexts.Of(m_data.score));
        m_buyBtn.GetOrAdd<LinkagePriceBtn>().Show(m_data.chargeid);
        ShowLevel();
    }

    /// <summary>
    /// Also runs on level and score events, so the text follows the player's progress while the
    /// window is open.
    /// </summary>
    void ShowLevel() => m_topLb.Text = Text("LINKAGE_SCORELEVEL_STR", Pass.CircuitScoreToLevel(m_data.score));

    void ClickBuy()
    {
        // The level is read at the click, so reaching the last level while the window is open
        // already stops the purchase.
        if (Pass.getData().p_level < LinkageManager.MaxLevel)
            LinkagePriceBtn.Buy(m_data.chargeid, ItemUtil.getItemName(ResourceTypeDefine.LINKAGE_SCORE), m_data.score);
        else Notify("LINKAGE_MAXLEVEL_STR");
    }
}
