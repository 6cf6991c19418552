/*
 * Handles the traffic between the tower manager and the server. The fight requests note their
 * floor before they are sent, so that the rest of the manager knows it when the battle ends.
 * Handlers that change m_data do so before they publish an event or refresh the entrance badges,
 * because listeners read the new state back through the manager. Other handlers only open a
 * window, show rewards or start a replay.
 */
using static Client.RewardGetDefine;

namespace Client;

public sealed partial class AdventureManager
{
    public void send_adventure_fight_c2s(int id)
    {
        // GetLastFloorId, GetLastBattleArray and GetLastFightFloorIsPass depend on this value,
        // which stays until the next fight request.
        m_fightfloor = id;
        AdventurePacket.send_adventure_fight_c2s(id);
    }

    public void send_adventure_assist_fight_c2s(int id)
    {
        // Kept apart from m_fightfloor, so a fight with a borrowed hero does not change what
        // GetLastFloorId and GetLastBattleArray return.
        m_fightlastassistId = id;
        AdventurePacket.send_adventure_assist_fight_c2s(id);
    }

    public void recv_adventure_init_s2c(adventure_init_s2c msg) => m_data.InitData(msg);

    /// <summary>Replaces the data, and updates the open windows. Otherwise, they would keep showing the old data.</summary>
    public void recv_adventure_reinit_s2c(adventure_reinit_s2c msg)
    {
        // Must come first, since AdventureWnd looks up its tower again through the manager. The
        // lookups below skip a window that is not found.
        m_data.ReInitData(msg);
        var windows = PopWindowManager.Instance;
        (windows.getWndByname(WndNameDefine.ADVENTURE_ENTER_WND) as AdventureEnterWnd)?.OnDataReplaced();
        (windows.getWndByname(WndNameDefine.ADVENTURE_WND) as AdventureWnd)?.OnDataReplaced();
        (windows.getWndByname(WndNameDefine.ADVENTURE_ASSISTANT_WND) as AdventureAssistantWnd)?.OnDataReplaced();
    }

    public void recv_adventure_add_recved_box_s2c(adventure_add_recved_box_s2c msg)
    {
        // AdventureWnd reacts to the event by asking whether the reward is claimed, so the box has
        // to be recorded before publishing.
        m_data.AddRecvedBox(msg.box_id);
        Event.ADVENTURE_RECVED_BOX.Publish(msg.box_id);
    }

    /// <summary>
    /// Closes the reward windows and shows what was received. The claim itself is recorded by
    /// recv_adventure_add_recved_box_s2c, not here.
    /// </summary>
    public void recv_adventure_recv_box_success_s2c(adventure_recv_box_success_s2c msg)
    {
        PopWindowManager.Instance.hide(WndNameDefine.COMMON_BOX_REWARD_WND_NAME, false);
        PopWindowManager.Instance.hide(WndNameDefine.COMMON_PASS_SUCCESS_WND, false);
        ItemManager.Instance.OpenRewards(msg.rewards, (int)RewardGetType.FROM_INSTANCE_PASS);
    }

    public void recv_adventure_progress_update_s2c(adventure_progress_update_s2c msg) => m_data.UpdateProgress(msg);

    public void recv_adventure_entrance_update_s2c(adventure_entrance_update_s2c msg)
    {
        m_data.UpdateEntrance(msg.entrance);
        // The event carries an array of changed towers, in which AdventureWnd looks for its own
        // ID.
        Event.ADVENTURE_STATE_UPDATE.Publish(msg.entrance);
    }

    /// <summary>
    /// The history window opens only when this message arrives, because the message is the window's
    /// whole data.
    /// </summary>
    public void recv_adventure_lineup_s2c(adventure_lineup_s2c msg) => Open(WndNameDefine.ADVENTURE_HISTORY_WND, msg);

    public void recv_adventure_update_battle_array_s2c(adventure_update_battle_array_s2c msg) => m_data.UpdateBattleArray(msg.battle_array);

    public void recv_adventure_video_s2c(adventure_video_s2c msg) =>
        BattleManager.Instance.createReplyFromServer(msg.data, BattleType.INSTANCE_EXPLORE, BattleManager.ReplayType.SERVER_REPLAY);

    public void recv_adventure_assist_add_s2c(adventure_assist_add_s2c msg)
    {
        m_data.AddAssistant(msg.assist_data);
        // ShowNewAssistant uses this ID after the player's own fight and then resets it. If a
        // second hero arrives before that, its ID replaces the first, so only the later hero is
        // introduced.
        m_newaddId = msg.assist_data.id;
        ExploreManager.Instance.UpdateChangeEntranceTipShow();
    }

    public void recv_adventure_assist_delete_s2c(adventure_assist_delete_s2c msg)
    {
        // m_newaddId may still hold the deleted ID. ShowNewAssistant looks the hero up before it
        // opens its window, so a hero that is gone is not introduced.
        m_data.DeleteAssistant(msg.id);
        Event.ADVENTURE_ASSIST_DELETE.Publish(msg.id);
        ExploreManager.Instance.UpdateChangeEntranceTipShow();
    }

    public void recv_adventure_assist_update_is_new_s2c(adventure_assist_update_is_new_s2c msg)
    {
        m_data.UpdateAssistantIsNew(msg.id, msg.is_new);
        Event.ADVENTURE_ASSIST_ISNEW.Publish(msg.id);
        ExploreManager.Instance.UpdateChangeEntranceTipShow();
    }

    public void recv_adventure_assist_update_targets_s2c(adventure_assist_update_targets_s2c msg) => m_data.UpdateAssistantTargets(msg.id, msg.targets);
    public void recv_adventure_assist_update_max_count_s2c(adventure_assist_update_max_count_s2c msg) => m_data.UpdateAssistantMaxCount(msg.id, msg.max_count);
    public void recv_adventure_assist_update_fight_times_s2c(adventure_assist_update_fight_times_s2c msg) => m_data.UpdateAssistantFightTimes(msg.id, msg.fight_times);
    public void recv_adventure_assist_finish_s2c(adventure_assist_finish_s2c msg) => ItemManager.Instance.OpenRewards(msg.rewards);

    /// <summary>Does nothing, since the server sends a separate message that removes the borrowed hero.</summary>
    public void recv_adventure_assist_give_up_s2c(adventure_assist_give_up_s2c msg) { }
}
