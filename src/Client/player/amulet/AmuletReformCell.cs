namespace Client;

/// <summary>Shows an additional skill that an amulet has or can get, with its name and effect.</summary>
[Template("Amulet/AmuletSkillCell")]
public sealed partial class AmuletReformCell : NewQorBaseCell<BaseSkillData>
{
    const string EntryAnimation = "StageTaskCell", ExitAnimation = "StageTaskCell_chu";
    const float RowDelay = 0.1f, HiddenAlpha = 0.003921569f;

    [Node("bg")] UISprite m_bg;
    [Node("bg/iconNode")] Node iconNode;
    [Node("bg/nameLb")] UILabel m_skillname;
    [Node("bg/desLb")] UILabel effectLb;

    AmuletSkillCell m_cell = null!;
    int m_skillindex;
    bool isfirst = true;

    /// <summary>Sets the index of the skill among the additional skills of the amulet. Must be called before the skill is set.</summary>
    public void setSkillStage(int index) => m_skillindex = index;

    public override void init()
    {
        m_cell = iconNode.GetOrAdd<AmuletSkillCell>();
        m_cell.setAmuletdata(AmuletDefance.MAXSECENDSKILL, m_skillindex, null);
    }

    protected override void initCell()
    {
        if (m_data is null) return;
        (m_skillname.Text, effectLb.Text) = (m_data.m_skillname, m_data.m_skillEffectDesc);
        m_cell.SetData(m_data);
    }

    /// <summary>Animates the change to a new skill. Each row starts a little later than the previous one.</summary>
    public void UpdateMove(int i)
    {
        var wait = i * RowDelay;
        m_bg.Color = Color.White.WithAlpha(HiddenAlpha);
        if (isfirst) DelayCall(wait, Appear);
        else Play(ExitAnimation, () => DelayCall(wait, Appear));
        isfirst = false;
    }

    void Appear()
    {
        m_bg.Color = Color.White;
        Play(EntryAnimation, () => m_bg.Node.Get<QorPlayAnimtion>()?.setAnimatorEnable(false));
    }

    void Play(string state, Action end) => m_bg.Node.GetOrAdd<QorPlayAnimtion>().Play(state, end, canReset: true);
}
