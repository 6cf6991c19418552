namespace Client;

/// <summary>A speciality of a hero. Its level updates automatically, and a tap explains it.</summary>
[Template("BaseItem/BaseSpecialCell")]
public sealed partial class BaseSpecialCell : NewQorBaseCell<BaseSkillData>
{
    [Node("iconSp")] UISprite m_iconSp;
    [Node("bgbian")] Node m_levelBgGo;
    [Node("bgbian/LevelLb")] UILabel m_levelLb;

    BaseData? m_herodata;
    int m_specialindex;

    /// <summary>Sets the hero that has the speciality. If null, the cell does not react to taps.</summary>
    public void setHerodata(BaseData? hero) => m_herodata = hero;

    public void setspecialindex(int index) => m_specialindex = index;

    protected override void initCell() => Draw();

    protected override void onCreated()
    {
        Node.OnClick(() =>
        {
            if (m_data is not null && m_herodata is not null)
                TipsManager.Instance.DirectOpenSpecialTips(m_data, m_herodata.getValueInt32(ATTR_PROTOID), Node.Parent!.Position, true, 0, 0);
        });
        Subscribe(Event.SPECIALUP_SUC, OnLevelUp);
    }

    void OnLevelUp(long heroid, int skill)
    {
        if (m_herodata?.getValueInt64(ATTR_ID) == heroid && HeroUtil.Row(m_herodata)?.specialids.ElementAtOrDefault(m_specialindex) == skill)
            m_data = (SkillManager.Instance.GetSkillByHeroId(heroid, skill) ?? SkillManager.Instance.createSkillData(skill, 1, null))!;
        Draw();
    }

    void Draw()
    {
        if (m_data is null) return;
        m_iconSp.SpriteName = m_data.m_skill_icon;
        m_levelBgGo.Active = m_data.m_skilllevel > 0;
        m_levelLb.Text = m_data.m_skilllevel.ToString(CultureInfo.InvariantCulture);
    }
}
