namespace Client;

/// <summary>A loan hero: the goals, the reward, and the buttons for fighting together and for sending the hero home.</summary>
[Template("Adventure/AssistantCell")]
public sealed partial class AdventureAssistantCell : NewQorBaseCell<AdventureAssistVo>
{
    const int GoalHeight = 40, GoalCount = 4;
    const float GiftSize = 0.8f;

    [Node("heropos")] Node heropos;
    [Node("heropos/newtag")] Node newtag;
    [Node("nameLb")] UILabel nameLb;
    [Node("targetnode/titlebgsp/titleLb")] UILabel hopesLb;
    [Node("targetnode/targetpos")] Node targetpos;
    [Node("targetnode/TargetCell")] Node targetCell;
    [Node("rewardnode/titlebgsp/titleLb")] UILabel giftLb;
    [Node("rewardnode/rewardpos")] Node rewardpos;
    [Node("actionnode/leftpos")] Node leftpos;
    [Node("actionnode/middlepos")] Node middlepos;
    [Node("actionnode/challengeBtn")] Node finBtn;
    [Node("actionnode/challengeBtn/btnLb")] UILabel finLb;
    [Node("actionnode/rechallengeBtn")] UISprite fightBtn;
    [Node("actionnode/rechallengeBtn/btnLb")] UILabel fightLb;
    [Node("actionnode/rechallengeBtn/cost/costsp")] Node costsp;
    [Node("actionnode/rechallengeBtn/cost/costLb")] PriceLabel costLb;
    [Node("actionnode/rechallengeBtn/lefttimes")] Node lefttimes;
    [Node("actionnode/rechallengeBtn/lefttimes/lefttimeLb")] UILabel lefttimeLb;

    AdventureAssistantTargetCell[] m_targetcells = [];
    BaseHeroSelectCell m_hero = null!;
    BaseItemCell m_rewardCell = null!;

    static AdventureManager Towers => AdventureManager.Instance;

    instance_explore_level_protoItem? Level => instance_explore_level_proto.Instance.FindById(m_data.p_id);
    AdventureEntranceVo? Entrance => Level is { } level ? Towers.GetEntranceData(level.own_id) : null;

    public override object GetDataId() => m_data.p_id;

    public void SetBaseHeroPrefab(Template select, Template half, Template item)
    {
        m_hero = select.Create(heropos).Add<BaseHeroSelectCell>();
        m_hero.Node.SiblingIndex = 0;
        m_hero.setheroCellGo(half);
        m_hero.ShowTreatState(true);
        m_hero.ShowNormalState(true);
        m_hero.p_onClickCellFunc = HeroInfoManager.ShowGeneralInfo;
        var gift = item.Create(rewardpos);
        gift.LocalScale = new Vector3(GiftSize);
        m_rewardCell = gift.Add<BaseItemCell>();
        m_rewardCell.is_needShowCount = true;
    }

    protected override void initCell()
    {
        var help = adventure_assist_proto.Instance.FindById(m_data.p_assist_id);
        nameLb.Text = Text(help?.name_key);
        if (m_data.ToHero() is { } hero) m_hero.SetData(hero);
        AdventureAssistTargetVo[] goals = [.. m_data.p_targets, new(m_data.p_targets)];
        foreach (var (i, cell) in m_targetcells.Index())
        {
            cell.Node.Active = i < goals.Length;
            if (cell.Node.Active) cell.SetData(goals[i]);
        }
        m_rewardCell.SetData(ItemRow.Item(help?.item_protoId ?? 0, m_data.p_max_count));
        initChallengeState();
        UpdateIsNew();
        if (m_data.GetIsNew()) Towers.send_adventure_assist_check_c2s(m_data.p_id);
    }

    public void UpdateIsNew() => newtag.Active = m_data.GetIsNew();

    public override void OnCellPosFinish(int showIndex) => Node.GetOrAdd<QorPlayAnimtion>().PlayAndReset("AdventureAssistantWnd", null);

