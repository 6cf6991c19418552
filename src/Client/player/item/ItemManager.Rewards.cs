using static Shared.ItemAttrKey;

namespace Client;

public sealed partial class ItemManager
{
    /// <summary>The time to wait for the servers' responses after several rewards were claimed together, in seconds.</summary>
    const float GatherDelay = 0.5f;
    /// <summary>The time between two checks for further rewards, in seconds.</summary>
    const float CheckInterval = 0.1f;

    /// <summary>The rewards collected so far, while several are being claimed together. Null if each reward is shown separately.</summary>
    List<rw>? gatheredRewards;
    /// <summary>
    /// The number of collected rewards before the latest claims. If the number is still the same afterwards, these claims brought no rewards.
    /// </summary>
    int previousCount;
    /// <summary>Each function returns one action for each reward that can currently be claimed. The action claims the reward.</summary>
    readonly List<Func<IEnumerable<Action>>> claimSources = [];

    /// <summary>The number of reward popups that wait for an animation to end.</summary>
    int delayedRewards;

    internal bool IsRewardPopupPending => delayedRewards > 0 || gatheredRewards is not null;

    /// <summary>Shows rewards after a delay, so that the player first sees the animation that leads to them.</summary>
    /// <param name="show">Called instead of opening the usual popup.</param>
    internal void ShowAfter(float seconds, rw[] rewards, Action<rw[]>? show = null)
    {
        if (rewards.Length == 0 && show is null || TryGather(rewards)) return;
        delayedRewards++;
        GameStart.Instance.DelayCall(seconds, () =>
        {
            delayedRewards--;
            if (!Global.isSessionOpen || Instance != this) return;
            if (show is null) ShowRewards(rewards);
            else show(rewards);
        });
    }

    /// <summary>
    /// If several rewards are being claimed together, adds the given ones to them and returns true. Otherwise returns false, and the caller must show
    /// the given rewards.
    /// </summary>
    internal bool TryGather(rw[] rewards)
    {
        gatheredRewards?.AddRange(rewards);
        return gatheredRewards is not null;
    }

    /// <summary>Sets up a button that claims several rewards together. The button is only visible if more than one reward can be claimed.</summary>
    /// <param name="claims">Returns one action for each reward that can currently be claimed. The action claims the reward.</param>
    internal static void SetUpClaimAllButton(Node button, Func<IEnumerable<Action>> claims)
    {
        button.Active = claims().Skip(1).Any();
        button.OnClick(() => Instance.ClaimAll(claims));
    }

    /// <summary>Claims several rewards, and then all rewards that become available through these claims. Shows all of them in one popup.</summary>
    public void ClaimAll(Func<IEnumerable<Action>> claims)
    {
        if (gatheredRewards is null)
        {
            (gatheredRewards, previousCount) = ([], 0);
            claimSources.Clear();
            GameStart.Instance.DelayCall(GatherDelay, ShowGathered);
        }
        claimSources.Add(claims);
        Claim(claims());
    }

    static int Claim(IEnumerable<Action> claims)
    {
        Action[] all = [.. claims];
        foreach (var claim in all) claim();
        return all.Length;
    }

    /// <summary>
    /// Claims rewards that have become available. Returns false if there are none. Also returns false if the last claims brought no rewards, because
    /// the servers have refused these claims and would refuse them again.
    /// </summary>
    bool ClaimNext()
    {
        if (gatheredRewards!.Count == previousCount) return false;
        previousCount = gatheredRewards.Count;
        // If the player taps the button twice, the list contains two functions that return the same rewards. To claim these rewards only once, this
        // stops at the first function that returns any.
        return claimSources.Exists(static offer => Claim(offer()) > 0);
    }

    /// <summary>
    /// Shows rewards in a popup. While the player is claiming several rewards together, only collects the rewards, so that one popup can show all of
    /// them.
    /// </summary>
    /// <param name="type">A <see cref="RewardGetDefine.RewardGetType"/>.</param>
    internal void OpenRewards(rw[] rewards, int type = (int)RewardGetDefine.RewardGetType.FROM_COMMON)
    {
        if (ContinuesGame(type) || !TryGather(rewards))
            PopWindowManager.Instance.open(WndNameDefine.BOX_REWARD_SUCCESS_WND, [new BoxSuccessWndData(type, rewards)]);
    }

