namespace Client;

/// <summary>
/// Shows the contents of a reward box that the player has won. If it is the last box of a grade, a tap then shows the player's promotion to the next
/// grade.
/// </summary>
public sealed partial class MirrorBoxRewardWnd : BaseWnd
{
    const int ItemWidth = 114;
    const float ItemScale = 0.8f;
    const string First = "MirrorBoxRewardAction", RiseAnimation = "MirrorBoxRewardAction_duanweitisheng", HighestGradeAnimation = "MirrorBoxRewardAction_zuigaoduanwei";

    [Argument] mirror_box_rewards_s2c m_data;
    [Asset(PathManager.BASE_ITEM_CELL_PATH)] Template m_itemcellGo;
    [Node("MirrorBoxRewardAction")] Node m_actionform;
    [Node("MirrorBoxRewardAction/gradenode/gradesp")] UITexture m_gradesp;
    [Node("MirrorBoxRewardAction/gradenode/gradesp1")] UITexture m_gradesp1;
    [Node("MirrorBoxRewardAction/rewardnode/infonode/passLb")] UILabel m_passLb;
    [Node("MirrorBoxRewardAction/rewardnode/rewardpos")] Node m_rewardpos;
    [Node("MirrorBoxRewardAction/gradeimprove")] Node m_improveform;
    [Node("MirrorBoxRewardAction/gradeimprove/improveLb")] UILabel m_improveLb;
    [Node("MirrorBoxRewardAction/anynode")] Node m_anyform;

    /// <summary>The progress of the window: 1 after the box has been shown, 2 once the animation for the new grade has started.</summary>
    int m_stepIndex;
    QorPlayAnimtion m_action = null!;

    static int Grade => MirrorManager.Instance.GetGrade();

    protected override void init()
    {
        m_action = m_actionform.GetOrAdd<QorPlayAnimtion>();
        (m_anyform.Active, m_improveform.Active) = (false, false);
    }

    protected override void initWnd()
    {
        ShowEmblem(m_data.grade);
        m_passLb.Text = Text("MIRROR_BOX_REWARD_TITLE_STR", m_data.index);
        foreach (var old in m_rewardpos.Children.ToArray()) old.Destroy();
        ItemRow.Show(ItemRow.Items(m_data.rewards), m_itemcellGo, m_rewardpos, (UIUtils.GetCellPosByMiddle(ItemWidth, 1, m_data.rewards.Length), ItemWidth), ItemScale);
        if (GetIsMaxGradeToEnd()) m_improveLb.Text = Text("MIRROR_GRADE_INPROVE_MAX_STR");
        else if (GetIsImprove()) m_improveLb.Text = Text("MIRROR_GRADE_INPROVE_STR", Text(mirror_grade_proto.Instance.FindById(Grade)?.name));
        (m_stepIndex, canClose) = (0, false);
        m_action.PlayAndReset(First, OnShowRewardEnd);
        SoundManager.Instance.playUIEffectSound(SoundDefine.SOUND_PVP_REWARDS);
        AddEffect("UI_duanweijiangli");
    }

    /// <summary>Publishes an event when the window has closed. The arena window shows the new rivals only after this event.</summary>
    protected override void onDestroyed()
    {
        UIParticleEffectManager.Instance.removeAllByWndName(MyWndname);
        if (Global.isSessionOpen) Event.MIRROR_CLOSE_REWARD.Publish();
    }

    public override void onClickOutOfSelf()
    {
        if (canClose) base.onClickOutOfSelf();
        else if (m_stepIndex == 1) OnGoNextStep();
    }

    public bool GetIsImprove() => Grade != m_data.grade;

    /// <summary>Whether the displayed box is the last one of the highest grade.</summary>
    public bool GetIsMaxGradeToEnd() =>
        mirror_grade_proto.Instance.FindById(m_data.grade + 1) is null && mirror_grade_proto.Instance.FindById(m_data.grade)?.rewardbox is [.., var last] && last.list[0] == m_data.index;

    public void OnShowRewardEnd()
    {
        m_stepIndex++;
        m_anyform.Active = true;
        if (!GetIsMaxGradeToEnd() && !GetIsImprove()) OnAllActionEnd();
    }

    public void OnGoNextStep()
    {
        m_stepIndex++;
        m_improveform.Active = true;
        if (GetIsMaxGradeToEnd())
        {
            m_action.PlayAndReset(RiseAnimation, () =>
            {
                AddEffect("UI_zuigaoduanwei_once");
                SoundManager.Instance.playUIEffectSound(SoundDefine.SOUND_PVP_HIGHESTGRADE);
                m_action.PlayAndReset(HighestGradeAnimation);
                OnAllActionEnd();
            });
            return;
        }
        AddEffect("UI_duanweitisheng");
        SoundManager.Instance.playUIEffectSound(SoundDefine.SOUND_PVP_UPGRADE);
        m_action.PlayAndReset(RiseAnimation, () => m_action.PlayAndReset(RiseAnimation + "_2", () =>
        {
            ShowEmblem(Grade);
            m_action.PlayAndReset(RiseAnimation + "_3");
            OnAllActionEnd();
        }));
    }

    public void OnAllActionEnd()
    {
        if (GetIsMaxGradeToEnd())
            foreach (var effect in m_gradesp.Node.GetAll<UIEffect>()) effect.play();
        canClose = true;
    }

    void ShowEmblem(int grade)
    {
        foreach (var emblem in (UITexture[])[m_gradesp, m_gradesp1]) RoleUtil.SetRoleGradeById(emblem.Node.GetOrAdd<SelfLoadTexTure>(), grade, false);
    }

    void AddEffect(string name) => UIParticleEffectManager.Instance.addUIParticleFX(MyWndname, "", name, Node, uiTop: m_gradesp);
}
