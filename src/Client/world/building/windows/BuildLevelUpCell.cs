using static Shared.ItemAttrKey;

namespace Client;

public enum BuildLevelType { Money = 0, Guild = 1, Item = 2 }

/// <summary>A way to shorten the time for work on a building: Gold, the guild's help, or an item.</summary>
public sealed class BuildLevelUpVo(BuildLevelType type)
{
    public BuildLevelType m_type => type;
    /// <summary>
    /// Called when the player chooses this way to save time. The argument is the item to use, or null if the player pays Gold or asks the guild for
    /// help instead.
    /// </summary>
    public required Action<ItemVo?> m_leftaction;
    public Action<ItemVo?>? m_rightaction;
    public Func<int>? m_getCostFunc;
    public Func<(bool HasAsked, int Times, int Most)>? m_getGuildInfo;
    public ItemVo? m_itemdata;
    /// <summary>The time that one item saves, in seconds.</summary>
    public int m_itemaddvalue;
}

[Template("MainUI/BuildLevelUpWnd", "ContentNode/BuildUpCellGo")]
public sealed partial class BuildLevelUpCell : NewQorBaseCell<BuildLevelUpVo>
{
    [Node("bg/iconBg")] UISprite m_iconBg;
    [Node("bg/iconBg/iconSp")] UISprite m_iconSp;
    [Node("bg/ItemNode")] Node m_itemNode;
    [Node("bg/nameLb")] UILabel m_nameLb;
    [Node("bg/contentLb")] UILabel m_contentLb;
    [Node("bg/UseBtn")] UISprite m_useBtn;
    [Node("bg/UseBtn/btnLb")] UILabel m_useLb;
    [Node("bg/UseBtn/costnode")] Node m_costnode;
    [Node("bg/UseBtn/costnode/costLb")] PriceLabel m_costLb;
    [Node("bg/BatchBtn")] UIWidget m_batchBtn;

    BaseItemCell? m_itemcell;

    public BuildLevelType Type => m_data.m_type;
    public UIWidget GetBatchUseArea() => m_batchBtn;

    protected override void registEvent()
    {
        m_useBtn.Node.OnClick(() => m_data.m_leftaction(m_data.m_itemdata));
        m_batchBtn.Node.OnClick(() => m_data.m_rightaction?.Invoke(m_data.m_itemdata));
        Redraw(BuildLevelType.Item, Event.ITEM_DELETE, Event.ITEM_UPDATE);
        Redraw(BuildLevelType.Guild, Event.HELP_TAG_CHANGE, Event.HELP_TIMES_CHANGE, Event.BUILD_UPDATE);

        void Redraw(BuildLevelType type, params Event[] events) => Array.ForEach(events, each => Subscribe(each, () =>
        {
            if (Type == type) initCell();
        }));
        EverySecond(() =>
        {
            if (m_data?.m_type == BuildLevelType.Money) ShowCost();
        });
    }

    protected override void initCell()
    {
        m_useBtn.SpriteName = "bead_ember";
        var isItem = Type == BuildLevelType.Item;
        m_batchBtn.Node.Active = isItem;
        m_costnode.Active = Type == BuildLevelType.Money;
        m_iconBg.Node.Active = !isItem;
        m_itemNode.Active = isItem;
        switch (Type)
        {
            case BuildLevelType.Money: ShowGold(); break;
            case BuildLevelType.Guild: ShowGuild(); break;
            case BuildLevelType.Item: ShowItem(); break;
        }
    }

    void ShowGold()
    {
        (m_iconBg.SpriteName, m_iconSp.SpriteName) = ("lm1", "chengjiu_Gbi");
        Write("BUILD_COMPLETEGOLD_STR", Text("BUILDUP_USEGOLD_STR"), "BUILD_COMPLETEGOLD_STR");
        ShowCost();
    }

    void ShowCost() => m_costLb.Show(ResourceTypeDefine.GOLD, m_data.m_getCostFunc!());

    void ShowGuild()
    {
        (m_iconBg.SpriteName, m_iconSp.SpriteName) = ("lm2", "chengjiu_lianmeng");
        Write("BUILDUP_USEGUILDTITLE_STR", Text("BUILDUP_USEGUILDDES_STR"), "BUILDUP_USEGUILDTITLE_STR");
        var (hasAsked, times, max) = m_data.m_getGuildInfo!();
        m_useBtn.SpriteName = hasAsked ? "anniu_1" : "anniu_2";
        if (hasAsked) m_useLb.Text += "\r\n" + Text("COMMON_KUOHAO_STR", times, max);
    }

    void ShowItem()
    {
        Write("BUILDUP_USEITEM_TITLE_STR", Text("BUILDUP_USEITEM_DES_STR", ServerDataTimeManager.Instance.getDateTimeStr(m_data.m_itemaddvalue)), "TREAT_USE_STR");
        var item = m_data.m_itemdata!;
        if (item.getValueInt64(ITEM_ATTR_ID) != 0)
            m_data.m_itemdata = ItemManager.Instance.getItemData(item.getValueInt64(ITEM_ATTR_ID)) ?? ItemRow.Item(item.getValueInt32(ITEM_ATTR_PROTO), 0);
        m_itemcell ??= GameTemplates.Shared.Create("UI/BaseItem/BaseItemCell", m_itemNode).Add<BaseItemCell>();
        m_itemcell.SetData(m_data.m_itemdata!);
    }

    void Write(string name, string content, string button)
    {
        m_nameLb.Text = Text(name);
        m_contentLb.Text = content;
        m_useLb.Text = Text(button);
    }
}
