using static Client.Event;

namespace Client;

/// <summary>Shows the wishes of guild members. Wishes to which the player has not donated come first.</summary>
public sealed partial class DonateWnd : BaseWnd
{
    [Asset(PathManager.BASE_ITEM_CELL_PATH)] Template itemCell;
    [Node("Content/Node")] QorGridList m_grid;
    [Node("Content/NodeNode")] Node emptyNode;
    [Node("BottomNode/RecordBtn")] Node RecordBtn;
    [Node("BottomNode/PublishBtn")] Node PublishBtn;

    readonly List<g_donate> m_list = [];

    public override void SetFrame(Template frame) => AddFrame(frame, "GUILD_DONATELIST_STR", GuildManager.HostSprite);

    protected override void registEvent()
    {
        m_grid.OnCreateCell += node => node.GetOrAdd<DonateCell>().setItemGo(itemCell);
        m_grid.init();
        PublishBtn.OnClick(() => PopWindowManager.Instance.open(WndNameDefine.GUILD_DONATEAPPLY_WND, [m_list.Find(static wish => wish.publish_role.roleid == DonateCell.OwnId)]));
        RecordBtn.OnClick(static () => PopWindowManager.Instance.open(WndNameDefine.GUILD_DONATELOG_WND));
        Subscribe(DONATELIST, list =>
        {
            m_list.Clear();
            m_list.AddRange(list);
            UpdateList();
        });
        Subscribe(ADDDONATE, wish =>
        {
            m_list.Add(wish);
            UpdateList();
        });
        Subscribe(UPDATEDONATE, wish =>
        {
            m_list.RemoveAll(old => old.publish_role.roleid == wish.publish_role.roleid);
            m_list.Add(wish);
            UpdateList();
        });
    }

    protected override void initWnd() => DonateManager.Instance.send_guild_donate_query_list_c2s();

    void UpdateList()
    {
        (emptyNode.Active, m_grid.Node.Active) = (m_list.Count == 0, m_list.Count > 0);
        if (m_list.Count > 0) m_grid.SetData([.. m_list.OrderBy(static wish => wish.is_donated != 0).ThenBy(IsFull)], 0, false, false);
    }

    static bool IsFull(g_donate wish) => guild_donate_proto.Instance.FindById(wish.protoid) is { } row && wish.cur_value >= row.demandnum;
}

[Template("Guild/DonateCell")]
public sealed partial class DonateCell : NewQorBaseCell<g_donate>
{
    const int Pair = 2;

    static readonly Color missingColor = new(252, 82, 82);

    [Node("bg/IconNode/Icon")] UISprite Icon;
    [Node("bg/IconNode/IconBg")] UISprite IconBg;
    [Node("bg/nameLb")] UILabel nameLb;
    [Node("bg/DemandNode")] Node DemandNode;
    [Node("bg/RewardNode/cell{0..2}")] Node[] rewardNodes;
    [Node("bg/CompleteNode/Comlete")] UIProgressBar Comlete;
    [Node("bg/CompleteNode/Comlete/Label")] UILabel progressLb;
    [Node("bg/CompleteNode/OwerLb")] UILabel OwerLb;
    [Node("bg/TaskType/NormalLb")] UILabel NormalLb;
    [Node("bg/TaskType/BtnNode")] UISprite BtnNode;
    [Node("bg/TaskType/CompleteNode")] Node doneNode;

    Template itemCell = null!;

    public static long OwnId => MainCharManager.Instance.getAttrValueInt64(AttrKeyDefine.ATTR_ID);

    guild_donate_protoItem? Row => guild_donate_proto.Instance.FindById(m_data.protoid);
    ItemVo? OwnedItem => Row is { } row ? ItemManager.Instance.getItemDataByProto(row.demandid).FirstOrDefault() : null;

    [NotForScripts]
    public void setItemGo(Template template) => itemCell = template;

    public override object? GetDataId() => m_data?.publish_role.roleid;

    protected override void registEvent()
    {
        BtnNode.Node.OnClick(ClickDonate);
        Subscribe(Event.UPDATEDONATE, wish =>
        {
            if (m_data?.publish_role.roleid != wish.publish_role.roleid) return;
            m_data = wish;
            UpdateComplete();
        });
        RefreshOnChange(UpdateComplete);
    }

    protected override void initCell()
    {
        if (Row is not { } row) return;
        RoleUtil.SetPortrait(Icon, IconBg, m_data.publish_role);
        nameLb.Text = m_data.publish_role.rolename;
        GuildItemDisplay.Show(DemandNode, itemCell, row.demandid, 1, showsCount: false);
        ShowRewards([.. row.rewards.Select(static reward => (reward.list[0], reward.list[1]))]);
        UpdateComplete();
    }

    void ShowRewards((int Proto, int Count)[] rewards)
    {
        var isPair = rewards.Length == Pair;
        for (var i = 0; i < rewardNodes.Length; i++)
        {
            rewardNodes[i].Active = isPair == i > 0;
            if (rewardNodes[i].Active && rewards.ElementAtOrDefault(isPair ? i - 1 : 0) is { Proto: > 0 } reward)
                GuildItemDisplay.Show(rewardNodes[i], itemCell, reward.Proto, reward.Count);
        }
    }

    void UpdateComplete()
    {
        if (Row is not { } row) return;
        var owned = OwnedItem?.getValueInt32(ItemAttrKey.ITEM_ATTR_COUNT) ?? 0;
        OwerLb.Text = Text("GUILD_TASK_OWNER_STR", owned);
        (Comlete.Value, progressLb.Text) = ((float)m_data.cur_value / Math.Max(1, row.demandnum), Text("COMMON_FENHAO_STR", m_data.cur_value, row.demandnum));
        var isFull = m_data.cur_value >= row.demandnum;
        var (text, colour) = isFull ? ("", Color.White)
            : m_data.publish_role.roleid == OwnId ? ("GUILD_MYSELFDONATE_STR", ColorDefine.NORMAL_WHITE)
            : m_data.is_donated != 0 ? ("GUILD_TASK_HADDONATE_STR", ColorDefine.NORMAL_WHITE)
            : owned < 1 ? ("GUILD_TASK_SOTR_STR", missingColor)
            : ("", Color.White);
        doneNode.Active = isFull;
        NormalLb.Node.Active = text.Length > 0;
        BtnNode.Node.Active = !isFull && text.Length == 0;
        (NormalLb.Text, NormalLb.Color) = (Text(text), colour);
    }

    void ClickDonate()
    {
        if (m_data is null) return;
        if (m_data.is_donated != 0) Notify("GUILD_TASK_HADDONATE_STR");
        else if (OwnedItem is not { } item) Notify("GUILD_NOTHEROCHIP_STR");
        else DonateManager.Instance.send_guild_donate_donate_c2s(m_data.publish_role.roleid, item.getValueInt32(ItemAttrKey.ITEM_ATTR_SLOT));
    }
}

static class GuildItemDisplay
{
    public static void Show(Node parent, Template template, int proto, int count, bool showsCount = true)
    {
        var cell = parent.Children.Select(static child => child.Get<BaseItemCell>()).FirstOrDefault(static cell => cell is not null) ?? template.Create(parent).Add<BaseItemCell>();
        cell.is_needShowCount = showsCount;
        cell.SetData(ItemManager.DisplayItemOf(new rw(proto, count, 0)));
    }
}
