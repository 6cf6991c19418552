/*
 * Shows the outposts of the group's current entrance side by side and starts a fight when the
 * player taps a boss that is still standing. The window builds one GroupChallengeChooseCell per
 * outpost, and each cell loads its model and plays the animation that fits the outpost's state. A
 * tap locks all cells through the window, plays the attack, and after a short delay unlocks them
 * and requests the fight. The window's arguments decide whether a start notice or a boss's death
 * is shown.
 */
namespace Client;

/// <summary>Shows the outposts of Undertown. Each outpost shows its boss until it is beaten.</summary>
public sealed partial class GroupChallengeChooseWnd : BaseWnd
{
    const int CellWidth = 438;

    /// <summary>Whether the group has just finished its preparation. If so, an animation announces the start.</summary>
    [Argument] bool m_isfromprepare = false;
    /// <summary>Whether the player has just returned from a battle. If so, <see cref="m_isfromlevelId"/> is the ID of the battle's level.</summary>
    [Argument] bool m_isfromselfbattle = false;
    [Argument] int m_isfromlevelId = 0;
    [Node("top")] Node m_topform;
    [Node("infonode/lefttimeLb")] UILabel m_lefttimeLb;
    [Node("infonode/startpos")] Node m_startpos;
    [Node("infonode/startpos/BossCell")] Node m_bossCellGo;
    [Node("infonode/chatBtn")] Node m_chatBtn;
    [Node("infonode/chatBtn/chattips")] Node m_chattips;
    [Node("infonode/quitBtn")] Node m_quitBtn;
    [Node("infonode/resultBtn")] Node m_resultBtn;

    readonly List<GroupChallengeChooseCell> m_choosecells = [];
    readonly IntervalTimer m_secondTimer = new();

    static GroupChallengeManager Groups => GroupChallengeManager.Instance;

    protected override void init()
    {
        AddTitleBar(m_topform, "GROUP_TITLE_STR", ExplainDefine.ExplainType.GROUP_LOG).setResType(ResourceTypeDefine.GOLD, ResourceTypeDefine.PHYSICAL);
    }

    protected override void registEvent()
    {
        m_chatBtn.Add<GroupChatBadge>().Dot = m_chattips;
        m_chatBtn.OnClick(static () => PopWindowManager.Instance.OpenOrNotify(WndNameDefine.GROUP_CHAT_WND));
        // The warning depends on whether this group still gives a reward. The request to quit is
        // passed to the dialog as a callback, so it is not sent directly by the tap.
        m_quitBtn.OnClick(static () => DialogManager.Instance.AskBeforeLoss(Text(Groups.HasRewardFromGroup ? "GROUP_QUIT_TIP_STR" : "GROUP_QUIT_EARLY_STR"),
            static () => Groups.send_group_challenge_quit_c2s()));
        m_resultBtn.OnClick(static () => Groups.send_group_challenge_battle_situation_c2s());
    }

    protected override void initWnd()
    {
        // initWnd builds all cells anew, so those of an earlier run are destroyed first. Their
        // model callbacks may still be pending, which is why the cells check IsDestroyed.
        m_choosecells.ForEach(static cell => cell.Node.Destroy());
        m_choosecells.Clear();
        var outposts = Groups.OutpostsOf(Groups.GetGroupChallengeEntrance());
        foreach (var (index, outpost) in outposts.Index())
        {
            var cell = m_bossCellGo.Clone(m_startpos).GetOrAdd<GroupChallengeChooseCell>();
            cell.Node.Active = true;
            // The position is counted from 1, hence index + 1: with three outposts, the cells pass
            // 1, 2 and 3 out of 3.
            cell.Node.LocalPosition = new Vector3(UIUtils.GetCellPosByMiddle(CellWidth, index + 1, outposts.Count), 0, 0);
            (cell.p_chooseFunc, cell.p_isLastChallengeoutpostId) = (OnChooseFunc, GetIsLastChallengeOutpostId);
            // Both callbacks must be set before this call, because SetOutpost asks
            // p_isLastChallengeoutpostId whether to show the boss's death.
            cell.SetOutpost(index, outpost.Level, outpost.Boss);
            m_choosecells.Add(cell);
        }
        InitLeftTime();
        if (m_isfromprepare) PopWindowManager.Instance.open(WndNameDefine.GROUP_CHALLENGE_STARTTIP_WND);
    }

    protected override void realCloseWndSelfAll() => Groups.BackFromGroupChange();

    protected override void OnUpdate()
    {
        // Runs on every update, but rewrites the text only when the timer reports a tick and the
        // window is initialised.
        if (getIsInit() && m_secondTimer.Tick(World.Clock.Delta)) InitLeftTime();
    }

    /// <summary>
    /// The level ID counts only after the player's own battle. Without that flag no outpost plays
    /// the death animation, whatever m_isfromlevelId holds.
    /// </summary>
    public bool GetIsLastChallengeOutpostId(int outpostid) => m_isfromselfbattle && outpostid == m_isfromlevelId;

    void InitLeftTime() => m_lefttimeLb.Text = Text("GROUP_CHOOSE_TIME_STR", ServerDataTimeManager.Instance.getHaveDayInfoTime(Groups.GetStageLeftTime()));

    /// <summary>Sets whether the outposts are locked. All outposts are locked from the player's choice until the fight is requested.</summary>
    void OnChooseFunc(bool state) => m_choosecells.ForEach(cell => cell.SetHadChoosedState(state));
}

