/*
 * Applies the server's crew messages. Handlers with new crew data write it to m_data before they
 * publish an event or call the river window, so that listeners read the new state. The success
 * replies show a tip, and the one for claimed income also lets the rewards fly if the window is
 * ready.
 */
using static Client.Event;

namespace Client;

// Handles the server's messages about the crew. Responses to requests contain no new data, since updates come in messages of their own.
public sealed partial class AutoBenefitManager
{
    /// <summary>
    /// Null unless the window manager has the window, so callers must check it.
    /// </summary>
    static AutoBenefitWnd? River => PopWindowManager.Instance.getWndByname(WndNameDefine.AUTO_BENEFIT_WND) as AutoBenefitWnd;

    public void recv_auto_benefit_init_s2c(auto_benefit_init_s2c msg) => m_data.InitData(msg);

    public void recv_auto_benefit_reinit_s2c(auto_benefit_reinit_s2c msg)
    {
        m_data.ReInitData(msg);
        River?.TakeNewRecord();
    }

    public void recv_auto_benefit_fast_tag_update_s2c(auto_benefit_fast_tag_update_s2c msg)
    {
        m_data.UpdateFastTag(msg.fast_tag);
        AUTOBENEFIT_RECV_FAST_CHANGE.Publish();
    }

    public void recv_auto_benefit_collect_update_s2c(auto_benefit_collect_update_s2c msg)
    {
        m_data.UpdateCollect(msg.collect);
        AUTOBENEFIT_COLLECT_CHANGE.Publish((AutoBenefitDefine.AUTO_BENEFIT_COLLECT_UPDATE_TYPE)msg.type);
    }

    public void recv_auto_benefit_change_members_success_s2c(auto_benefit_change_members_success_s2c msg) =>
        FlyWordManager.Instance.showSystemTipsWithLanguageKey("AUTOBENEFIT_CHANGE_MEMBER_SUCCESS");

    /// <summary>Updates the crew. The heroes of a new crew leave one after the other, by the server's clock.</summary>
    public void recv_auto_benefit_members_update_s2c(auto_benefit_members_update_s2c msg)
    {
        // UpdateMembers compares with the old crew before replacing it. If only positions have
        // changed, the planned departures stay as they are.
        var isOther = m_data.UpdateMembers(msg.members);
        if (isOther)
        {
            var (now, pause) = (ServerDataTimeManager.Instance.getCurrentTimeStamp(), GetAutoFlyStayTime());
            m_flyoutTimeNodes.Clear();
            // Heroes that can't be found are dropped before the numbering, so they leave no gap.
            // With now = 1000 and a pause of 5, three known heroes leave at 1000, 1005 and 1010.
            m_flyoutTimeNodes.AddRange(msg.members.Select(static member => HeroListManager.Instance.getHeroDataById(member.heroid)).OfType<BaseData>()
                .Select((hero, i) => new AutoBenefitTimenodeVo(hero.getValueInt32(AttrKeyDefine.ATTR_PROTOID), now + i * pause)));
        }
        // Published in both cases, and only after the departures are rebuilt, so listeners find
        // the new list.
        AUTOBENEFIT_MEMBER_CHANGE.Publish(isOther);
    }

    public void recv_auto_benefit_recv_success_s2c(auto_benefit_recv_success_s2c msg)
    {
        // The rewards fly only in an open window that reports its trigger as complete. The tip
        // appears regardless.
        if (River is { } river && river.GetIsBaseWndTriggerComplete()) river.FlyRewards(msg.rewards);
        FlyWordManager.Instance.showSystemTipsWithLanguageKey("AUTOBENEFIT_RECV_SUCCESS");
    }

    public void recv_auto_benefit_recv_fast_success_s2c(auto_benefit_recv_fast_success_s2c msg) =>
        FlyWordManager.Instance.showSystemTipsWithLanguageKey("AUTOBENEFIT_RECV_FAST_SUCCESS");

    public void recv_auto_benefit_collect_time_nodes_update_s2c(auto_benefit_collect_time_nodes_update_s2c msg)
    {
        m_data.UpdateCollectTimeNodes(msg.collect_time_nodes);
        AUTOBENEFIT_COLLECT_TIME_CHANGE.Publish();
    }
}
