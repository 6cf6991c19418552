/*
 * Handles the servers' messages about the robot factory. Most handlers first change the state in
 * m_data and then publish an event, so that subscribers read the new state. Others act directly on
 * an open window or only pass on an ID. The handlers for the initial state replace whole lists and
 * publish nothing.
 */
using static Client.Event;

namespace Client;

public sealed partial class BuildManager
{
    [ForScripts] public void send_send_robot_buy_maker_c2s() => BuildPacket.send_robot_buy_maker_c2s();

    public void recv_robot_init_s2c(robot_init_s2c msg)
    {
        m_data.init_mareklist(msg.maker_list);
        m_data.init_selfrecordlist(msg.self_records);
        m_data.init_collectionlist(msg.collection_records);
        m_data.InitExclusive(msg.exclusive_options);
    }

    /// <summary>
    /// Unlike the first initialisation, this keeps the collected records and the special robots as
    /// they are.
    /// </summary>
    public void recv_robot_reinit_s2c(robot_reinit_s2c msg)
    {
        m_data.init_mareklist(msg.maker_list);
        m_data.init_selfrecordlist(msg.self_records);
    }

    public void recv_robot_maker_add_s2c(robot_maker_add_s2c msg) => BUILD_ADD.Publish(m_data.addBuildMaker(msg.maker));

    public void recv_robot_maker_update_s2c(robot_maker_update_s2c msg)
    {
        // The result is null if no workbench has this index. It is then added below, so
        // BUILD_UPDATE carries an object that m_data holds in both cases.
        var known = m_data.updateBuildMaker(msg.maker);
        if (known is null) HELP_TIMES_CHANGE.Publish();
        BUILD_UPDATE.Publish(known ?? m_data.addBuildMaker(msg.maker));
    }

    public void recv_robot_start_make_s2c(robot_start_make_s2c msg)
    {
        // Without an open production window there is nothing to close, so the sound is skipped
        // too.
        if (ShownWindow<BuildContralWnd>(WndNameDefine.BUILDCONTRAL_WND) is null) return;
        SoundManager.Instance.playUIEffectSound("kaishizhizao.mp3");
        PopWindowManager.Instance.hide(WndNameDefine.BUILDCONTRAL_WND, true);
    }

    /// <summary>
    /// Carries the index of the workbench because every cell in the list receives the event and
    /// ignores it unless the index is its own.
    /// </summary>
    public void recv_robot_product_options_s2c(robot_product_options_s2c msg) =>
        ROBOT_CHOSEROBOT.Publish(msg.robot_options.Select(ItemManager.ToItemVo).ToList(), (int)msg.index);

    public void recv_robot_choose_product_success_s2c(robot_choose_product_success_s2c msg) => ChooseCompleteSuc(msg.index);

    public void recv_robot_make_record_add_s2c(robot_make_record_add_s2c msg)
    {
        // A record whose ID is already in the list is replaced and moves to the front. A type that
        // is neither of these two changes no list, but the event is still published.
        if (msg.record_type == (byte)RobotRecordType.COLLECT) m_data.AddCollectRecord(msg.record);
        if (msg.record_type == (byte)RobotRecordType.MYSELF) m_data.AddSelfRecord(msg.record);
        ADD_RECORD.Publish(msg.record_type);
    }

    public void recv_robot_make_record_delete_s2c(robot_make_record_delete_s2c msg)
    {
        // Removing an ID that isn't in the list does nothing.
        if (msg.record_type == (byte)RobotRecordType.COLLECT) m_data.RemoveCollectRecord(msg.record_id);
        if (msg.record_type == (byte)RobotRecordType.MYSELF) m_data.RemoveSelfRecord(msg.record_id);
        REMOVE_RECORD.Publish(msg.record_type);
    }

    /// <summary>
    /// Only announces the ID. The list of collected records changes through the messages for added
    /// and deleted records.
    /// </summary>
    public void recv_robot_make_record_collect_success_s2c(robot_make_record_collect_success_s2c msg) => COLLECT_SUCCESS.Publish(msg.id);

    public void recv_robot_make_record_cancel_collect_s2c(robot_make_record_cancel_collect_s2c msg) => UNCOLLECT_SUCCESS.Publish(msg.id);

    /// <summary>
    /// These records go straight to the open window and aren't kept in m_data. If the window is
    /// closed, they are dropped.
    /// </summary>
    public void recv_robot_all_make_records_s2c(robot_all_make_records_s2c msg) =>
        ShownWindow<BuildRecordsWnd>(WndNameDefine.BUILDRECORD_WND)?.showlist([.. msg.records.Select(static record => new BuildRecord(record))]);

    public void recv_robot_update_maker_help_tag_s2c(robot_update_maker_help_tag_s2c msg)
    {
        // An unknown index is ignored, but the event is published regardless.
        m_data.getMakerById(msg.index)?.m_helptag = msg.help_tag;
        HELP_TAG_CHANGE.Publish();
    }

    public void recv_robot_make_ask_help_s2c(robot_make_ask_help_s2c msg) => Notify("SALLY_SEEK_HELP_TIP_STR");

    /// <summary>A placeholder that scripts can replace.</summary>
    public void recv_robot_make_speedup_by_item_s2c(robot_make_speedup_by_item_s2c msg) { }
}
