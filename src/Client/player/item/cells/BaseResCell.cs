namespace Client;

/// <summary>An amount of a resource or an item.</summary>
/// <param name="showpercent">Whether the amount is in thousandths and shown as a percentage.</param>
public sealed class BaseResCellData(int protoId, int count, bool showpercent)
{
    public int p_protoId => protoId;
    public int p_count => count;
    public bool p_showpercent => showpercent;
}

/// <summary>An icon with a number, for costs and small rewards.</summary>
[Template("BaseItem/BaseResCell")]
public sealed partial class BaseResCell : NewQorBaseCell<BaseResCellData>
{
    /// <summary>The icon's size in the window for the town's earnings.</summary>
    public const int BIG_SIZE = 54;

    const float FlashStep = 0.2f, FlashTime = 1;

    [Node("resSp")] UISprite m_resSp;
    [Node("resLb")] UILabel m_resLb;

    BaseResTips m_resTip = null!;

    public override object? GetDataId() => m_data?.p_protoId;

    public UILabel GetResLb() => m_resLb;

    public int GetResCount() => m_data?.p_count ?? 0;

    public void SetResLbColor(Color color) => m_resLb.Color = color;

    public void SetResSpSize(int size) => m_resSp.SetSize(size, size);

    public void DoTipAction() => UIUtils.setUILableFlashGreen(m_resLb, new Color(0, 255, 0), FlashStep, FlashTime);

    protected override void initCell()
    {
        m_resTip.setProtoId(m_data.p_protoId, 0, true);
        m_resLb.Text = m_data.p_showpercent ? Text("COMMON_PERCENT_STR", m_data.p_count / 10) : NumberTexts.Of(m_data.p_count);
    }

    protected override void onCreated() => m_resTip = m_resSp.Node.GetOrAdd<BaseResTips>();
}
