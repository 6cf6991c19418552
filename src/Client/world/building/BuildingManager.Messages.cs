/*
 * Turns the server's town messages into changes to m_data, the store that the cost and limit
 * calculations also read, and into events, notices and closed windows. A typical handler writes
 * the message to m_data and then publishes an event with little more than a building ID, so
 * subscribers look the building up themselves and would read old values if the two steps were
 * swapped. Handlers for plain results leave m_data alone and only publish, notify or hide a
 * window. Messages that can change which buildings exist also refresh the build badge. Small
 * helpers shared by several handlers stand at the end.
 */
using static Client.Event;

namespace Client;

// Handles messages from the server about the town. Each handler updates the data before it publishes an event.
public sealed partial class BuildingManager
{
    /// <summary>The token that is reported to advertising networks when a building changes while the player is still at level 1.</summary>
    const string FirstStepToken = "bld1st";

    /// <summary>
    /// Fills the store without publishing anything, whereas the reinit handler below loads the same
    /// data and also announces it.
    /// </summary>
    public void recv_building_init_s2c(building_init_s2c msg) => m_data.InitData(msg);

    public void recv_building_reinit_s2c(building_reinit_s2c msg)
    {
        // Clears and refills the buildings, floors, removal queue, boxes and construction counts.
        // BuildingVo objects fetched earlier are no longer in the store afterwards and must be
        // looked up again by ID.
        m_data.ReInitData(msg);
        BUILDING_REINIT.Publish();
        UpdateCanCreateBuildingTip();
    }

    /// <summary>
    /// Passes on only the tile and the immediate flag. The building itself enters m_data through
    /// the add_building message.
    /// </summary>
    public void recv_building_construct_s2c(building_construct_s2c msg) => BUILDING_CONSTRUCT.Publish(msg.start_coordinate, msg.is_immediately);

    public void recv_building_add_building_s2c(building_add_building_s2c msg)
    {
        // Publishes the new BuildingVo itself, not its ID, so subscribers need no lookup.
        BUILDING_ADD.Publish(m_data.AddBuilding(msg.data));
        UpdateCanCreateBuildingTip();
    }

    public void recv_building_delete_building_s2c(building_delete_building_s2c msg)
    {
        // The buildings have left the store by the time the event goes out, so subscribers must
        // work from the IDs alone.
        m_data.DeleteBuilding(msg.building_ids);
        BUILDING_DELETE.Publish(msg.building_ids, msg.type);
        UpdateCanCreateBuildingTip();
    }

    /// <summary>Tells the player that a building is finished. For a new building, also explains its purpose.</summary>
    public void recv_building_acceptance_success_s2c(building_acceptance_success_s2c msg)
    {
        Notify("BUILDING_ACCEPTANCE_SECCESS");
        // Level 1 in the store marks a new building; after an upgrade to level 2, only the general
        // notice appears. The second notice is also skipped if the ID is unknown.
        if (GetBuildingVo(msg.building_id) is { p_level: 1 } building) Notify(building.p_protodata.usekey);
    }

    public void recv_building_construct_success_s2c(building_construct_success_s2c msg) => BUILDING_CONSTRUCT_SUC.Publish(msg.building_id, msg.type);

    public void recv_building_upgrade_s2c(building_upgrade_s2c msg)
    {
        BUILDING_GRADEUP.Publish(msg.building_id, msg.is_immediately);
        // Only window names are passed, so both windows close whichever building they are showing.
        Hide(WndNameDefine.BUILDING_LEVELUP_INFO_WND);
        Hide(WndNameDefine.BUILDING_RESTORE_WND);
    }

    public void recv_building_update_building_base_s2c(building_update_building_base_s2c msg)
    {
        // Tests the level of the player, not that of the building in the message.
        if (MainCharManager.Instance.getAttrValueInt32(AttrKeyDefine.ATTR_LEVEL) == 1) BrindleSDK.adjust_track_event(FirstStepToken);
        m_data.UpdateBuilding(msg.base_data);
        // Published even if the store has no building with this ID and the update was ignored, so
        // subscribers must allow for a lookup that returns null.
        BUILDING_UPDATE.Publish(msg.base_data.id);
    }

