using static Client.ItemAttrKey;

namespace Client;

// Shows what the player has received.
public sealed partial class ItemManager
{
    const string RewardWnd = "BoxSuccessWnd";
    /// <summary>Seconds in which the answers to several claims come.</summary>
    const float Gathering = 0.5f;

    /// <summary>What several claims have brought so far; none while each is shown by itself.</summary>
    List<rw>? gathered;

    /// <summary>What would come later for the eye's sake comes at once: it is shown together with the rest.</summary>
    internal bool IsGathering => gathered is not null;

    /// <summary>Shows rewards once what was claimed has begun to leave its list; at once while those of several claims are gathered.</summary>
    internal static void ShowAfter(float seconds, Action show)
    {
        if (Instance.IsGathering) show();
        else GameStart.Instance.DelayCall(seconds, () =>
        {
            if (Global.isSessionOpen) show();
        });
    }

    /// <summary>A button that claims several prizes; it is there while more than one waits.</summary>
    internal static void OfferTogether(Node button, IEnumerable<Action> claims)
    {
        Action[] all = [.. claims];
        button.Active = all.Length > 1;
        button.OnClick(() => Instance.ClaimTogether(all));
    }

    /// <summary>Claims several prizes at one touch. What they bring is shown together.</summary>
    public void ClaimTogether(IEnumerable<Action> claims)
    {
        if (gathered is null) GameStart.Instance.DelayCall(Gathering, ShowGathered);
        gathered ??= [];
        foreach (var claim in claims) claim();
    }

    /// <summary>Shows a list of rewards, or keeps it for the common one.</summary>
    /// <param name="type">A <see cref="RewardGetDefine.RewardGetType"/>.</param>
    internal void OpenRewards(rw[] rewards, int type = (int)RewardGetDefine.RewardGetType.FROM_COMMON)
    {
        if (gathered is null || LeadsOn(type)) PopWindowManager.Instance.open(RewardWnd, [new BoxSuccessWndData(type, rewards)]);
        else gathered.AddRange(rewards);
    }

    void ShowGathered()
    {
        if (!Global.isSessionOpen || Instance != this) return;
        if (LoadingManager.Instance.Jobs.Any() || NetWorkManager.Instance.IsWaiting)
        {
            GameStart.Instance.DelayCall(Gathering, ShowGathered);
            return;
        }
        rw[] all = [.. gathered!.GroupBy(static reward => reward.protoid).Select(static same => new rw(same.Key, same.Sum(static reward => reward.count), 0))];
        gathered = null;
        // Claims may bring nothing, or be refused.
        if (all.Length > 0) OpenRewards(all);
    }

    /// <param name="type">A <see cref="RewardGetDefine.RewardGetType"/>.</param>
    public void ShowRewards(rw[]? rewards, int type = (int)RewardGetDefine.RewardGetType.FROM_COMMON)
    {
        if (rewards is not { Length: > 0 }) return;
        if (rewards.Length == 1 && gathered is null && !LeadsOn(type) && (OfferUse(rewards[0]) || ShowHonour(rewards[0]))) return;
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
        var slot = item.getValueInt32(ITEM_ATTR_SLOT);
        return PopWindowManager.Instance.open("MallInfoWnd",
            [new MallInfoData(item.getValueInt32(ITEM_ATTR_PROTO), 1, 0, reward.count, count => send_batch_item_c2s(slot, count), "", "", 0, MallInfoType.UseItem, "")]);
    }

    /// <summary>Titles and frames have a window of their own.</summary>
    static bool ShowHonour(rw reward)
    {
        var item = PictureOf(reward);
        return (ItemDefine.ItemType)item.getValueInt32(ITEM_ATTR_TYPE) is ItemDefine.ItemType.FRAME or ItemDefine.ItemType.TITLE
            && PopWindowManager.Instance.open("FrameItemWnd", [item]);
    }
}
