/*
 * Shows a building's durability and the cost of repairing it, and sends the repair request.
 * InitRes draws the cost and remembers it; each durability event compares the current cost with
 * that copy. A difference sets m_hadchanged, which makes the next click redraw the cost instead of
 * paying it.
 */
using static Shared.BuildingDefine;

namespace Client;

/// <summary>
/// Lets the player repair a building. If zombies cause further damage while the window is open, the next click on the repair button only shows the
/// new cost.
/// </summary>
public sealed partial class BuildingResRepairWnd() : BuildingCostWnd("BUILDING_REPAIR_TITLE_STR")
{
    [Argument] BuildingVo building;
    [Node("shownode/buildinginfo/rightinfo/durationnode")] Node m_durationnode;
    [Node("shownode/buildinginfo/rightinfo/RepairBtn")] Node m_repairBtn;

    BuildingVo m_data => building.Current;
    /// <summary>
    /// The cost as last drawn, which is what the player has agreed to when clicking.
    /// </summary>
    List<(int Id, int Count)> m_currepaircost = [];
    bool m_hadchanged;

    protected override void registEvent()
    {
        base.registEvent();
        m_repairBtn.OnClick(onClickRepair);
        Subscribe(Event.BUILDING_ENDURANCE, id =>
        {
            if (id != m_data.p_id) return;
            InitEndurance();
            // Compares ids and counts in order. The |= keeps an earlier change on record until
            // InitRes clears it, even if a later event finds equal costs.
            m_hadchanged |= !GetCostItems().SequenceEqual(m_currepaircost);
        });
    }

    protected override void initWnd()
    {
        ShowBuilding(m_data);
        InitEndurance();
        InitRes();
    }

    void InitEndurance() => ShowValueBar(m_durationnode, m_data.p_endurance, m_data.getEffectValue((int)BuildingEffectType.DURABLE));

    /// <summary>
    /// Stores the cost and clears the flag together, so the flag always refers to the cost on the
    /// screen.
    /// </summary>
    void InitRes()
    {
        (m_currepaircost, m_hadchanged) = (GetCostItems(), false);
        ShowCost(m_currepaircost.ConvertAll(each => IntegerList.WrapIntegerList([each.Id, each.Count])));
    }

    List<(int Id, int Count)> GetCostItems() => m_data.RepairCosts;

    void onClickRepair()
    {
        if (m_hadchanged)
        {
            NotifyError("COMMON_REFRESH_TIP_STR");
            InitRes();
        }
        else if (!ZombieManager.Instance.CheckAndDoTipInZombieRegist()) BuildingManager.Instance.send_building_repair_c2s(m_data.p_id, 1);
    }
}
