namespace Client;

/// <summary>The base of camp windows: a hero by the fire, and two buttons for treating wounds and searching the area.</summary>
public abstract partial class CampWnd : BaseWnd
{
    [Node("infonode/roletexnode/roletex")] Node m_roletex;
    [Node("infonode/rightmiddle/actionnode/titletex/titleLb")] UILabel m_titleLb;
    [Node("infonode/rightmiddle/actionnode/desnode/desLb")] UILabel m_desLb;
    [Node("infonode/rightmiddle/actionnode/treatmentBtn")] Node m_treatmentBtn;
    [Node("infonode/rightmiddle/actionnode/treatmentBtn/desLb")] UILabel m_treatmentLb;
    [Node("infonode/rightmiddle/actionnode/searchBtn")] Node m_searchBtn;

    /// <summary>The translation keys of the window's texts.</summary>
    protected abstract (string Title, string Description, string Treatment) Texts { get; }

    protected abstract IEnumerable<BattleheroStatusVo> Team { get; }

    protected abstract void onClickTreatment();
    protected abstract void onClickSearch();

    protected override void initFixLb()
    {
        m_titleLb.Text = Text(Texts.Title);
        m_desLb.Text = Text(Texts.Description);
        m_treatmentLb.Text = Text(Texts.Treatment);
    }

    protected override void initWnd() => CampPortrait.ShowRandomHero(m_roletex, Team);

    protected override void registEvent()
    {
        m_treatmentBtn.OnClick(onClickTreatment);
        m_searchBtn.OnClick(onClickSearch);
    }
}
