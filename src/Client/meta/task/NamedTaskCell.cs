/*
 * Base for task rows with a name, description, icon and progress: initCell runs the base setup,
 * then copies these from m_data, while Rewards gives TaskRowCell the reward nodes.
 */
namespace Client;

public abstract partial class NamedTaskCell : TaskRowCell
{
    [Node("bg/nameLb")] UILabel m_nameLb;
    [Node("bg/desLb")] UILabel m_desLb;
    [Node("bg/iconbg/icon")] UISprite m_icon;
    [Node("bg/Comlete/Label")] UILabel m_completeLb;
    [Node("bg/NewIcon")] Node m_newtips;
    [Node("bg/Rewardnode/{0,1,2,3}")] Node[] m_rewardsSp;

    protected override Node[] Rewards => m_rewardsSp;

    protected override void initCell()
    {
        base.initCell();
        (m_nameLb.Text, m_desLb.Text, m_icon.SpriteName) = (m_data.p_taskname, m_data.p_taskdes, m_data.p_IconSp);
        m_completeLb.Text = Text("COMMON_FENHAO_STR", m_data.p_value, m_data.p_maxval);
        m_completeLb.Color = m_data.p_state == TASK_STATE.UNFINISH ? ColorDefine.NORMAL_RED : ColorDefine.NORMAL_ORANGE;
        // Only hero tasks show this marker. Rows of other types keep it hidden even if p_isnew is
        // set.
        m_newtips.Active = m_data is { p_tasktype: TASK_TYPE.HEROTASK, p_isnew: true };
    }
}
