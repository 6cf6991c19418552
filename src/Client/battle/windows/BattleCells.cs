namespace Client;

/// <summary>
/// Shows a buff's icon with its level, its remaining rounds and its remaining value, such as the strength of a shield. The parent must call the
/// update methods when the buff changes.
/// </summary>
public sealed partial class BattleBuffCell : WoxComponent
{
    const int MaxRounds = 100, IconWidth = 30;

    public Action<BattleBuff>? p_onClickFunc;

    [Node] UISprite buffSp;
    [Node] UILabel buffLb;
    [Node] UILabel bufflevelLb;
    [Node] UILabel buffcapacityLb;
    BattleBuff m_buff = null!;

    public int Width => buffcapacityLb.Node.Active ? IconWidth + buffcapacityLb.Width : IconWidth;

    public BattleBuff getData() => m_buff;

    public void setData(BattleBuff buff)
    {
        m_buff = buff;
        buffSp.SpriteName = buff.p_buffproto?.showicon ?? "";
        updateLeftRound();
        UpdateBuffLevel();
        UpdateCapacity();
    }

    public void updateLeftRound() => Show(buffLb, m_buff.IsHadLeftDuration && m_buff.getLeftRound() <= MaxRounds, m_buff.getLeftRound());
    public void UpdateBuffLevel() => Show(bufflevelLb, m_buff.p_combintype == BuffDefine.BUFF_COMBINTYPE_LEVEL_ADD, m_buff.getLevel());
    public void UpdateCapacity() => Show(buffcapacityLb, m_buff.IsHadLeftContent, m_buff.getDecDurationValue());

    protected override void onCreated() => buffSp.Node.OnClick(() => p_onClickFunc?.Invoke(m_buff));

    static void Show(UILabel label, bool shown, long number)
    {
        label.Node.Active = shown;
        if (shown) label.Text = $"{number}";
    }
}

public sealed partial class BattleTexingCell : WoxComponent
{
    public Action<int>? p_onChooseFunc;

    [Node] UISprite specialsp;
    int m_skillId;

    public void setData(int skillId)
    {
        m_skillId = skillId;
        specialsp.SpriteName = skill_proto.Instance.FindById(skillId)?.icon ?? "";
    }

    protected override void onCreated() => specialsp.Node.OnClick(() => p_onChooseFunc?.Invoke(m_skillId));
}

[Template("Battle/BattleHead", "pos/abnormal/AbnormalCell")]
public sealed partial class BaseAbnormalCell : WoxComponent
{
    public Action<BaseSkillData>? p_chooseFunc;

    [Node] UISprite abnormalSp;
    [Node] UILabel abnormalLb;
    BaseSkillData m_data = null!;

    public void setData(BaseSkillData data)
    {
        m_data = data;
        abnormalSp.SpriteName = data.m_skill_icon;
        abnormalLb.Text = $"{data.m_skilllevel}";
    }

    protected override void onCreated() => abnormalSp.Node.OnClick(() => p_chooseFunc?.Invoke(m_data));
}
