namespace Client;

/// <summary>A slot of the crew.</summary>
[Template("AutoBenefit/AutoBenefitChangeMemberWnd", "infonode/HeroSelectShowCell")]
public sealed partial class AutoBenefitHeroSelectShowCell : HeroSlotCell
{
    [Node("chooseBtn/heronode/closeBtn")] Node m_closeBtn;

    public override void SetHeroHalfCellGo(Template card)
    {
        base.SetHeroHalfCellGo(card);
        m_closeBtn.OnClick(OnClickCell);
    }
}
