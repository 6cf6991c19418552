/*
 * Receives the server's messages about fields, keeps the player's own fields in m_data and tells
 * the rest of the client through events. Messages that change plots first update m_data and then
 * publish, and BuildingFarm redraws its plots in response. Other messages only open rewards, show
 * a notice or pass on an event. GetIsNeedShowFarmFunc reads from BuildingCityManager instead of
 * m_data, because the visible town may belong to another player.
 */
using static Client.Event;
using static Shared.FarmLandDefine;

namespace Client;

public sealed partial class FarmLandManager : BaseManager<FarmLandManager>
{
    readonly FarmLandData m_data = new();

    public FarmLandManager()
    {
        regist<FarmLandWnd>(WndNameDefine.FARMLAND_WND);
    }

    /// <summary>
    /// Returns the plots of a field in the player's own town. For the visible town, which may be another player's, use
    /// <see cref="BuildingCityManager"/>.
    /// </summary>
    public List<FarmLandGridVo> GetFarmLandGrids(int buildingId) => m_data.GetFarmLandGrids(buildingId);

    /// <summary>Returns the action that is possible in a field of the visible town.</summary>
    public FarmFuncShow GetIsNeedShowFarmFunc(int buildingId)
    {
        var plots = BuildingCityManager.Instance.GetFarmLandGrids(buildingId);
        // In another player's town, stealing is the only possible action, so ripeness and pests
        // are not reported there.
        if (!BuildingCityManager.Instance.P_IsInSelfBuildingScene)
            return plots.Exists(static plot => plot.GetIsCanBeSteal(MainCharManager.Instance.getAttrValueInt64(AttrKeyDefine.ATTR_ID))) ? FarmFuncShow.STEAL : FarmFuncShow.NULL;
        // Ripe plots come before pests: a field with one ripe plot and one plot with a pest gives
        // GAIN, and PEST only follows when no plot is ripe.
        if (plots.Exists(static plot => plot.GetIsRipe())) return FarmFuncShow.GAIN;
        return plots.Exists(static plot => plot.GetIsHadPest()) ? FarmFuncShow.PEST : FarmFuncShow.NULL;
    }

    public void recv_farmland_init_s2c(farmland_init_s2c msg) => m_data.InitData(msg);

    public void recv_farmland_reinit_s2c(farmland_reinit_s2c msg)
    {
        // The data must be replaced before the event, because the handlers in BuildingFarm fetch
        // the plots again and would otherwise get the old ones.
        m_data.ReInitData(msg);
        FARMLAND_REINIT.Publish();
    }

    public void recv_farmland_add_s2c(farmland_add_s2c msg)
    {
        m_data.AddData(msg.data);
        FARMLAND_ADD_GRIDS.Publish(msg.data);
    }

    public void recv_farmland_update_grids_s2c(farmland_update_grids_s2c msg)
    {
        m_data.UpdateGrids(msg.info);
        FARMLAND_UPDATE_GRIDS.Publish(msg.info);
    }

    public void recv_farmland_delete_s2c(farmland_delete_s2c msg) => m_data.DeleteFarmLand(msg.building_id);

    public void recv_farmland_collect_success_s2c(farmland_collect_success_s2c msg) => ItemManager.Instance.OpenRewards(msg.rewards);
    public void recv_farmland_steal_success_s2c(farmland_steal_success_s2c msg) => ItemManager.Instance.OpenRewards(msg.rewards);
    public void recv_farmland_plant_success_s2c(farmland_plant_success_s2c msg) => Notify("FARMLAND_PLANT_SUC_TIP");
    /// <summary>
    /// Only triggers the effect on the plot. The plot's data is not changed here.
    /// </summary>
    public void recv_farmland_pest_control_success_s2c(farmland_pest_control_success_s2c msg) => FARMLAND_PEST_SUC.Publish(msg.building_id, msg.index);
    public void recv_farmland_root_out_s2c(farmland_root_out_s2c msg) => FARMLAND_ROOT_OUT_SUC.Publish(msg.building_id, msg.index);
}
