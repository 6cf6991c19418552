namespace Client;

public enum DonateLogType { Receive = 0, Donate = 1 }

/// <summary>A donation that the player has made to another guild member, or received from one.</summary>
public sealed class DonateLogVo(g_donate_log log, DonateLogType type)
{
    public g_donate_log p_log { get; } = log;
    public DonateLogType p_logType { get; } = type;
}

public sealed partial class DonateLogWnd : BaseWnd
{
    static readonly string[] emptyListTextKeys = ["DONATEHISTORYSEND_NONE", "DONATEHISTORYRECEIVE_NONE"];

    [Asset(PathManager.BASE_ITEM_CELL_PATH)] Template itemCell;
    [Node("bg/shownode/closeBtn")] Node closeBtn;
    [Node] Node Content;
    [Node("Content/Node")] QorGridList m_grid;
    [Node] Node NoneNode;
    [Node("NoneNode/Label")] UILabel emptyLb;
    [Node] Node TopNode;

    readonly List<DonateLogVo>[] logs = [[], []];
    WoxIconTab m_tab = null!;
    int m_currentTab;

    protected override void init()
    {
        m_closeBtn = closeBtn;
        initTabbar();
    }

    protected override void registEvent()
    {
        m_grid.OnCreateCell += node => node.GetOrAdd<DonateLogCell>().setItemGo(itemCell);
        m_grid.init();
        Subscribe(Event.DONATELOG, (sent, received) =>
        {
            (logs[0], logs[1]) = ([.. received.Select(static log => new DonateLogVo(log, DonateLogType.Receive))], [.. sent.Select(static log => new DonateLogVo(log, DonateLogType.Donate))]);
            setChooseTab(m_currentTab);
        });
    }

    protected override void initWnd()
    {
        setChooseTab(m_currentTab);
        DonateManager.Instance.send_guild_donate_query_logs_c2s();
    }

    void initTabbar() => m_tab = TabRow.Create(TopNode, index =>
    {
        if (index != m_currentTab) setChooseTab(index);
    }, ("bead_ember", "well"), "DONATE_LOG0", "DONATE_LOG1");

    void setChooseTab(int index)
    {
        m_currentTab = index;
        m_tab.OnSetSelected(index, false);
        var shown = logs[index];
        Content.Active = shown.Count > 0;
        NoneNode.Active = shown.Count == 0;
        emptyLb.Text = Text(emptyListTextKeys[index]);
        if (shown.Count > 0) m_grid.SetData([.. shown], 0, false, false);
    }
}

/// <summary>A donation in the log. The player can thank the donor with a like.</summary>
[Template("Guild/DonateLogCell")]
public sealed partial class DonateLogCell : NewQorBaseCell<DonateLogVo>
{
    [Node("bg/IconNode")] Node IconNode;
    [Node("bg/IconNode/Icon")] UISprite Icon;
    [Node("bg/IconNode/IconBg")] UISprite IconBg;
    [Node("bg/ItemNode")] Node ItemNode;
    [Node("bg/nameLb")] UILabel nameLb;
    [Node("bg/TimeLb")] UILabel TimeLb;
    [Node("bg/LikeBtn")] Node LikeBtn;
    [Node("bg/LikeBtn/Sprite")] UISprite likeSp;

    Template itemCell = null!;

    [NotForScripts]
    public void setItemGo(Template template) => itemCell = template;

    protected override void registEvent()
    {
        LikeBtn.OnClick(() => LikeManager.Instance.send_like_do_c2s(m_data.p_log.role.roleid));
        IconNode.OnClick(() =>
        {
            if (m_data.p_log.role.roleid != DonateCell.OwnId) RoleManager.Instance.send_inspect_role_base_generic_c2s(m_data.p_log.role.roleid);
        });
        Subscribe(Event.LIKESUC, role =>
        {
            if (m_data?.p_log.role.roleid == role) ShowLike(true);
        });
    }

    protected override void initCell()
    {
        var log = m_data.p_log;
        GuildItemDisplay.Show(ItemNode, itemCell, log.item_protoid, 1, showsCount: false);
        RoleUtil.SetPortrait(Icon, IconBg, log.role);
        (nameLb.Text, TimeLb.Text) = (log.role.rolename, ServerDataTimeManager.Instance.getofflineTimeByTimeStamp(log.timestamp));
        LikeBtn.Active = m_data.p_logType == DonateLogType.Receive;
        ShowLike(LikeManager.Instance.isTestLike(log.role.roleid));
    }

    void ShowLike(bool isLiked) => likeSp.SpriteName = isLiked ? "icon_yidianzan" : "icon_dianzan";
}
