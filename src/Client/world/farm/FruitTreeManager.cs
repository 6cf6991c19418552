using static Shared.FarmLandDefine;

namespace Client;

/// <summary>Manages the player's fruit trees. The player harvests all trees with ripe fruit at once.</summary>
public sealed partial class FruitTreeManager : BaseManager<FruitTreeManager>
{
    readonly FruitTreeData m_data = new();

    public bool GetFruitTreeIsRipe(int buildingId) => m_data.GetFruitTreeIsRipe(buildingId);

    /// <summary>
    /// Returns a fruit tree in the player's own town. For the visible town, which may be another player's, use <see cref="BuildingCityManager"/>.
    /// </summary>
    public FruitTreeVo? GetFruitTree(int buildingId) => m_data.GetFruitTree(buildingId);

    /// <summary>Returns the action that is possible at a fruit tree of the visible town.</summary>
    public FruitFuncShow GetIsNeedShowFruitFunc(int buildingId)
    {
        if (BuildingCityManager.Instance.GetFruitTree(buildingId) is not { } tree) return FruitFuncShow.NULL;
        if (BuildingCityManager.Instance.P_IsInSelfBuildingScene) return tree.GetIsRipe() ? FruitFuncShow.GAIN : FruitFuncShow.NULL;
        return tree.GetIsCanBeSteal(MainCharManager.Instance.getAttrValueInt64(AttrKeyDefine.ATTR_ID)) ? FruitFuncShow.STEAL : FruitFuncShow.NULL;
    }

    public void recv_fruit_tree_init_s2c(fruit_tree_init_s2c msg) => m_data.InitData(msg);

    public void recv_fruit_tree_reinit_s2c(fruit_tree_reinit_s2c msg)
    {
        m_data.ReInitData(msg);
        PublishUpdate(msg.trees);
    }

    public void recv_fruit_tree_add_s2c(fruit_tree_add_s2c msg)
    {
        m_data.AddData(msg.tree);
        PublishUpdate(msg.tree);
    }

    public void recv_fruit_tree_delete_s2c(fruit_tree_delete_s2c msg) => m_data.DeleteData(msg.building_id);

    public void recv_fruit_tree_update_s2c(fruit_tree_update_s2c msg)
    {
        m_data.UpdateData(msg.trees);
        PublishUpdate(msg.trees);
    }

    public void recv_fruit_tree_collect_success_s2c(fruit_tree_collect_success_s2c msg) => ItemManager.Instance.OpenRewards(msg.rewards);
    public void recv_fruit_tree_steal_success_s2c(fruit_tree_steal_success_s2c msg) => ItemManager.Instance.OpenRewards(msg.rewards);

    static void PublishUpdate(params fruit_tree[] trees) => Event.FRUITTREE_UPDATE.Publish(trees);
}
