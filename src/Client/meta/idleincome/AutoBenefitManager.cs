using static Shared.AutoBenefitDefine;
using static Client.Event;

namespace Client;

/// <summary>Manages the Barge's crew: heroes who earn something every hour, even while the player is away.</summary>
public sealed partial class AutoBenefitManager : BaseManager<AutoBenefitManager>
{
    readonly AutoBenefitData m_data = new();
    /// <summary>
    /// The heroes of a newly chosen crew, with the times at which their boats leave. Only the client uses these times, for an animation.
    /// </summary>
    readonly List<AutoBenefitTimenodeVo> m_flyoutTimeNodes = [];

    public AutoBenefitManager()
    {
        regist<AutoBenefitWnd>(WndNameDefine.AUTO_BENEFIT_WND);
        regist<AutoBenefitChangeMemberWnd>(WndNameDefine.AUTO_BENEFIT_CHANGEMEMBER_WND);
        regist<AutoBenefitFastWnd>(WndNameDefine.AUTO_BENEFIT_FAST_WND);
    }

    /// <summary>Opens the window with the river and the crew's boats. If the player has no working Barge, shows a message instead.</summary>
    public void OpenRiverWindow()
    {
        if (BuildingManager.Instance.GetCanUseAndHadFuncBuilding((int)BuildingDefine.BuildingType.BARGE) is not null)
            PopWindowManager.Instance.open(WndNameDefine.AUTO_BENEFIT_WND);
        else Notify("AUTO_BENEFIT_MEND_STR");
    }

    /// <summary>Marks a band as seen, which removes its badge. A band is a set of heroes who earn more together.</summary>
    public void send_auto_benefit_check_band_c2s(int bandid)
    {
        AutoBenefitPacket.send_auto_benefit_check_band_c2s(bandid);
        m_data.AddHadCheckBandId(bandid);
        Event.AUTOBENEFIT_CHECK_BAND.Publish(bandid);
    }

    // The crew and its income. Methods that return lists return the original lists, not copies.

    public List<battle_location> GetAllMembers() => m_data.GetAllMembers();

    public battle_location? GetMemberByLocation(int index) => m_data.GetMemberByLocation(index);

    public bool GetPositionIsOpen(int index) =>
        auto_benefit_pos_proto.Instance.FindById(index) is { } row && (row.pre_section == 0 || ExploreManager.Instance.GetLevelIsPass(row.pre_section));

    /// <summary>The number of unlocked crew slots before the first locked one.</summary>
    public int GetMaxOpenNum() => Enumerable.Range(1, auto_benefit_pos_proto.Instance.Count).TakeWhile(GetPositionIsOpen).Count();

    public bool GetBandIsHadChecked(int bandId) => m_data.GetBandIsHadChecked(bandId);

    public bool GetIsCanAutoBenefit() => m_data.GetIsCanAutoBenefit();

    public List<rw> GetCollectReward() => m_data.GetCollectReward();

    public bool GetIsHadCollectRewards() => m_data.GetCollectReward().Exists(static reward => reward.count >= 1);

    /// <summary>Whether the boathouse is full. In this case, no boat leaves until the player has claimed the income.</summary>
    public bool IsBoathouseFull => GetAllMembers().Count > 0 && GetAllCollectTimeNodes().Count == 0 && GetIsHadCollectRewards();

    /// <summary>The IDs of the resources that the crew can earn, in display order.</summary>
    public List<int> GetAutoBenefitRewardTypes() =>
        [.. CrewIncome.StrengthBasedResources, ResourceTypeDefine.PHYSICAL, GetCommandValue(AUTOBENEFIT_COMMAN_DROP_KEY)];

    /// <summary>Returns how much of each resource the daily extra income would bring now.</summary>
    public OrderedDictionary<int, int> GetFastRewards() =>
        IncomeOf(GetAllMembers().Select(static member => HeroListManager.Instance.getHeroDataById(member.heroid)).OfType<BaseData>());

