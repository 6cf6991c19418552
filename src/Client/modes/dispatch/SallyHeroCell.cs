namespace Client;

/// <summary>The cell of a hero in the window for preparing an errand. Also shows the hero's skills that matter for the errand.</summary>
public abstract partial class SallyHeroCell : NewQorBaseCell<BaseData>
{
    const int SkillGap = 60;
    const float SkillSize = 0.7f;

    public Func<BaseSkillData, bool>? p_getIsCanShow;

    [Node("heropos")] protected Node heropos;
    [Node("skillnode/skillpos")] protected Node skillpos;

    BaseHeroCell hero = null!;
    NodePool skills = null!;

    /// <summary>Sets the templates for the cell's parts. Must be called before SetData.</summary>
    public void SetHeroTemplateGo(Template heroCell, Template skillCell)
    {
        hero = heroCell.Create(heropos).Add<BaseHeroCell>();
        hero.OnChooseCellFunc = OnChoose;
        hero.p_Opentype = HeroCellOpenType.FAVOR_TASK_ERRAND;
        skills = new NodePool(() =>
        {
            var skill = skillCell.Create(skillpos);
            skill.LocalScale = new Vector3(SkillSize);
            skill.Add<BaseSkillCell>();
            return skill;
        });
    }

    protected override void initCell()
    {
        hero.SetData(m_data);
        var id = m_data.getValueInt64(ATTR_ID);
        ShowSkills([.. (HeroUtil.Row(m_data)?.specialids ?? []).Select(skill => SkillManager.Instance.GetSkillByHeroId(id, skill)).OfType<BaseSkillData>()
            .Where(skill => p_getIsCanShow?.Invoke(skill) == true)]);
    }

    protected abstract void OnChoose(BaseData hero);

    protected virtual void ShowSkills(BaseSkillData[] shown) => skills.Show(shown.Length, (cell, i, _) =>
    {
        cell.LocalPosition = new(SkillGap * i, 0, 0);
        cell.Get<BaseSkillCell>()!.SetData(new BaseSkillCellData(shown[i], m_data));
    });
}

public sealed partial class SallyChooseCell : SallyHeroCell
{
    const int MaxSkills = 2, HalfGap = 30;

    public Func<long, bool>? p_getIsChooseFunc;
    /// <summary>Called when the player taps the hero, to add it to the team or to remove it.</summary>
    public Action<BaseData>? p_ChooseFuncCall;

    [Node("statu")] Node statu;
    [Node("statu/statuSp")] UISprite statuSp;
    [Node("skillnode/moreLb")] Node moreLb;
    [Node("choosenode")] Node choosenode;

    protected override void initCell()
    {
        base.initCell();
        UpdateHeroState();
        UpdateChooseState();
    }

    public void UpdateChooseState() => choosenode.Active = p_getIsChooseFunc?.Invoke(m_data.getValueInt64(ATTR_ID)) == true;

    public void UpdateHeroState()
    {
        var state = HeroListManager.Instance.GetHeroStatu(m_data.getValueInt64(ATTR_ID), null);
        HeroUtil.ShowState(statu, statuSp, state, state is HeroDefine.HeroStatu.Sally or HeroDefine.HeroStatu.Cure or HeroDefine.HeroStatu.Explore);
    }

    protected override void OnChoose(BaseData hero) => p_ChooseFuncCall?.Invoke(hero);

    protected override void ShowSkills(BaseSkillData[] shown)
    {
        base.ShowSkills([.. shown.Take(MaxSkills)]);
        skillpos.LocalPosition = skillpos.LocalPosition with { X = shown.Length < MaxSkills ? 0 : -HalfGap };
        moreLb.Active = shown.Length > MaxSkills;
    }
}

public sealed partial class SallyHadChooseCell : SallyHeroCell
{
    public Action<BaseData>? p_onChooseCellCall;

    protected override void OnChoose(BaseData hero) => p_onChooseCellCall?.Invoke(hero);
}