    void ShowGathered()
    {
        if (!Global.isSessionOpen || Instance != this) return;
        if (LoadingManager.Instance.ActiveTypes.Any() || NetWorkManager.Instance.IsWaiting || ClaimNext())
        {
            GameStart.Instance.DelayCall(CheckInterval, ShowGathered);
            return;
        }
        rw[] all = [.. gatheredRewards!.GroupBy(static reward => reward.protoid).Select(static same => new rw(same.Key, same.Sum(static reward => reward.count), 0))];
        gatheredRewards = null;
        // Shows nothing if there are no rewards, since the servers may have refused all claims.
        if (all.Length > 0) TaskManager.ShowRewards(all);
    }

    /// <param name="type">A <see cref="RewardGetDefine.RewardGetType"/>.</param>
    public void ShowRewards(rw[]? rewards, int type = (int)RewardGetDefine.RewardGetType.FROM_COMMON)
    {
        if (rewards is not { Length: > 0 }) return;
        if (!ContinuesGame(type) && (TryGather(rewards) || rewards is [var only] && (OfferUse(only) || ShowTitleOrFrame(only)))) return;
        OpenRewards(rewards, type);
    }

    /// <summary>
    /// Returns an item for displaying a reward: a copy of the item in the bag or, if it is not there, an item made from the table row.
    /// </summary>
    internal static ItemVo DisplayItemOf(rw reward)
    {
        if (reward.itemid != 0 && Instance.getItemData(reward.itemid)?.CloneItem() is { } own)
        {
            own.update(ITEM_ATTR_COUNT, reward.count);
            return own;
        }
        return ItemRow.Item(reward.protoid, reward.count);
    }

    /// <summary>Whether the game only continues when the popup is closed. Such a popup must always be shown.</summary>
    static bool ContinuesGame(int type) => (RewardGetDefine.RewardGetType)type is RewardGetDefine.RewardGetType.FROM_EXPLORE_COLLECT
        or RewardGetDefine.RewardGetType.FROM_TIDE_CLEAN_CORPSE or RewardGetDefine.RewardGetType.FROM_INSTANCE_PASS
        or RewardGetDefine.RewardGetType.FROM_BARSCORE or RewardGetDefine.RewardGetType.FROM_EXPEDITIONFINAL;

    /// <summary>If the only reward is a box that offers a choice, opens the box and returns true.</summary>
    public bool OfferChoice(rw[] rewards) => rewards is [var only] && getItemDataByProto(only.protoid) is [var box, ..] && OpenBox(box);

    static bool OpenBox(ItemVo item) =>
        item.getValueInt32(ITEM_ATTR_TYPE) == (int)ItemDefine.ItemType.CHOOSEBOX && PopWindowManager.Instance.open(WndNameDefine.ITEMCHOOSE_WND, [item]);

    /// <summary>
    /// Offers to use the received item immediately. If the item allows it, the player can use several at once. Returns false if the item cannot be
    /// used.
    /// </summary>
    bool OfferUse(rw reward)
    {
        if (getItemData(reward.itemid) is not { } item || !item.getIsCanUseable()) return false;
        if (OpenBox(item)) return true;
        var (slot, max) = (item.getValueInt32(ITEM_ATTR_SLOT), item.getValueInt32(ITEM_ATTR_CANBATCHUSE) == 0 ? 1 : reward.count);
        return PopWindowManager.Instance.open(WndNameDefine.MALLINFO_WND,
            [new MallInfoData(item.getValueInt32(ITEM_ATTR_PROTO), 1, 0, max, count => send_batch_item_c2s(slot, count), "", "", 0, MallInfoType.UseItem, "")]);
    }

    /// <summary>Opens the special window for a title or a frame. Returns false for other rewards.</summary>
    static bool ShowTitleOrFrame(rw reward)
    {
        var item = DisplayItemOf(reward);
        return (ItemDefine.ItemType)item.getValueInt32(ITEM_ATTR_TYPE) is ItemDefine.ItemType.FRAME or ItemDefine.ItemType.TITLE
            && PopWindowManager.Instance.open(WndNameDefine.FRAMENITEM_WND, [item]);
    }
}
