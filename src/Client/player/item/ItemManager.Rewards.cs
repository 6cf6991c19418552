using static Client.ItemAttrKey;

namespace Client;

// Shows what the player has received.
public sealed partial class ItemManager
{
    const string RewardWnd = "BoxSuccessWnd";
    /// <summary>Seconds in which the answers to several claims come, and between two looks at what they have led to.</summary>
    const float Gathering = 0.5f, NextStep = 0.1f;

    /// <summary>What several claims have brought so far; none while each is shown by itself.</summary>
    List<rw>? gathered;
    /// <summary>What of it had come when something was last claimed.</summary>
    int looked;
    /// <summary>Tell what can be claimed with what has been.</summary>
    readonly List<Func<IEnumerable<Action>>> offers = [];

    /// <summary>How many rewards wait for the end of a movement.</summary>
    int awaited;

    /// <summary>The player is about to see what he has received.</summary>
    internal bool AreRewardsAhead => awaited > 0 || gathered is not null;

    /// <summary>Shows rewards once something has been seen of what they are for: a stamp falls, or a row leaves its list.</summary>
    /// <param name="show">In place of the usual popup.</param>
    internal void ShowAfter(float seconds, rw[] rewards, Action<rw[]>? show = null)
    {
        if (rewards.Length == 0 && show is null || Gather(rewards)) return;
        awaited++;
        GameStart.Instance.DelayCall(seconds, () =>
        {
            awaited--;
            if (!Global.isSessionOpen || Instance != this) return;
            if (show is null) ShowRewards(rewards);
            else show(rewards);
        });
    }

    /// <summary>Keeps what one of several claims has brought for the popup that shows all of it. False when each is shown by itself.</summary>
    internal bool Gather(rw[] rewards)
    {
        gathered?.AddRange(rewards);
        return gathered is not null;
    }

    /// <summary>A button that claims several prizes; it is there while more than one waits.</summary>
    /// <param name="claims">All that can be claimed at the moment.</param>
    internal static void OfferTogether(Node button, Func<IEnumerable<Action>> claims)
    {
        button.Active = claims().Skip(1).Any();
        button.OnClick(() => Instance.ClaimTogether(claims));
    }

    /// <summary>Claims several prizes at one touch, and those that can be claimed only then. What they bring is shown together.</summary>
    public void ClaimTogether(Func<IEnumerable<Action>> claims)
    {
        if (gathered is null)
        {
            (gathered, looked) = ([], 0);
            offers.Clear();
            GameStart.Instance.DelayCall(Gathering, ShowGathered);
        }
        offers.Add(claims);
        Claim(claims());
    }

    static int Claim(IEnumerable<Action> claims)
    {
        Action[] all = [.. claims];
        foreach (var claim in all) claim();
        return all.Length;
    }

    /// <summary>The next steps of series. Where the last ones have brought nothing, something is refused, and would be for ever.</summary>
    bool ClaimNext()
    {
        if (gathered!.Count == looked) return false;
        looked = gathered.Count;
        // One at a time: after a second touch of the button they tell of the same prizes.
        return offers.Exists(static offer => Claim(offer()) > 0);
    }

    /// <summary>Shows a list of rewards, or keeps it for the common one.</summary>
    /// <param name="type">A <see cref="RewardGetDefine.RewardGetType"/>.</param>
    internal void OpenRewards(rw[] rewards, int type = (int)RewardGetDefine.RewardGetType.FROM_COMMON)
    {
        if (LeadsOn(type) || !Gather(rewards)) PopWindowManager.Instance.open(RewardWnd, [new BoxSuccessWndData(type, rewards)]);
    }

