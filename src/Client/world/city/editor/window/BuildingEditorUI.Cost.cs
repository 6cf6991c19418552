using static Shared.BuildingDefine;

namespace Client;

// Shows the total cost of the changes that the player has prepared in the editor, and the button for confirming them.
public sealed partial class BuildingEditorUI
{
    const string CostPath = "bottomright/pos/costnode";

    [Node(CostPath)] Node m_costnode;
    [Node("bottomright/pos/costtoppos")] Node m_costtoppos;
    [Node("bottomright/pos/costbottompos")] Node m_costbottompos;
    [Node(CostPath + "/titlebgsp/titleLb")] UILabel m_costtitleLb;
    [Node(CostPath + "/cost/nocostresnode")] Node m_nocostresnode;
    [Node(CostPath + "/cost/costresnode")] Node m_costresnode;
    [Node(CostPath + "/cost/costresnode/costsp")] Node m_costsp;
    [Node(CostPath + "/cost/costresnode/costLb")] PriceLabel m_costLb;
    [Node(CostPath + "/cost/costtimenode")] Node m_costtimenode;
    [Node(CostPath + "/cost/costtimenode/timeLb")] UILabel m_costtimeLb;
    [Node(CostPath + "/actionnode/cancelBtn")] Node m_cancelBtn;
    [Node(CostPath + "/actionnode/sureBtn")] UISprite m_sureBtn;
    [Node(CostPath + "/actionnode/sureBtn/iconsp")] UISprite m_suretagSp;

    BaseResTips m_costresTip = null!;

    // Methods that are called when the server has confirmed the changes.
    public void OnBuildingDestroySuc() => m_costnode.Active = false;
    public void OnBuildingAddRemoveSuc() => m_costnode.Active = false;
    public void OnFloorChangeSuc() => m_costnode.Active = false;

    /// <summary>Called when the player discards the prepared changes.</summary>
    public void OnQuitLastEditor()
    {
        m_costnode.Active = false;
        if (IsFloor) UpdateChosenFloors();
    }

    /// <summary>
    /// Called when the player has selected or deselected buildings for removal. Removal is free, but m_costnode also contains the button for
    /// confirming.
    /// </summary>
    public void OnEditorDestroyChange(bool ismarked)
    {
        if (m_editormodel == (int)BuildingEditorModel.REMOVE) m_costnode.Active = ismarked;
    }

    public void OnEditorAddCleanChange(List<int> buildingIds)
    {
        if (m_editormodel != (int)BuildingEditorModel.CLEANUP) return;
        m_costnode.Active = buildingIds.Count > 0;
        List<obstacle_protoItem> rows = [.. buildingIds.Select(id => obstacle_proto.Instance.FindById(id)).OfType<obstacle_protoItem>()];
        initCostResUI(ResourceTypeDefine.ELECTOR, rows.Sum(row => row.cost_elector));
        m_costtimeLb.Text = ServerDataTimeManager.Instance.getHaveDayInfoTime(rows.Sum(row => row.cost_time));
    }

    /// <param name="floors">The floors that the player has painted but not confirmed, by tile.</param>
    public void OnEditorFloorChange(Dictionary<int, byte> floors)
    {
        if (!IsFloor) return;
        m_costnode.Active = floors.Count > 0;
        List<IntegerList> costs = [.. floors.Values.SelectMany(floor => ground_floor_proto.Instance.FindById(floor)?.cost.Take(1) ?? [])];
        // Shows that the change is free if the player has only painted grass.
        (m_nocostresnode.Active, m_costresnode.Active) = (costs.Count == 0, costs.Count > 0);
        if (costs.Count > 0) initCostResUI(costs[^1].list[0], costs.Sum(cost => cost.list[1]));
        else SetConfirmColor(true);
    }

    void InitCost()
    {
        m_costresTip = m_costsp.Add<BaseResTips>();
        m_cancelBtn.OnClick(() => City.OnQuitLastEditor(false));
        m_sureBtn.Node.OnClick(City.OnSureLastEditor);
        m_costnode.Active = false;
    }

    void ShowCostFor(BuildingEditorModel model)
    {
        if (IsBuilding) return;
        var (isclean, isfree) = (model == BuildingEditorModel.CLEANUP, model == BuildingEditorModel.REMOVE);
        m_costnode.LocalPosition = (IsFloor ? m_costtoppos : m_costbottompos).LocalPosition;
        m_costtitleLb.Text = Text(IsFloor ? "BUILDING_EDITOR_FLOOR_COST" : isclean ? "BUILDING_EDITOR_CLEAN_COST" : "BUILDING_EDITOR_REMOVE_COST");
        m_nocostresnode.Active = isfree;
        m_costresnode.Active = !isfree;
        m_costtimenode.Active = isclean;
        m_costresnode.LocalPosition = new Vector3(0, isclean ? 22 : 0, 0);
        m_costtimenode.LocalPosition = new Vector3(0, -22, 0);
        SetConfirmColor(true);
    }

    /// <summary>
    /// Shows the cost, in red if the player cannot pay it. The confirm button then turns grey but still works, since the server decides whether the
    /// player can pay.
    /// </summary>
    void initCostResUI(int type, int amount)
    {
        m_costresTip.setProtoId(type, 0, true);
        m_costLb.Show(type, amount);
        SetConfirmColor(ItemUtil.getItemNum(type) >= amount);
    }

    void SetConfirmColor(bool isEnough)
    {
        Action<UISprite> paint = isEnough ? UIUtils.setSpNormal : UIUtils.setSpGray;
        paint(m_sureBtn);
        paint(m_suretagSp);
    }
}
