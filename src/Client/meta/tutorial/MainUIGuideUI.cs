using static Client.Event;

namespace Client;

/// <summary>
/// Shows the next task on the main screen: the current stage of the story with its progress, or a message that a reward can be claimed.
/// </summary>
[Template("MainUI/MainUI", "shownode/selfnode/TopLeft/topleftpos/guidenode")]
public sealed partial class MainUIGuideUI : WoxComponent
{
    const string m_normalStr = "UI_renwuzhuizong_None", m_havedataStr = "UI_renwuzhuizong";

    static readonly Event[] updateEvents =
    [
        STAGE_TASK_UPDATE, STAGE_TASK_REWARDSTEP, STAGE_TASK_ADD, STAGE_TASK_UPDATA, BRANCHTASK_ADD, BRANCHTASK_DELETE, UPDATEBRANCH, TASK_ADD, TASK_UPDATE, TASK_DELETE,
        HEROTASK_ADD, HEROTASK_DELETE, HEROTASK_UPDATE, STATETASK_SUCCESS, ACTIVETASK_UPDATE, ACTIVETASK_END,
    ];

    [Node("guideBtn")] Node m_guideBtn;
    [Node("guideBtn/guideLb")] UILabel m_guideLb;
    [Node("guideBtn/iconsp")] UIWidget m_effectPos;

    bool m_isinit;
    int m_keepEffectKey;

    public void InitUI()
    {
        if (!m_isinit) registEvent();
        m_isinit = true;
        UpdateUI();
    }

    void registEvent()
    {
        m_guideBtn.OnClick(TaskManager.Instance.OpenClaimableTask);
        Subscribe(UpdateUI, updateEvents);
    }

    void UpdateUI()
    {
        var tasks = TaskManager.Instance;
        var canClaim = tasks.StageTaskReceive() || tasks.HasClaimableRegularTask || tasks.HasClaimableBranch || tasks.showActivityTips();
        m_guideLb.Text = canClaim ? Text("STAGETASK_REWARD_STR")
            : tasks.StageTaskHaveData() ? Text("STAGETASK_STATE_STR", Text(step_quest_proto.Instance.FindById(tasks.getStage())?.name), tasks.GetStakeRate())
            : Text("MainUI_task_STR");
        addChoosedEffect(canClaim ? m_havedataStr : m_normalStr);
    }

    void addChoosedEffect(string name)
    {
        removeChoosedEffect();
        m_keepEffectKey = UIParticleEffectManager.Instance.addUIParticleFX("MainUI", "", name, m_guideBtn, 0, 96, 8, 0, true, null, m_effectPos, 1, 1, false);
    }

    void removeChoosedEffect()
    {
        if (m_keepEffectKey != 0) UIParticleEffectManager.Instance.removeFXByKey(m_keepEffectKey);
        m_keepEffectKey = 0;
    }

    protected override void onDestroyed() => removeChoosedEffect();
}
