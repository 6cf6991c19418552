namespace Client;

/// <summary>The crew's hourly income of a resource.</summary>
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