[Template("GroupChallenge/GroupBossCell")]
public sealed partial class GroupChallengeChooseCell : QorBaseCell
{
    const float ChoiceTime = 0.5f, FadeTime = 1, WeaponReach = 0.4f;
    const string ReadyAction = "idle_battle", AttackAction = "skill_1", DeathAction = "dead";

    public Action<bool>? p_chooseFunc;
    public Func<int, bool>? p_isLastChallengeoutpostId;

    [Node] Node herotex;
    [Node("nameLb")] UILabel m_nameLb;
    [Node("successnode")] Node m_successnode;
    [Node("successnode/waitsLb")] UILabel m_rewardLb;
    [Node("choosenode")] Node m_choosenode;

    RotateModel m_model = null!;
    int m_index, m_level, m_boss;
    /// <summary>
    /// While true, taps on this cell are ignored. The window sets it on all cells together, so a
    /// second outpost cannot be picked during the delay.
    /// </summary>
    bool m_ischoosedstate;

    public override object GetData() => m_index;

    public void SetHadChoosedState(bool state) => m_ischoosedstate = state;

    public void SetOutpost(int index, int level, int boss)
    {
        m_index = index;
        m_level = level;
        m_boss = boss;
        m_nameLb.Text = NameOf(level);
        // Whether an outpost is beaten comes from the group's shared progress, so a victory by
        // another member counts too.
        var isBeaten = GroupChallengeManager.Instance.GetOutpostIsHadBeaten(level);
        (m_successnode.Active, m_choosenode.Active) = (isBeaten, false);
        m_rewardLb.Text = Text(GroupChallengeManager.Instance.HasRewardFromGroup ? "GROUP_PRIZE_WAITS_STR" : "GROUP_LOG_PAID_STR");
        // There are three cases. A standing boss waits in its ready pose, a boss beaten in the
        // battle just left dies and fades away, and one beaten earlier is not shown, because model
        // ID 0 is set instead.
        if (!isBeaten) Show(() => Play(ReadyAction, null));
        else if (p_isLastChallengeoutpostId?.Invoke(level) == true)
        {
            Node.GetOrAdd<QorPlayAnimtion>().PlayAndReset("BossCell");
            Show(() => Play(DeathAction, FadeAway));
        }
        else m_model.setDataWithRateType(0, ModelDefine.ModelShowRateType.NORMAL, null);
    }

    /// <summary>The name and level of the boss at an outpost.</summary>
    public static string NameOf(int level) =>
        battle_outpost_proto.Instance.FindById(level)?.monter_pre.Select(static monster => creature_proto.Instance.FindById(monster.list[0]))
            .FirstOrDefault(static row => row?.type == CreatureDefine.TYPE_BOSS) is { } leader
            ? $"{Text(leader.namekey)}  {Text("COMMON_CHINA_LEVEL_STR", leader.level)}" : "";

    public void SetIsChoosed(bool chosen)
    {
        m_choosenode.Active = chosen;
        // The attack is played once and its end callback returns the boss to the ready pose.
        if (chosen) Play(AttackAction, () => Play(ReadyAction, null));
        else Play(ReadyAction, null);
    }

    protected override void onCreated()
    {
        // The model is created here because SetOutpost and the animations use it without a null
        // check.
        m_model = herotex.Add(new RotateModel { p_needHeadFace = false, p_modeltype = BaseModel.ModelType.NORMAL_BATTLEACTION, p_isneedUpdateMaterial = true, p_swing = WeaponReach });
        herotex.OnClick(OnClickModel);
    }

    void OnClickModel()
    {
        if (m_ischoosedstate) return;
        // A beaten outpost only gives a message. This check comes before the lock, so nothing has
        // to be released on this path.
        if (GroupChallengeManager.Instance.GetOutpostIsHadBeaten(m_level))
        {
            Notify("GROUP_HAD_BEATEN_TIP");
            return;
        }
        p_chooseFunc?.Invoke(true);
        SetIsChoosed(true);
        // The cells stay locked for half a second while the attack plays. If this callback did not
        // run, they would stay locked and no fight would be requested, so it must run even if the
        // cell becomes inactive.
        CallLaterEvenIfInactive(ChoiceTime, () =>
        {
            p_chooseFunc?.Invoke(false);
            GroupChallengeManager.Instance.send_group_challenge_fight_c2s(m_level);
        });
    }

    /// <summary>
    /// The action runs once the model has loaded. The cell may have been destroyed by then, for
    /// example when the window was built again, and in that case nothing is played.
    /// </summary>
    void Show(Action ready) => m_model.setDataWithRateType(m_boss, ModelDefine.ModelShowRateType.MONSTER, () =>
    {
        if (!IsDestroyed) ready();
    });

    void Play(string action, Action? end) => m_model.playAction(action, false, _ =>
    {
        if (!IsDestroyed) end?.Invoke();
    });

    /// <summary>
    /// Fades the dead boss for one second and then sets model ID 0, so that the outpost looks like
    /// one beaten earlier.
    /// </summary>
    void FadeAway() => m_model.SetMaterialEffect(RendererMaterialSetter.MATER_FADE_INDEX, FadeTime, () =>
    {
        if (!IsDestroyed) m_model.setDataWithRateType(0, ModelDefine.ModelShowRateType.NORMAL, null);
    }, "BossCell", null, [0, 50]);
}
