using static Shared.ItemAttrKey;

namespace Client;

/// <summary>A remedy with the health that it restores and the wounds that it cures.</summary>
[Template("Treat/TreatCell")]
public sealed partial class TreatCell : NewQorBaseCell<ItemVo>
{
    [Node] Node bg;
    [Node("bg/ItemPos")] Node m_itemPos;
    [Node("bg/effectNode")] Node m_effectNode;
    [Node("bg/effectNode/{0..2}")] UISprite[] m_effectSps;
    [Node("bg/HpaddNode/Label")] UILabel m_hpLb;
    [Node("bg/QuickBtn")] Node m_quickBtn;

    Template m_ItemCellGo = null!;
    BaseItemCell m_itemcell = null!;
    BaseData? m_herodata;
    OpenTreatType m_OpenType;
    Action<ItemVo>? m_supplyFunc;
    List<int> effectids = [];

    public void setItemGo(Template itemCell) => m_ItemCellGo = itemCell;
    public void setOpenType(OpenTreatType type) => m_OpenType = type;

    /// <param name="used">Called when the remedy has been used successfully.</param>
    public void addClickFunc(Action<ItemVo> used) => m_supplyFunc = used;

    public void UpdateHero(BaseData hero)
    {
        m_herodata = hero;
        UpdateheroUI();
    }

    /// <summary>Greys out the button if the player cannot use the remedy. At a camp, the number of treatments is limited.</summary>
    public void SetUsable(bool isUsable) => UIUtils.SetEnabledColor(m_quickBtn.Get<UISprite>()!, isUsable);

    public UIWidget? GetGuildArea() => m_quickBtn.Get<UIWidget>();

    public override void init()
    {
        bg.GetOrAdd<QorDragScrollView>();
        m_itemcell = m_ItemCellGo.Create(m_itemPos).Add<BaseItemCell>();
    }

    protected override void registEvent()
    {
        m_quickBtn.OnClick(onClickCell);
        foreach (var (i, icon) in m_effectSps.Index()) icon.Node.OnClick(() => ShowWoundTip(icon.Node, effectids[i]));
        Subscribe(Event.ITEM_UPDATE, updatenum);
        Subscribe(Event.TREAT_QUICKSUC, (id, slot) =>
        {
            if (m_data is { } remedy && remedy.getValueInt32(ITEM_ATTR_SLOT) == slot && m_herodata?.getValueInt64(ATTR_ID) == id) m_supplyFunc?.Invoke(remedy);
        });
    }

    protected override void initCell()
    {
        if (m_data is null) return;
        m_itemcell.SetData(m_data);
        effectids = TreatManager.WoundsCuredBy(m_data);
        m_effectNode.Active = effectids.Count > 0;
        for (var i = 0; i < m_effectSps.Length; i++)
        {
            m_effectSps[i].Node.Active = i < effectids.Count;
            if (i < effectids.Count) m_effectSps[i].SpriteName = TreatManager.Instance.getUnusualSkill(effectids[i], 1)?.m_skill_icon ?? "";
        }
        UpdateheroUI();
    }

    static void ShowWoundTip(Node icon, int wound)
    {
        if (TreatManager.Instance.getUnusualSkill(wound, 1) is { } skill) TipsManager.Instance.DirectOpenUnusualItemTips(skill, icon.Position, 0, 0);
    }

    void UpdateheroUI()
    {
        if (m_herodata is not null && m_data is not null)
            m_hpLb.Text = Text("TREAT_CANADD_STR", HeroListManager.Instance.getSupplyEffect(m_herodata, m_data.getValueInt32(ITEM_ATTR_PROTO)));
    }

    void updatenum(long id)
    {
        if (m_data?.getValueInt64(ITEM_ATTR_ID) != id || ItemManager.Instance.getItemData(id) is not { } now) return;
        m_data = now;
        m_itemcell.SetData(now);
    }

    /// <summary>
    /// Uses the remedy on the selected hero. Defeated heroes at a camp cannot be treated, so the player is asked whether to revive them first.
    /// </summary>
    void onClickCell()
    {
        if (m_herodata is not { } hero || m_data is not { } remedy) return;
        var isCamp = m_OpenType == OpenTreatType.SUPPLY;
        if (isCamp && hero.getCurHp() == 0) ExploreManager.Instance.ShowQuickReliveTip(hero.getValueInt64(ATTR_ID));
        else HeroListManager.Instance.ClickHeroStateCell(hero, () => Use(hero, remedy), SeriousInjuryState: isCamp, ExploreState: !isCamp, CureState: false, SallyState: false, RoomState: false);
    }

    void Use(BaseData hero, ItemVo remedy)
    {
        var treatment = TreatManager.Instance;
        if (hero.getCurHp() < hero.getValueInt64(ATTR_HPMAX) || treatment.testUnusualIsSame(hero, remedy))
            treatment.send_cure_replenish_c2s(hero.getValueInt64(ATTR_ID), m_OpenType == OpenTreatType.SUPPLY, remedy.getValueInt32(ITEM_ATTR_SLOT));
        else NotifyError("TREAT_NOTEFFECT_STR");
    }
}
