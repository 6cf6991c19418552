namespace Client;

public sealed partial class ExploreChapterWnd
{
    const int TipSize = 60;

    [Node("toppanel/lefttop/moveunvisible/passreward")] Node passreward;
    [Node("toppanel/lefttop/moveunvisible/passreward/rewardnode/itempos")] Node itempos;
    [Node("toppanel/lefttop/moveunvisible/passreward/rewardnode/progress")] Node progress;
    [Node("toppanel/lefttop/moveunvisible/passreward/rewardnode/progress/progressbar")] UIProgressBar progressbar;
    [Node("toppanel/lefttop/moveunvisible/passreward/rewardnode/progress/percentLb")] UILabel percentLb;
    [Node("toppanel/lefttop/moveunvisible/passreward/rewardnode/readyLb")] UILabel readyLb;

    BaseItemCell m_itemcell = null!;
    ItemVo? reward;

    /// <summary>The selected chapter's current task. Null if the player does not have this task.</summary>
    quest_protoItem? CurrentTask =>
        Explore.GetChapterCurrentTaskId(m_currentChooseChapterId, m_curChooseChapterDifficulty) is var task && TaskManager.Instance.GetTaskDataByProtoId(task) is not null
            ? quest_proto.Instance.FindById(task) : null;

    int RewardState => Explore.GetChapterPassRewardStatu(m_currentChooseChapterId, m_curChooseChapterDifficulty);

    protected override void initFixLb() => m_baseWndTitle!.setTitle(Text("EXPLORE_CHAPTER_TITLE_STR"));

    protected override void onInitLoadCompleted()
    {
        m_itemcell = itemCell.Create(itempos).Add<BaseItemCell>();
        (m_itemcell.is_needShowCount, m_itemcell.onClick) = (false, _ => OnClickReward());
    }

    // Starts the chapter's current task automatically if it can be done without playing a level.

    void _checkAotoChooseTask()
    {
        // Does nothing until the window is fully open, because the task's window would otherwise open behind it. This method is called again at that
        // time.
        if (CurrentTask is not { } task || !PopWindowManager.Instance.IsFullyOpen(MyWndname)) return;
        var what = task.param.FirstOrDefault();
        switch ((TaskDefine.TaskType)task.desType)
        {
            case TaskDefine.TaskType.EXPLORE_BOX:
                PopWindowManager.Instance.open(WndNameDefine.COMMON_BOX_REWARD_WND_NAME, [(int)RewardGetDefine.BoxRewardGetType.FROM_EXPLORE_BOX, what]);
                break;
            case TaskDefine.TaskType.DIALOG when what != 0:
                GuideManager.Instance.OpenTalkParagraph(what, () => Explore.send_explore_dialog_c2s(what));
                break;
            case TaskDefine.TaskType.DIALOG:
                Explore.send_explore_dialog_c2s(what);
                break;
        }
    }

    void initPassReward()
    {
        if (explore_chapter_proto.Instance.FindById(m_currentChooseChapterId)?.rewards[m_curChooseChapterDifficulty - 1].list is not [var proto, var count, ..])
            return;
        reward = ItemRow.Item(proto, count);
        m_itemcell.SetData(reward);
        RefreshOnChange(initPassRewardState, Event.EXPLORE_SECTION_PASS, Event.EXPLORE_CHAPTER_QUEST_UPDATE_PROGRESS, Event.EXPLORE_CHAPTER_QUEST_PASS_REWARD_RECV);
    }

    void initPassRewardState()
    {
        var state = (ExploreDefine.EXPLORE_CHAPTER_PASSREEARD_RECV_STATU)RewardState;
        passreward.Active = state != ExploreDefine.EXPLORE_CHAPTER_PASSREEARD_RECV_STATU.HADGOT;
        progress.Active = state == ExploreDefine.EXPLORE_CHAPTER_PASSREEARD_RECV_STATU.CANNOTGET;
        readyLb.Node.Active = state == ExploreDefine.EXPLORE_CHAPTER_PASSREEARD_RECV_STATU.CANGET;
        var perMille = Explore.GetChapterPassRewardProgress(m_currentChooseChapterId, m_curChooseChapterDifficulty);
        percentLb.Text = Text("COMMON_PERCENT_STR", perMille / 10);
        progressbar.Value = perMille / 1000f;
    }

    void OnClickReward()
    {
        if (reward is not { } item) return;
        if (RewardState == (int)ExploreDefine.EXPLORE_CHAPTER_PASSREEARD_RECV_STATU.CANGET)
            Explore.send_explore_recv_pass_rewards_c2s(m_currentChooseChapterId, m_curChooseChapterDifficulty);
        else if (item.getValueInt32(ItemAttrKey.ITEM_ATTR_TYPE) == (int)ItemDefine.ItemType.HERO)
        {
            var hero = item_proto.Instance.FindById(item.getValueInt32(ItemAttrKey.ITEM_ATTR_PROTO))!.use_param[0].list[0];
            HeroInfoManager.ShowGeneralInfo(BaseData.OfHero(hero));
        }
        else TipsManager.Instance.DirectOpenItemTip(item, m_itemcell.Node.Position, TipSize, TipSize, false, null, 0);
    }
}
