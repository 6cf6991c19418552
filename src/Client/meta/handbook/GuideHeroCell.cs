/*
 * Shows one GuideHeroVo by filling an inner BaseHeroHalfCell and switching the overlays around it.
 * SetCard has to supply the template before registEvent runs, because registEvent creates the
 * inner cell from it. initCell then fills that cell from m_data, and a click on it leads to
 * ShowHero, which reads the same data.
 */
namespace Client;

/// <summary>A hero in the handbook. Clicking opens the hero's details.</summary>
[Template("GuideList/GuideListWnd", "CentreNode/CellNode/Content/HeroCell")]
public sealed partial class GuideHeroCell : NewQorBaseCell<GuideHeroVo>
{
    /// <summary>The hero that is shown in place of unreleased ones.</summary>
    public const int PROTOID = 50302;

    [Node("BaseHeroNode")] Node m_basecellForm;
    [Node("NoOpenState")] Node m_NoOpenState;
    [Node("NoOpenState/Label")] UILabel m_NoOpenNameLb;
    [Node("AvailabelState")] Node m_AvailabelState;

    BaseData m_basedata = null!;
    BaseHeroHalfCell m_cell = null!;
    Template card = null!;

    public void SetCard(Template card) => this.card = card;

    protected override void registEvent()
    {
        m_cell = card.Create(m_basecellForm).Add<BaseHeroHalfCell>();
        m_cell.setprotostate(true);
        m_cell.p_clickHandler = _ => ShowHero();
    }

    protected override void initCell()
    {
        m_basedata = new BaseData(m_data.p_type == HeroGetType.NotOpen ? PROTOID : m_data.p_protoid, CreatureDefine.TYPE_PLAYER, 1);
        m_cell.SetData(m_basedata);
        m_cell.textType(m_data.p_type);
        // Awarded shows neither overlay, NotAwarded shows both, and NotOpen shows only
        // m_NoOpenState, with its label.
        m_AvailabelState.Active = m_data.p_type == HeroGetType.NotAwarded;
        m_NoOpenState.Active = m_data.p_type != HeroGetType.Awarded;
        m_NoOpenNameLb.Node.Active = m_data.p_type == HeroGetType.NotOpen;
    }

    void ShowHero()
    {
        // For an unreleased hero, m_basedata describes the substitute, so opening the details
        // would present the wrong hero.
        if (m_data.p_type == HeroGetType.NotOpen) FlyWordManager.Instance.showSystemTipsWithLanguageKey("GUIDE_WILLOPEN_STR");
        else PopWindowManager.Instance.open("HeroInfoWnd", [OpenHeroInfotype.Proto, new List<BaseData> { m_basedata }, 0, new List<GuideHeroVo> { m_data }]);
    }
}
