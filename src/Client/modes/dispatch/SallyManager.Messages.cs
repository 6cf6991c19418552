/*
 * Applies the server's errand messages to m_data and tells the user interface about them. Handlers
 * that change existing errands update m_data first and publish their event afterwards, because
 * subscribers such as SallyWnd read the new state from the manager. Changes to the whole list or
 * to a status also refresh the entrance tip, which is done last for the same reason.
 */
using static Client.Event;

namespace Client;

// Handles messages about errands. The responses to the player's requests do not change the data, since the server sends the changes in separate
// messages.
public sealed partial class SallyManager
{
    public void recv_sally_init_s2c(sally_init_s2c msg) => m_data.InitData(msg);

    public void recv_sally_reinit_s2c(sally_reinit_s2c msg)
    {
        // Builds new SallyLevelData objects, so references that a window took earlier no longer
        // point into the list.
        m_data.ReInitData(msg);
        // Updates the open windows. Otherwise, they would keep showing the old data.
        (PopWindowManager.Instance.getWndByname(WndNameDefine.SALLY_WND) as SallyWnd)?.ReloadList();
        (PopWindowManager.Instance.getWndByname(WndNameDefine.SALLY_INFO_WND) as SallyInfoWnd)?.OnDataReplaced(m_data);
        ExploreManager.Instance.UpdateChangeEntranceTipShow();
    }

    public void recv_sally_add_data_s2c(sally_add_data_s2c msg) => m_data.AddSallyData(msg.data);

    public void recv_sally_update_list_s2c(sally_update_list_s2c msg)
    {
        m_data.UpdateSallyDatas(msg.list);
        // Passes on the update type, since SallyWnd leaves the cards alone when the reason is
        // Check_Result.
        SALLY_UPDATE_LIST.Publish(msg.update_type, msg.list.Select(static data => data.id).ToList());
        ExploreManager.Instance.UpdateChangeEntranceTipShow();
    }

    public void recv_sally_status_update_s2c(sally_status_update_s2c msg)
    {
        m_data.UpdateSallyStatus(msg);
        SALLY_UPDATE_STATU.Publish(msg.id);
        ExploreManager.Instance.UpdateChangeEntranceTipShow();
    }

    public void recv_sally_help_tag_update_s2c(sally_help_tag_update_s2c msg)
    {
        m_data.UpdateSallyHelpTag(msg);
        SALLY_HELP_TAP_UPDATE.Publish(msg.id);
    }

    public void recv_sally_help_times_update_s2c(sally_help_times_update_s2c msg)
    {
        m_data.UpdateSallyHelpTime(msg);
        SALLY_HELP_TIMES_UPDATE.Publish(msg.id);
    }

    public void recv_sally_refresh_s2c(sally_refresh_s2c msg) => Notify("SALLY_REFRESH_TIP_STR");

    public void recv_sally_abort_s2c(sally_abort_s2c msg) => Notify("SALLY_ABORT_TIP_STR");

    /// <summary>
    /// The window closes only on this response, so it stays open until the server has answered.
    /// </summary>
    public void recv_sally_go_s2c(sally_go_s2c msg) => PopWindowManager.Instance.hide(WndNameDefine.SALLY_INFO_WND, false);

    public void recv_sally_help_s2c(sally_help_s2c msg) => Notify("SALLY_SEEK_HELP_TIP_STR");

    public void recv_sally_result_s2c(sally_result_s2c msg) => SALLY_RECEIVE_RESULT.Publish(msg);
}
