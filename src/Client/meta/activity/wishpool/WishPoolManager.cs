namespace Client;

/// <summary>Manages the wishing pool. Players can make a few wishes a day in their own town and some in other players' towns.</summary>
public sealed partial class WishPoolManager : BaseManager<WishPoolManager>
{
    readonly WishPoolData m_data = new();

    public WishPoolManager() => regist<WishPoolWnd>(WndNameDefine.WISH_POOL_WND);

    /// <summary>The reward of the last wish. It is held back until the animation has ended.</summary>
    internal DeferredRewards Reward { get; } = new();

    public int GetSelfLeftDoTimes() => Math.Max(0, wish_pool_cost_proto.Instance.Count - m_data.p_do_times);

    /// <summary>The price of the next wish in the player's own pool. If no wishes are left today, this is the price of the last one.</summary>
    public int GetSelfDoCostValue() => wish_pool_cost_proto.Instance.FindById(Math.Min(m_data.p_do_times + 1, wish_pool_cost_proto.Instance.Count))!.cost;

    public int GetOtherLeftDoTimes() => Math.Max(0, WishPoolDefine.Value(WishPoolDefine.MAX_TIMES_IN_OTHER_KEY) - m_data.p_do_other_roleids.Count);

    /// <summary>
    /// Whether the player has already made a wish in the given player's pool today. Another player's pool allows only one wish a day.
    /// </summary>
    internal bool HasWishedWith(long role) => m_data.p_do_other_roleids.Contains(role);

    public bool GetIsFree() => GetSelfLeftDoTimes() > 0 && GetSelfDoCostValue() == 0;

    public void recv_wish_pool_init_s2c(wish_pool_init_s2c msg) => m_data.InitData(msg.do_times, msg.do_other_roleids);
    public void recv_wish_pool_add_times_s2c(wish_pool_add_times_s2c msg) => m_data.p_do_times++;
    public void recv_wish_pool_add_other_roleid_s2c(wish_pool_add_other_roleid_s2c msg) => m_data.p_do_other_roleids.Add(msg.roleid);

    public void recv_wish_pool_reset_s2c(wish_pool_reset_s2c msg)
    {
        m_data.InitData(0, []);
        Event.WISHPOOL_RESET.Publish();
    }

    public void recv_wish_pool_do_success_s2c(wish_pool_do_success_s2c msg) =>
        Reward.Offer(msg.rewards, () => Event.WISHPOOL_DO_SUC_INSELF.Publish(msg));

    public void recv_wish_pool_do_in_other_success_s2c(wish_pool_do_in_other_success_s2c msg) =>
        Reward.Offer(msg.rewards, () => Event.WISHPOOL_DO_SUC_INOTHER.Publish(msg));
}

public sealed class WishPoolData
{
    public byte p_do_times;
    public List<long> p_do_other_roleids = [];

    public void InitData(byte times, long[] others) => (p_do_times, p_do_other_roleids) = (times, [.. others]);

    [ForScripts] public bool GetIsCanWishInHero(long roleId) =>
        !p_do_other_roleids.Contains(roleId) && p_do_other_roleids.Count < WishPoolDefine.Value(WishPoolDefine.MAX_TIMES_IN_OTHER_KEY);
}
