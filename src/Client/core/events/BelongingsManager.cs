using static Client.Event;

namespace Client;

/// <summary>
/// Refreshes windows and other views after the player's belongings have changed, at most once per frame. Inactive views are only refreshed when they
/// become active.
/// </summary>
public sealed class BelongingsManager : BaseManager<BelongingsManager>
{
    /// <summary>
    /// The events that occur when the player or the player's belongings change. If you add a new type of belongings, add its events here, so that all
    /// windows are refreshed.
    /// </summary>
    static readonly Event[] events =
    [
        ITEM_ADD, ITEM_UPDATE, ITEM_DELETE, ITEM_ATTRCHANGE, BASE_CHANGEICPORT,
        HERO_NUMCHANGE, HERO_STATECHANEG, TREAT_UPDATE, TREAT_ADD, SALLY_UPDATE_LIST, SALLY_UPDATE_STATU,
        BUILDING_REINIT, BUILDING_ADD, BUILDING_DELETE, BUILDING_UPDATE, BUILDING_EFFECT_UPDATE,
        STAGE_TASK_UPDATE, STAGE_TASK_ADD, NEW_WINDOW_FUNCTION_UNLOCKED,
        GUILD_UPDATE, FLEXIBLE_POINT_UPDATE, FLEXIBLE_SHOPCHANGE, LINKAGE_UPDATESCORE, LINKAGE_ADDADVANCE, LIMIT_ADVENTURE_UPDATE_SCORE, MONTHCARD,
        EXPLORE_STUFF_ARMNEW_SUC, EXPLORE_STUFF_DISCARD_SUC,
        // Daily limits start again.
        TIMECHANGEEVENT,
    ];

    readonly List<Subscriber> subscribers = [];
    bool isAnyDue;

    public BelongingsManager()
    {
        Subscriptions.Add(Changed, events);
        // The last argument is true, so that the job also runs while the game is paused. Windows can be open during a pause.
        Global.schedulerMgr.register((_, _) => RefreshDue(), 0, true);
    }

    /// <summary>Schedules a refresh of all views. Call this after changes that have no event.</summary>
    public void Changed() => subscribers.ForEach(ScheduleRefresh);

    internal Subscriber Add(WoxComponent owner, Action refresh)
    {
        var follower = new Subscriber(owner, refresh);
        subscribers.Add(follower);
        return follower;
    }

    internal void Remove(Subscriber follower) => subscribers.Remove(follower);

    internal void ScheduleRefresh(Subscriber follower) => follower.IsDue = isAnyDue = true;

    void RefreshDue()
    {
        if (!isAnyDue) return;
        // Checks each view before its refresh, since the refresh of an earlier view may have removed it.
        foreach (var follower in subscribers.FindAll(static follower => follower.IsDue && follower.Owner.Node.ActiveInHierarchy))
        {
            if (!subscribers.Contains(follower)) continue;
            follower.IsDue = false;
            follower.Refresh();
        }
        isAnyDue = subscribers.Exists(static follower => follower.IsDue);
    }

    internal sealed class Subscriber(WoxComponent owner, Action refresh)
    {
        public WoxComponent Owner => owner;
        public Action Refresh => refresh;
        public bool IsDue { get; set; }
    }
}