    void ShowGathered()
    {
        if (!Global.isSessionOpen || Instance != this) return;
        if (LoadingManager.Instance.ActiveTypes.Any() || NetWorkManager.Instance.IsWaiting || ClaimNext())
        {
            GameStart.Instance.DelayCall(NextStep, ShowGathered);
            return;
        }
        rw[] all = [.. gathered!.GroupBy(static reward => reward.protoid).Select(static same => new rw(same.Key, same.Sum(static reward => reward.count), 0))];
        gathered = null;
        // Claims may bring nothing, or be refused.
        if (all.Length > 0) TaskManager.ShowRewards(all);
    }

    /// <param name="type">A <see cref="RewardGetDefine.RewardGetType"/>.</param>
    public void ShowRewards(rw[]? rewards, int type = (int)RewardGetDefine.RewardGetType.FROM_COMMON)
    {
        if (rewards is not { Length: > 0 }) return;
        if (!LeadsOn(type) && (Gather(rewards) || rewards is [var only] && (OfferUse(only) || ShowHonour(only)))) return;
        OpenRewards(rewards, type);
    }

    /// <summary>A reward as it is shown: like the piece in the bag that it names, else by its row.</summary>
    internal static ItemVo PictureOf(rw reward)
    {
        if (reward.itemid != 0 && Instance.getItemData(reward.itemid)?.CloneItem() is { } own)
        {
            own.update(ITEM_ATTR_COUNT, reward.count);
            return own;
        }
        var picture = new ItemVo();
        picture.initDataByProtoId(reward.protoid, reward.count, 0);
        return picture;
    }

    public void openAmuletInfo()
    {
        if (getItemListByType((int)ItemDefine.ItemType.AMULET) is [var first, ..]) PopWindowManager.Instance.open("AmuletInfoWnd", [first]);
    }

    public void OpenSpecialWnd(List<ItemVo> chooselist) => PopWindowManager.Instance.open("BuildCompleteWnd", [chooselist, true]);

    /// <summary>What goes on when the popup closes needs the popup.</summary>
    static bool LeadsOn(int type) => (RewardGetDefine.RewardGetType)type is RewardGetDefine.RewardGetType.FROM_EXPLORE_COLLECT
        or RewardGetDefine.RewardGetType.FROM_TIDE_CLEAN_CORPSE or RewardGetDefine.RewardGetType.FROM_INSTANCE_PASS
        or RewardGetDefine.RewardGetType.FROM_BARSCORE or RewardGetDefine.RewardGetType.FROM_EXPEDITIONFINAL;

    /// <summary>A single box opens at once, so that the player chooses what is in it. False when there is none.</summary>
    public bool OfferChoice(rw[] rewards) => rewards is [var only] && getItemDataByProto(only.protoid) is [var box, ..] && OpenBox(box);

    static bool OpenBox(ItemVo item) => item.getValueInt32(ITEM_ATTR_TYPE) == (int)ItemDefine.ItemType.CHOOSEBOX && PopWindowManager.Instance.open(WndNameDefine.ITEMCHOOSE_WND, [item]);

    /// <summary>A single thing that can be used is offered for use at once.</summary>
    bool OfferUse(rw reward)
    {
        if (getItemData(reward.itemid) is not { } item || !item.getIsCanUseable()) return false;
        if (OpenBox(item)) return true;
        var (slot, max) = (item.getValueInt32(ITEM_ATTR_SLOT), item.getValueInt32(ITEM_ATTR_CANBATCHUSE) == 0 ? 1 : reward.count);
        return PopWindowManager.Instance.open("MallInfoWnd",
            [new MallInfoData(item.getValueInt32(ITEM_ATTR_PROTO), 1, 0, max, count => send_batch_item_c2s(slot, count), "", "", 0, MallInfoType.UseItem, "")]);
    }

    /// <summary>Titles and frames have a window of their own.</summary>
    static bool ShowHonour(rw reward)
    {
        var item = PictureOf(reward);
        return (ItemDefine.ItemType)item.getValueInt32(ITEM_ATTR_TYPE) is ItemDefine.ItemType.FRAME or ItemDefine.ItemType.TITLE
            && PopWindowManager.Instance.open("FrameItemWnd", [item]);
    }
}
