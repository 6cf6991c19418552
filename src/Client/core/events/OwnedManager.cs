using static Client.Event;

namespace Client;

/// <summary>
/// Refreshes what shows the player's belongings when they have changed: once a frame, however much came at a time, and
/// only what is in sight. The rest follows when it is seen again.
/// </summary>
public sealed class OwnedManager : BaseManager<OwnedManager>
{
    /// <summary>Tells that something about the player is another. What is new among his belongings adds its event here, and every window follows it.</summary>
    static readonly Event[] news =
    [
        ITEM_ADD, ITEM_UPDATE, ITEM_DELETE, ITEM_ATTRCHANGE, BASE_CHANGEICPORT,
        HERO_NUMCHANGE, HERO_STATECHANEG, TREAT_UPDATE, TREAT_ADD, SALLY_UPDATE_LIST, SALLY_UPDATE_STATU,
        BUILDING_REINIT, BUILDING_ADD, BUILDING_DELETE, BUILDING_UPDATE, BUILDING_EFFECT_UPDATE,
        STAGE_TASK_UPDATE, STAGE_TASK_ADD, NEW_WINDOW_FUNCTION_UNLOCKED,
        GUILD_UPDATE, FLEXIBLE_POINT_UPDATE, FLEXIBLE_SHOPCHANGE, LINKAGE_UPDATESCORE, LINKAGE_ADDADVANCE, LIMIT_ADVENTURE_UPDATE_SCORE, MONTHCARD,
        EXPLORE_STUFF_ARMNEW_SUC, EXPLORE_STUFF_DISCARD_SUC,
    ];

    readonly List<Follower> followers = [];
    bool isAnyDue;

    public OwnedManager()
    {
        Subscriptions.Add(Changed, news);
        // Windows also stand while the game is held.
        Global.schedulerMgr.register((_, _) => RefreshDue(), 0, true);
    }

    /// <summary>For what changes without an event.</summary>
    public void Changed() => followers.ForEach(Expect);

    internal Follower Add(WoxComponent owner, Action refresh)
    {
        var follower = new Follower(owner, refresh);
        followers.Add(follower);
        return follower;
    }

    internal void Remove(Follower follower) => followers.Remove(follower);

    /// <summary>What it shows is old.</summary>
    internal void Expect(Follower follower) => follower.IsDue = isAnyDue = true;

    void RefreshDue()
    {
        if (!isAnyDue) return;
        // A refresh may make or end others.
        foreach (var follower in followers.FindAll(static follower => follower.IsDue && follower.Owner.Node.ActiveInHierarchy))
        {
            if (!followers.Contains(follower)) continue;
            follower.IsDue = false;
            follower.Refresh();
        }
        isAnyDue = followers.Exists(static follower => follower.IsDue);
    }

    internal sealed class Follower(WoxComponent owner, Action refresh)
    {
        public WoxComponent Owner => owner;
        public Action Refresh => refresh;
        public bool IsDue { get; set; }
    }
}
