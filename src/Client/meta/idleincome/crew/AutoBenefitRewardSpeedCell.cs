namespace Client;

/// <summary>How much of a resource the crew earns in an hour.</summary>
[Template("AutoBenefit/CrewSpeed")]
public sealed partial class AutoBenefitRewardSpeedCell : BaseComponent
{
    [Node("ressp")] Node m_resSp;
    [Node("resLb")] UILabel m_resLb;

    public void SetData(int resId, int count)
    {
        m_resSp.GetOrAdd<BaseResTips>().setProtoId(resId, 0, true);
        m_resLb.Text = Text("COMMON_SPEED_HOUR_STR", NumberTexts.Of(count));
    }
}
