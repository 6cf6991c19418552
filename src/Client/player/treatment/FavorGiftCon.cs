using static Shared.ItemAttrKey;

namespace Client;

/// <summary>The gifts in the bag that a hero likes, starting with the most valuable.</summary>
[Template("Favor/FavorGiftCon")]
public sealed partial class FavorGiftCon : BaseComponent
{
    const float FlightTime = 0.5f;

    static readonly Vector3 m_TargetPosition = new(-293, 81, 0), fallbackStart = new(200, 200, 0);

    [Node("NoneNode")] Node m_noneNode;
    [Node("NoneNode/Label")] UILabel m_noneLb;
    [Node("Content")] Node m_content;
    [Node("Content/Node")] Node m_gridNode;
    [Node("Content/Cell")] Node m_cell;
    [Node("BottomNode/Label")] UILabel m_timesLb;
    [Node("BottomNode/BtnNode")] Node m_btn;
    [Node("BottomNode/BtnNode/Label")] UILabel m_btnLb;
    [Node("Panel/UiEffect")] Node m_effect;

    QorGridList? m_grid;
    BaseData m_data = null!;
    HeroInfoPanel m_heropanel = null!;
    ItemVo? m_chooseitem;
    Action<int>? m_heroeffectAction;
    /// <summary>
    /// How much trust the latest gift brings. Stored until the gift reaches the hero, because the player may select another gift before that.
    /// </summary>
    int sentTrust;

    hero_intimacy? Favor => FavorManager.Instance.getDataById(HeroId);

    long HeroId => m_data.getValueInt64(ATTR_ID);

    /// <summary>The maximum depends on the hero's trust level.</summary>
    int MaxGiftsPerDay => intimacy_level_proto.Instance.FindById(Favor?.level ?? 0)?.maxgift ?? 0;

    /// <param name="arrived">Called when a gift reaches the hero, with the trust that the gift brings.</param>
    public void setAction(Action<int> arrived) => m_heroeffectAction = arrived;

    public void setData(BaseData hero, HeroInfoPanel panel, Template itemCell)
    {
        (m_data, m_heropanel) = (hero, panel);
        if (m_grid is null) MakeGrid(itemCell);
        UpdateGrid();
        GiftTimes();
    }

    /// <summary>
    /// Returns the gift's ID, the trust that it brings, and the trust level that it requires. Null if the hero does not like the gift.
    /// </summary>
    internal static List<int>? GiftRowOf(BaseData hero, ItemVo gift) =>
        HeroUtil.Row(hero)?.favorgift.Find(liked => liked.list[0] == gift.getValueInt32(ITEM_ATTR_PROTO))?.list;

    protected override void onCreated()
    {
        (m_btnLb.Text, m_noneLb.Text) = (Text("FAVOR_PRESENT_STR"), Text("FAVOR_NOTGIFT_STR"));
        m_effect.Active = m_cell.Active = false;
        m_btn.OnClick(OnclickBtn);
        Subscribe(Event.FAVOR_GIFT_SUC, GiveGiftSuc);
        Subscribe(GiftTimes, Event.FAVOR_GIFT_TIME, Event.FAVOR_UPDATLEVEL);
        Subscribe(Event.ITEM_ADD, UpdateGrid);
        Subscribe(Event.ITEM_DELETE, () =>
        {
            ChooseItemFunc(null);
            UpdateGrid();
        });
    }

    void MakeGrid(Template itemCell)
    {
        m_grid = m_gridNode.Add<QorGridList>();
        m_grid.cellW = 126;
        m_grid.cellH = 162;
        m_grid.colNum = 4;
        m_grid.rowNum = 1;
        m_grid.m_startX = 71;
        m_grid.m_startY = -85;
        m_grid.m_riskdis = -15;
        m_grid.totaladd = false;
        (m_grid.direction, m_grid.cellTemplateObj) = (QorGridList.ScrollDirection.VERTICAL, m_cell);
        m_grid.InitWith<FavorGiftCell>(cell => cell.SetUp(itemCell, ChooseItemFunc));
    }

    /// <summary>
    /// Updates the list. Gifts that the hero already accepts come first, sorted by value. Gifts that require a higher trust level follow, sorted by
    /// that level.
    /// </summary>
    void UpdateGrid()
    {
        if (m_grid is null) return;
        var level = Favor?.level ?? 0;
        ItemVo[] gifts =
        [
            .. from gift in ItemManager.Instance.getItemListByDetailType((int)ItemDefine.ItemType.COST, (int)ItemDefine.Item_Cost_DetailType.Gift)
               let liking = GiftRowOf(m_data, gift)
               where liking is not null
               let isLocked = level < liking[2]
               orderby isLocked, isLocked ? liking[2] : -liking[1], liking[0]
               select gift,
        ];
        (m_content.Active, m_noneNode.Active) = (gifts.Length > 0, gifts.Length == 0);
        if (gifts.Length == 0) return;
        foreach (var cell in m_grid.GetAllCells().OfType<FavorGiftCell>()) cell.setHeroData(m_data);
        m_grid.SetData(gifts);
        foreach (var cell in m_grid.GetAllCells().OfType<FavorGiftCell>()) cell.setHeroData(m_data);
        ChooseItemFunc(gifts[0]);
    }

    void ChooseItemFunc(ItemVo? gift)
    {
        m_chooseitem = gift;
        foreach (var cell in m_grid?.GetAllCells().OfType<FavorGiftCell>() ?? []) cell.ChooseItem(gift);
    }

    void GiftTimes() => m_timesLb.Text = Text("FAVOR_TODAY_STR", MaxGiftsPerDay - (Favor?.day_gift_times ?? 0), MaxGiftsPerDay);

    void OnclickBtn()
    {
        if (m_chooseitem is not { } gift) Notify("FAVOR_CHOOSEITEM_STR");
        else if (Favor?.day_gift_times < MaxGiftsPerDay)
        {
            sentTrust = GiftRowOf(m_data, gift)?[1] ?? 0;
            FavorManager.Instance.send_intimacy_send_gift_c2s(HeroId, gift.getValueInt32(ITEM_ATTR_SLOT));
        }
        else Notify("FAVOR_NOTIMES_STR");
    }

    /// <summary>Plays the animation of the gift moving to the hero, and the hero's reaction.</summary>
    void GiveGiftSuc()
    {
        var cell = m_chooseitem is { } gift ? m_grid?.GetCellById(gift.getValueInt64(ITEM_ATTR_ID)) : null;
        m_effect.Active = true;
        var start = m_effect.Parent!.ToLocal(cell?.Node.Position ?? fallbackStart);
        UIUtils.addpositionTween(m_effect, 0, 0, TweenMethod.Linear, FlightTime, start, m_TargetPosition, false).SetFinished(() =>
        {
            m_effect.Active = false;
            m_heroeffectAction?.Invoke(sentTrust);
        });
        if (model_sound_config.Instance.FindById(HeroUtil.Row(m_data)?.resId ?? 0) is { } voice) m_heropanel.playersound(voice.gift_nolmal);
    }
}
