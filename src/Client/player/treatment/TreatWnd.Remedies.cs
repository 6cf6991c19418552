using static Shared.ItemAttrKey;

namespace Client;

public sealed partial class TreatWnd
{
    const float FlyTime = 1;

    static readonly Vector3 flyStart = new(-262, 104, 0), flyEnd = new(-262, 250, 0);

    [Node("RightNode/TreatCell")] Node m_treatCell;
    [Node("RightNode/Contenview")] UIPanel m_view;
    [Node("RightNode/Contenview/Node")] Node m_gridNode;
    [Node("RightNode/Contenview/NoneGo")] Node m_noneGo;
    [Node("ContentNode/FlyTips")] Node m_flyTips;
    [Node("ContentNode/FlyTips/HpCell")] Node m_hpCell;
    [Node("ContentNode/FlyTips/UnusualCell")] Node m_unusualCell;

    QorGridList m_grid = null!;
    List<ItemVo> m_supplyList = [];
    /// <summary>The kinds of wounds that the team had when this window opened. Only used at a camp.</summary>
    HashSet<int> m_teamWounds = [];

    /// <summary>Returns the button for using a remedy, so that the tutorial can point at it.</summary>
    /// <param name="index">The position of the remedy in the list (counted from 1).</param>
    public UIWidget? GetGuildArea(int index) => (m_grid?.GetCellByIndex(index - 1) as TreatCell)?.GetGuildArea();

    void MakeGrid(Template itemCell)
    {
        m_grid = m_gridNode.Add<QorGridList>();
        m_grid.cellW = 360;
        m_grid.cellH = 152;
        m_grid.m_startX = 191;
        m_grid.m_startY = -70;
        m_grid.direction = QorGridList.ScrollDirection.VERTICAL;
        m_grid.totaladd = false;
        m_grid.cellTemplateObj = m_treatCell;
        m_grid.InitWith<TreatCell>(cell =>
        {
            cell.setItemGo(itemCell);
            cell.setOpenType(m_OpenType);
            cell.addClickFunc(UseSupply);
        });
        m_grid.UpdateComponentSize((int)m_view.ClipRegion.Z, IsCamp ? TallListHeight : ShortListHeight);
        m_treatCell.Active = false;
    }

    /// <summary>
    /// Updates the list of remedies. Those that cure existing wounds come first, followed by those that restore the most health. At a camp, the
    /// wounds of the whole team count, so that the remedies keep their positions when the player selects another hero.
    /// </summary>
    void updateGrid(BaseData hero)
    {
        var wounds = IsCamp ? m_teamWounds : WoundsOf([hero]);
        m_supplyList = [.. TreatManager.Remedies
            .OrderByDescending(remedy => TreatManager.WoundsCuredBy(remedy).Exists(wounds.Contains))
            .ThenByDescending(remedy => HeroListManager.Instance.getSupplyEffect(hero, remedy.getValueInt32(ITEM_ATTR_PROTO)))
            .ThenByDescending(static remedy => remedy.getValueInt32(ITEM_ATTR_PROTO))];
        UpdateEmptyHint();
        m_grid.SetData([.. m_supplyList]);
        foreach (var cell in m_grid.GetAllCells().OfType<TreatCell>()) cell.UpdateHero(hero);
        UpdateRemedyCells();
    }

    static HashSet<int> WoundsOf(List<BaseData> heroes) => [.. heroes.SelectMany(TreatManager.WoundsOf).Select(static wound => (int)wound.first)];

    void UpdateRemedyCells()
    {
        foreach (var cell in m_grid.GetAllCells().OfType<TreatCell>()) cell.SetUsable(!IsCamp || m_leftsupplytimes > 0);
    }

    void UpdateEmptyHint()
    {
        m_grid.showOrHide(m_supplyList.Count > 0);
        m_noneGo.Active = m_supplyList.Count == 0;
    }

    void OnItemDeleted(long id)
    {
        if (m_supplyList.Find(remedy => remedy.getValueInt64(ITEM_ATTR_ID) == id) is not { } removed) return;
        m_supplyList.Remove(removed);
        m_grid.RemoveCellByData(removed);
        m_grid.UpdateCellPos();
        UpdateEmptyHint();
    }

    /// <summary>
    /// Shows how much health a remedy restores, and which wounds it eases. Must run before the hero's data is updated, since it needs the previous
    /// wounds.
    /// </summary>
    void UseSupply(ItemVo remedy)
    {
        if (m_ChooseData is not { } hero) return;
        m_flyTips.Active = true;
        Fly(m_hpCell, null).Child("Label").Get<UILabel>()!.Text = Text("TREAT_CANADD_STR", HeroListManager.Instance.getSupplyEffect(hero, remedy.getValueInt32(ITEM_ATTR_PROTO)));
        byte[] eased = [.. TreatManager.WoundsOf(hero).Select(static wound => wound.first).Where(wound => TreatManager.WoundsCuredBy(remedy).Contains(wound))];
        foreach (var wound in eased)
        {
            var tip = Fly(m_unusualCell, wound == eased[^1] ? () => m_flyTips.Active = false : null);
            tip.Child("Sprite").Get<UISprite>()!.SpriteName = Infirmary.getUnusualSkill(wound, 1)?.m_skill_icon ?? "";
            tip.Child("Label").Get<UILabel>()!.Text = "-1";
        }
    }

    Node Fly(Node template, Action? end)
    {
        var tip = template.Clone(Node);
        tip.Active = true;
        tip.GetOrAdd<FlyGoCell>().Play(FlyTime, end, flyStart, flyEnd);
        return tip;
    }
}