    public void recv_building_update_building_effects_s2c(building_update_building_effects_s2c msg)
    {
        m_data.UpdateBuildingEffect(msg);
        BUILDING_EFFECT_UPDATE.Publish(msg.id);
        // The limit events come after the data is stored, so a subscriber that recalculates a
        // limit gets the new value. If changed_effects holds only FUEL_LIMIT,
        // BUILDING_EFFECT_UPDATE and BUILDING_EFFECT_PHY_LIMIT_CHANGE are published and the other
        // two are not.
        TellLimit(BuildingDefine.BuildingEffectType.FUEL_LIMIT, BUILDING_EFFECT_PHY_LIMIT_CHANGE);
        TellLimit(BuildingDefine.BuildingEffectType.TRAIN_LIMIT, BUILDING_EFFECT_ESSENCE_LIMIT_CHANGE);
        TellLimit(BuildingDefine.BuildingEffectType.ELECTRICITY_LIMIT, BUILDING_EFFECT_ELECTOR_LIMIT_CHANGE);

        // Publishes at most once per limit, however many entries match, and passes no building ID.
        void TellLimit(BuildingDefine.BuildingEffectType effect, PublishedEvent eventType)
        {
            if (Array.Exists(msg.changed_effects, changed => changed.key == (int)effect)) eventType.Publish();
        }
    }

    public void recv_building_update_countdown_s2c(building_update_countdown_s2c msg)
    {
        m_data.UpdateBuildingCountDown(msg);
        BUILDING_TIME_UPDATE.Publish(msg.building_id);
    }

    public void recv_building_update_endurance_s2c(building_update_endurance_s2c msg)
    {
        m_data.UpdateBuildingEndurance(msg.building_id, msg.endurance);
        BUILDING_ENDURANCE.Publish(msg.building_id);
    }

    public void recv_building_update_fault_s2c(building_update_fault_s2c msg)
    {
        m_data.UpdateBuildingDefault(msg);
        BUILDING_DEFAULT_CHANGE.Publish(msg.building_id);
    }

    /// <summary>
    /// The message brings the new total, not an increment. Surcharge picks its row by this count,
    /// so the price and time of the next resource building can change from here on.
    /// </summary>
    public void recv_building_update_constructed_times_s2c(building_update_constructed_times_s2c msg) => m_data.UpdateConstructedTimes(msg.type, msg.times);

    public void recv_building_repair_s2c(building_repair_s2c msg)
    {
        Hide(WndNameDefine.BUILDING_RES_REPAIR_WND);
        // For other values of the flag, the window closes without a notice.
        if (msg.is_immediately == 1) Notify("BUILDING_REPAIR_SUC");
    }

    public void recv_building_speedup_success_s2c(building_speedup_success_s2c msg) => Notify("BUILDING_SPEEDUP_SECCESS");
    public void recv_building_speedup_repair_s2c(building_speedup_repair_s2c msg) => Hide(WndNameDefine.BUILDING_RES_REPAIR_WND);
    public void recv_building_speedup_remove_s2c(building_speedup_remove_s2c msg) { }
    public void recv_building_speedup_by_item_success_s2c(building_speedup_by_item_success_s2c msg) { }
    public void recv_building_speedup_repair_by_item_s2c(building_speedup_repair_by_item_s2c msg) { }

    public void recv_building_move_s2c(building_move_s2c msg)
    {
        m_data.UpdateBuildingMove(msg);
        BUILDING_MOVE.Publish(msg.building_id);
    }

    public void recv_building_replace_s2c(building_replace_s2c msg)
    {
        m_data.UpdateBuildingReplace(msg);
        BUILDING_REPLACE.Publish(msg.building_id, msg.be_replace_id);
    }

    /// <summary>Moves the building back to its previous position, which the data still contains.</summary>
    public void recv_building_move_fail_s2c(building_move_fail_s2c msg) => BuildingCityManager.Instance.ResetUnselectedBuildings();

    /// <summary>
    /// Publishes the new tile and direction without storing them, so m_data still holds the
    /// previous position when subscribers run.
    /// </summary>
    public void recv_building_functional_drift_s2c(building_functional_drift_s2c msg) =>
        BUILDING_DIRFT.Publish(msg.building_id, msg.new_coordinate, msg.direction);

    public void recv_building_update_stock_s2c(building_update_stock_s2c msg)
    {
        m_data.UpdateBuildingStock(msg);
        // Sends one event for the whole batch. ToList builds the IDs at once, so subscribers get a
        // finished list, not a query that runs again each time it is read.
        BUILDING_STOCK_UPDATE.Publish(msg.list.Select(stock => stock.building_id).ToList(), msg.update_type);
    }

    public void recv_building_update_collect_delay_seconds_s2c(building_update_collect_delay_seconds_s2c msg)
    {
        m_data.UpdateBuildingCollectDelaySeconds(msg);
        BUILDING_COLLECT_DELAY_UPDATE.Publish(msg.building_id);
    }

    public void recv_building_update_collect_start_timestamp_s2c(building_update_collect_start_timestamp_s2c msg)
    {
        m_data.UpdateBuildingCollectStartTimestamp(msg);
        BUILDING_COLLECT_START_UPDATE.Publish(msg.building_id);
    }