    protected override void registEvent()
    {
        m_targetcells = [.. Enumerable.Range(0, GoalCount).Select(MakeGoal)];
        costsp.GetOrAdd<BaseResTips>().setProtoId(ResourceTypeDefine.PHYSICAL, 0, true);
        (hopesLb.Text, giftLb.Text) = (Text("ADVENTURE_ASSISTANT_TARGET_STR"), Text("Common_Reward_Str"));
        finBtn.OnClick(onClickFinChallenge);
        fightBtn.Node.OnClick(onClickChallenge);
    }

    AdventureAssistantTargetCell MakeGoal(int index)
    {
        var node = targetCell.Clone(targetpos);
        (node.Active, node.LocalPosition) = (true, new Vector3(0, -GoalHeight * index, 0));
        return node.Add<AdventureAssistantTargetCell>();
    }

    void initChallengeState()
    {
        finLb.Text = Text(m_data.GetIsHadCanGetReward() ? "ADVENTURE_ASSISTANT_FINCHALLENGE_STR" : "ADVENTURE_ASSISTANT_QUITCHALLENGE_STR");
        var left = GameUtils.getCommanValue(CommonValueDefine.COMMON_ADVENTURE_ASSIST_TIMES) - m_data.p_fight_times;
        var isOpen = Entrance?.GetIsRealOpen() == true;
        // Hides the button if the hero has no fights left or has reached all goals. This does not depend on whether the tower is open.
        fightBtn.Node.Active = left > 0 && !m_data.GetIsFin();
        lefttimes.Active = isOpen;
        if (isOpen)
        {
            UIUtils.setSpNormal(fightBtn);
            fightLb.Text = Text(m_data.p_fight_times > 0 ? "ADVENTURE_ASSISTANT_RECHALLENGE_STR" : "ADVENTURE_ASSISTANT_CHALLENGE_STR");
            lefttimeLb.Text = Text("ADVENTURE_ASSISTANT_LEFT_TIMES_STR", left);
        }
        else
        {
            UIUtils.setSpGray(fightBtn);
            fightLb.Text = Text("ADVENTURE_OPEN_LEFT_TIME_STR", ServerDataTimeManager.Instance.getHaveDayInfoTime(Entrance?.GetLeftTime() ?? 0));
        }
        finBtn.LocalPosition = (fightBtn.Node.Active ? leftpos : middlepos).LocalPosition;
        costLb.Show(ResourceTypeDefine.PHYSICAL, Level?.cost_res ?? 0);
    }

    void onClickChallenge()
    {
        if (Entrance?.GetIsRealOpen() == true) Towers.send_adventure_assist_fight_c2s(m_data.p_id);
        else NotifyError("ADVENTURE_LEVEL_UP_OPEN_TIP");
    }

    /// <summary>Sends the hero home and claims the reward, if there is one. Asks for confirmation if some goals have not been reached.</summary>
    void onClickFinChallenge()
    {
        var id = m_data.p_id;
        if (m_data.GetIsFin()) Towers.send_adventure_assist_finish_c2s(id);
        else if (m_data.GetIsHadCanGetReward()) Confirm("ADVENTURE_ASSISTANT_UNFIN_TIP", () => Towers.send_adventure_assist_finish_c2s(id));
        else Confirm("ADVENTURE_ASSISTANT_QUIT_TIP", () => Towers.send_adventure_assist_give_up_c2s(id));
    }

    static void Confirm(string text, Action yes) => DialogManager.Instance.showDialog(Text(text), _ => yes());
}

[Template("Adventure/HopeRow")]
public sealed partial class AdventureAssistantTargetCell : WoxComponent
{
    [Node] UISprite bgsp;
    [Node] UISprite finishtagsp;
    [Node] UILabel nameLb;
    [Node("reward/addLb")] UILabel addLb;

    public void SetData(AdventureAssistTargetVo target)
    {
        nameLb.Text = target.GetDesStr();
        var isDone = target.GetIsFin();
        (bgsp.SpriteName, finishtagsp.SpriteName) = isDone ? ("jiugongge_renwuwancheng", "icon_queding1") : ("jiugongge_renwuweiwancheng", "icon_ditou");
        finishtagsp.Color = nameLb.Color = addLb.Color = isDone ? ColorDefine.NORMALWHITE : ColorDefine.UnFinishConditionColor;
    }
}
