using static Client.Event;
using static Client.MainUIDefine;

namespace Client;

// The badges on the buttons. Each feature decides whether its button has one.
public sealed partial class MainUIWnd
{
    [Node("shownode/selfnode/BottomRight/pos/changeBtn/tipshownode/tips")] Node secretaryTips;

    [Node("shownode/selfnode/TopLeft/topleftpos/zombieBtn/nameLb")] UILabel siegeLb;

    Dictionary<string, (Node Dot, Func<bool> HasNews)> dots = [];

    /// <summary>If one of these badges is visible, the button that switches pages has a badge, too.</summary>
    static readonly string[] told = [EMAILTITLE, FRIENDTIP, AHIEVEMENT, GUILDTIP, HEROTIP];

    public void UpdateTips(string name, bool issingle)
    {
        if (name is MONTHCARDTips or ACTIVITYTIP) activities.UpdateTips();
        // Shows the boss's name on the button, since the player may not have heard of the boss. Its reward is lost when it leaves.
        if (name == ZOMBIETIP) siegeLb.Text = ZombieBossManager.Instance.NameOfBoss ?? Text("FUNC_10_NAME");
        if (!dots.TryGetValue(name, out var dot)) return;
        dot.Dot.Active = dot.HasNews();
        if (issingle && told.Contains(name)) UpdateSecretaryTip();
    }

    void UpdataAllUITips()
    {
        foreach (var name in dots.Keys) UpdateTips(name, false);
        activities.UpdateTips();
        UpdateSecretaryTip();
    }

    void UpdateSecretaryTip() => secretaryTips.Active = told.Any(name => dots[name].HasNews());

    void SubscribeToBadges()
    {
        secretaryTips.Add<MainUITipsTween>().Play();
        dots = new()
        {
            [EMAILTITLE] = (DotOf("email"), static () => MailManager.Instance.getHaveNewMail()),
            [AHIEVEMENT] = (DotOf("Achieve"), static () => TaskManager.Instance.GetAchieveMentTipShow()),
            [FIGHTTIP] = (DotOf("explore"), static () => ExploreManager.Instance.GetExploreTipShow()),
            [GUILDTIP] = (DotOf("guild"), static () => GuildManager.Instance.GetGuildTipShow()),
            [HEROTIP] = (DotOf("hero"), static () => HeroListManager.Instance.getCanChips()),
            [RECRUITTIP] = (DotOf("recruit"), static () => BarManager.Instance.GetNeedShowTip()),
            [FRIENDTIP] = (DotOf("friend"), static () => FriendManager.Instance.GetFriendTipShow()),
            [CHALLENGEENTRANCETIP] = (DotOf("fight"), static () => ExploreManager.Instance.GetChallengeEntranceTipShow()),
            [BUILDTIP] = (DotOf("build"), static () => BuildingManager.Instance.GetHadCanCreateBuildingTip()),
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
        Subscribe(ITEM_ADD, item => OnItem(item.getValueInt32(ItemAttrKey.ITEM_ATTR_PROTO)));
        Subscribe(ITEM_DELETE, (_, protoid) => OnItem(protoid));
        Subscribe(ITEM_UPDATE, (_, _, protoid) => OnItem(protoid));
    }

    Node DotOf(string button) => Button(button).Child("tips");

    void UpdateTipsOn(string name, params Event[] events) => Subscribe(() => UpdateTips(name, true), events);

    void OnItem(int? protoid)
    {
        if (protoid is not { } proto) return;
        if (ItemUtil.CheckItemType(proto, (int)ItemDefine.ItemType.HERO_CHIP)) UpdateTips(HEROTIP, true);
        if (proto == BarManager.Instance.GetCommonValue("1")) UpdateTips(RECRUITTIP, true);
    }
}