    /// <summary>
    /// Gathering leaves the stored stock alone; new stock values arrive through the stock update
    /// message.
    /// </summary>
    public void recv_building_gather_stock_success_s2c(building_gather_stock_success_s2c msg) => OnGathered(BUILDING_GATHER_STOCK_SUC, msg, msg.rewards);
    public void recv_building_gather_all_stock_success_s2c(building_gather_all_stock_success_s2c msg) => OnGathered(BUILDING_GATHER_ALLSTOCK_SUC, msg, msg.rewards);

    public void recv_building_garrison_success_s2c(building_garrison_success_s2c msg)
    {
        Notify("BUILDING_GARRISON_SECCESS");
        Hide(WndNameDefine.BUILDING_GARRISON_WND);
        BUILDING_GARRISON_SUC.Publish(msg.building_id);
    }

    public void recv_building_pullout_hero_s2c(building_pullout_hero_s2c msg) => BUILDING_PULLOUT_HERO.Publish(msg.heroid);

    public void recv_building_grid_box_add_s2c(building_grid_box_add_s2c msg)
    {
        m_data.AddGridBox(msg.grid_box);
        BUILDING_ADD_GRIDBOX.Publish(msg.grid_box);
    }

    public void recv_building_grid_box_delete_s2c(building_grid_box_delete_s2c msg)
    {
        m_data.DeleteGridBox(msg.grid_box);
        BUILDING_DELETE_GRIDBOX.Publish(msg.grid_box);
    }

    /// <summary>
    /// Shows the rewards but does not take the box off its tile; the grid_box_delete message does
    /// that.
    /// </summary>
    public void recv_building_recv_grid_box_success_s2c(building_recv_grid_box_success_s2c msg) => ItemManager.Instance.OpenRewards(msg.rewards);

    public void recv_building_flooring_success_s2c(building_flooring_success_s2c msg) => BUILDING_FLOOR_CHANGE_SUC.Publish();
    public void recv_building_destruct_success_s2c(building_destruct_success_s2c msg) => BUILDING_DESTROY_SUC.Publish();

    public void recv_building_remove_s2c(building_remove_s2c msg) => Hide(WndNameDefine.BUILDING_REMOVE_WND);

    /// <summary>
    /// Appends to the end of the queue, so obstacles already waiting keep their index. No event is
    /// published here.
    /// </summary>
    public void recv_building_add_remove_ids_s2c(building_add_remove_ids_s2c msg) => m_data.AddRemoveIds(msg.ids);

    public void recv_building_delete_remove_id_s2c(building_delete_remove_id_s2c msg)
    {
        // Later obstacles move up one place: if the queue is 7, 9, 12, removing 7 moves 9 from
        // index 1 to index 0. Indexes read before this are out of date.
        m_data.DeleteRemoveIds(msg.id);
        BUILDING_DELETE_REMOVE.Publish(msg.id);
    }

    public void recv_building_add_remove_success_s2c(building_add_remove_success_s2c msg) => BUILDING_ADDREMOVE_SUC.Publish();

    public void recv_building_update_help_tag_s2c(building_update_help_tag_s2c msg)
    {
        m_data.UpdateBuildingHelpTag(msg.building_id, msg.help_tag);
        // The event names no building, so subscribers must reread the tags of the buildings they
        // show.
        HELP_TAG_CHANGE.Publish();
    }

    public void recv_building_update_help_times_s2c(building_update_help_times_s2c msg)
    {
        m_data.UpdateBuildingHelpTimes(msg.building_id, msg.help_times);
        HELP_TIMES_CHANGE.Publish();
    }

    public void recv_building_construct_ask_help_s2c(building_construct_ask_help_s2c msg) => ShowHelpRequestedToast();
    public void recv_building_repair_ask_help_s2c(building_repair_ask_help_s2c msg) => ShowHelpRequestedToast();

    /// <summary>
    /// Generic because the two gather messages are different types with separate events; the
    /// rewards come as their own argument since T alone gives no access to them.
    /// </summary>
    static void OnGathered<T>(PublishedEvent<T> eventType, T msg, rw[] rewards)
    {
        // Adds up rewards of the same kind, so that each is named once: 5 of item 1, 3 of item 2
        // and 7 of item 1 become 12 of item 1 and 3 of item 2.
        var gathered = rewards.GroupBy(static reward => reward.protoid).Select(static same => $"{NumberTexts.Of(same.Sum(static reward => reward.count))} {ItemUtil.getItemName(same.Key)}");
        Notify("BUILDING_GATHER_STOCK_SECCESS", StringUtils.JoinNames(gathered));
        eventType.Publish(msg);
    }

    static void ShowHelpRequestedToast() => Notify("SALLY_SEEK_HELP_TIP_STR");
    static void Hide(string window) => PopWindowManager.Instance.hide(window, false);
}
