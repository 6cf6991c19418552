using static Client.Event;
using static Client.MainUIDefine;

namespace Client;

// The badges on the buttons. Each feature decides whether its button has one.
public sealed partial class MainUIWnd
{
    [Node("shownode/selfnode/BottomRight/pos/changeBtn/tipshownode/tips")] Node secretaryTips;

    [Node("shownode/selfnode/TopLeft/topleftpos/zombieBtn/nameLb")] UILabel siegeLb;

    Dictionary<string, (Node Dot, Func<bool> HasNews)> badges = [];

    /// <summary>If one of these badges is visible, the button that switches pages has a badge, too.</summary>
    static readonly string[] pageSwitchBadges = [EMAILTITLE, FRIENDTIP, AHIEVEMENT, GUILDTIP, HEROTIP];

    public void UpdateTips(string name, bool issingle)
    {
        if (name is MONTHCARDTips or ACTIVITYTIP) activities.UpdateTips();
        // Shows the boss's name on the button, so that the player notices the boss in time. The reward is lost when the boss leaves.
        if (name == ZOMBIETIP) siegeLb.Text = ZombieBossManager.Instance.NameOfBoss ?? Text("FUNC_10_NAME");
        if (!badges.TryGetValue(name, out var dot)) return;
        dot.Dot.Active = dot.HasNews();
        if (issingle && pageSwitchBadges.Contains(name)) UpdateSecretaryTip();
    }

    void UpdataAllUITips()
    {
        foreach (var name in badges.Keys) UpdateTips(name, false);
        activities.UpdateTips();
        UpdateSecretaryTip();
    }

    void UpdateSecretaryTip() => secretaryTips.Active = pageSwitchBadges.Any(name => badges[name].HasNews());

    void SubscribeToBadges()
    {
        secretaryTips.Add<MainUITipsTween>().Play();
        badges = new()
        {
            [EMAILTITLE] = (BadgeOf("email"), static () => MailManager.Instance.getHaveNewMail()),
            [AHIEVEMENT] = (BadgeOf("Achieve"), static () => TaskManager.Instance.GetAchieveMentTipShow()),
            [FIGHTTIP] = (BadgeOf("explore"), static () => ExploreManager.Instance.GetExploreTipShow()),
            [GUILDTIP] = (BadgeOf("guild"), static () => GuildManager.Instance.GetGuildTipShow()),
            [HEROTIP] = (BadgeOf("hero"), static () => HeroListManager.Instance.getCanChips()),
            [RECRUITTIP] = (BadgeOf("recruit"), static () => BarManager.Instance.GetNeedShowTip()),
            [FRIENDTIP] = (BadgeOf("friend"), static () => FriendManager.Instance.GetFriendTipShow()),
            [CHALLENGEENTRANCETIP] = (BadgeOf("fight"), static () => ExploreManager.Instance.GetChallengeEntranceTipShow()),
            [BUILDTIP] = (BadgeOf("build"), static () => BuildingManager.Instance.GetHadCanCreateBuildingTip()),
            [ZOMBIETIP] = (zombieBtn.Child("tips"), static () => ZombieManager.Instance.GetNeedShowTip()),
            [ZOMBIEFRIENDTIP] = (zomfriendBtn.Child("tips"), static () => ZombieBossManager.Instance.GetNeedShowTip()),
            [VISITTIP] = (visitBtn.Child("tips"), static () => BuildingInfoManager.Instance.HasCoins),
        };
        Follow(AttrKeyDefine.ATTR_SELF_ACHIEVE_POINT, () => UpdateTips(AHIEVEMENT, true));
        Follow(AttrKeyDefine.ATTR_LEVEL, () => UpdateTips(FIGHTTIP, true));
        UpdateTipsOn(FIGHTTIP, EXPLORE_ADD_CHAPTER_QUEST, EXPLORE_CHAPTER_QUEST_UPDATE_PROGRESS, EXPLORE_CHAPTER_QUEST_PASS_REWARD_RECV);
        UpdateTipsOn(AHIEVEMENT, TASK_ADD, TASK_DELETE, TASK_UPDATE, ACHIEVE_ADD, HEROTASK_ADD, HEROTASK_DELETE, HEROTASK_UPDATE);
        UpdateTipsOn(EMAILTITLE, MAIL_ARRIVE, MAIL_READ, MAIL_DELETE, MAIL_DELETEALL);
        UpdateTipsOn(GUILDTIP, GUILD_APPLYUNM, GUILD_UPDATE);
        UpdateTipsOn(FRIENDTIP, FRIENFRECEIVE_ADD, FRIENFRECEIVE_DELATE, FRIEND_UPDATE, CHAT_NEW, CHAT_OLD);
        Subscribe(ITEM_ADD, item => OnItemChange(item.getValueInt32(ItemAttrKey.ITEM_ATTR_PROTO)));
        Subscribe(ITEM_DELETE, (_, protoid) => OnItemChange(protoid));
        Subscribe(ITEM_UPDATE, (_, _, protoid) => OnItemChange(protoid));
    }

    Node BadgeOf(string button) => Button(button).Child("tips");

    void UpdateTipsOn(string name, params Event[] events) => Subscribe(() => UpdateTips(name, true), events);

    void OnItemChange(int? protoid)
    {
        if (protoid is not { } proto) return;
        if (ItemUtil.CheckItemType(proto, (int)ItemDefine.ItemType.HERO_CHIP)) UpdateTips(HEROTIP, true);
        if (proto == BarManager.Instance.GetCommonValue("1")) UpdateTips(RECRUITTIP, true);
    }
}