    internal OrderedDictionary<int, int> IncomeOf(IEnumerable<BaseData> heroes) => CrewIncome.Of(
        [.. heroes.Select(static hero => (hero.getValueInt32(ATTR_PROTOID), hero.getValueInt64(ATTR_FIGHTFORCE)))], OpenBands,
        static resource => auto_benefit_resource_ratio_proto.Instance.FindById(resource)!.rate_value, NumberOf);

    internal IEnumerable<auto_benefit_band_protoItem> OpenBands => auto_benefit_band_proto.Instance._table.Where(band => GetPositionIsOpen(band.openindex));

    public int GetCommandValue(string key) => NumberOf(key);

    public int GetAutoFlyInTime() => NumberOf(AUTOBENEFIT_COMMAN_FLYINTIME_KEY);

    public int GetAutoFlyStayTime() => NumberOf(AUTOBENEFIT_COMMAN_FLYSTAYTIME_KEY);

    public int GetAutoFlyTurnTime() => PartOfArrivalTime(AUTOBENEFIT_FLY_TURN_TIME_PERCENT);

    public int GetAutoFlyLandingTime() => PartOfArrivalTime(AUTOBENEFIT_FLY_TURN_LANDING_PERCENT);

    public AutoBenefitTimenodeVo? GetNextCollectTimeNode() => m_data.GetNextCollectTimeNode();

    public List<AutoBenefitTimenodeVo> GetAllCollectTimeNodes() => m_data.GetAllCollectTimeNodes();

    public List<AutoBenefitTimenodeVo> GetFlyOutTimeNodes() => m_flyoutTimeNodes;

    public AutoBenefitTimenodeVo? GetNextFlyOutTimeNode() => m_flyoutTimeNodes.Find(static node => node.SecondsLeft >= 0);

    public void RemoveFlyOutTimeNodes(AutoBenefitTimenodeVo node) => m_flyoutTimeNodes.Remove(node);

    // Handles the server's messages about the crew. Responses to requests contain no new data, since updates come in messages of their own.

    static AutoBenefitWnd? RiverWindow => PopWindowManager.Instance.getWndByname(WndNameDefine.AUTO_BENEFIT_WND) as AutoBenefitWnd;

    public void recv_auto_benefit_init_s2c(auto_benefit_init_s2c msg) => m_data.InitData(msg);

    public void recv_auto_benefit_reinit_s2c(auto_benefit_reinit_s2c msg)
    {
        m_data.ReInitData(msg);
        RiverWindow?.OnDataReplaced();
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
        Notify("AUTOBENEFIT_CHANGE_MEMBER_SUCCESS");

    /// <summary>Updates the crew. If the crew has different heroes now, calculates when each hero's boat leaves.</summary>
    public void recv_auto_benefit_members_update_s2c(auto_benefit_members_update_s2c msg)
    {
        var isOther = m_data.UpdateMembers(msg.members);
        if (isOther)
        {
            var (now, pause) = (ServerDataTimeManager.Instance.getCurrentTimeStamp(), GetAutoFlyStayTime());
            m_flyoutTimeNodes.Refill(msg.members.Select(static member => HeroListManager.Instance.getHeroDataById(member.heroid)).OfType<BaseData>()
                .Select((hero, i) => new AutoBenefitTimenodeVo(hero.getValueInt32(AttrKeyDefine.ATTR_PROTOID), now + i * pause)));
        }
        AUTOBENEFIT_MEMBER_CHANGE.Publish(isOther);
    }

    public void recv_auto_benefit_recv_success_s2c(auto_benefit_recv_success_s2c msg)
    {
        if (RiverWindow is { } river && river.GetIsBaseWndTriggerComplete()) river.FlyRewards(msg.rewards);
        Notify("AUTOBENEFIT_RECV_SUCCESS");
    }

    public void recv_auto_benefit_recv_fast_success_s2c(auto_benefit_recv_fast_success_s2c msg) =>
        Notify("AUTOBENEFIT_RECV_FAST_SUCCESS");

    public void recv_auto_benefit_collect_time_nodes_update_s2c(auto_benefit_collect_time_nodes_update_s2c msg)
    {
        m_data.UpdateCollectTimeNodes(msg.collect_time_nodes);
        AUTOBENEFIT_COLLECT_TIME_CHANGE.Publish();
    }
}
