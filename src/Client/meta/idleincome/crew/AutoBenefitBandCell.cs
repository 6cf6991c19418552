namespace Client;

/// <summary>A band: heroes who earn more if all of them are in the crew. It has a badge until the player has looked at it.</summary>
[Template("AutoBenefit/AutoBenefitBandCell")]
public sealed partial class AutoBenefitBandCell : QorBaseCell
{
    // Must be set before the first band is shown.
    public Action<AutoBenefitBandCell>? p_choosecallFunc;
    /// <summary>Returns how many heroes of a band have been chosen.</summary>
    public Func<int, int>? p_getIsActiveFunc;

    [Node("bgsp")] UISprite m_bgSp;
    [Node("bgsp/bandsp")] UISprite m_bandSp;
    [Node("bgsp/tipsp")] Node m_tipSp;
    [Node("bgsp/choosesp")] Node m_chooseSp;
    [Node("bgsp/bandcountLb")] UILabel m_bandcountLb;

    int m_bandId;
    auto_benefit_band_protoItem m_protodata = null!;

    public override object? GetData() => m_bandId;
    public override object? GetDataId() => m_bandId;

    public override void SetData(object data)
    {
        m_bandId = (int)data;
        m_protodata = auto_benefit_band_proto.Instance.FindById(m_bandId)!;
        m_bandSp.SpriteName = m_protodata.icon;
        SetIsSelected(false);
        UpdateActive();
        UpdateTip();
    }

    public void UpdateActive()
    {
        var (here, all) = (p_getIsActiveFunc?.Invoke(m_bandId) ?? 0, m_protodata.bands.Count);
        UIUtils.SetLit(m_bandSp, here >= all);
        m_bgSp.SpriteName = here < all ? "tray" : "tray_ember";
        m_bandcountLb.Text = Text("COMMON_FENHAO_STR", here, all);
    }

    public void UpdateTip() => m_tipSp.Active = !AutoBenefitManager.Instance.GetBandIsHadChecked(m_bandId);

    public void SetIsSelected(bool isselected) => m_chooseSp.Active = isselected;

    public void OnChooseCell() => p_choosecallFunc?.Invoke(this);

    protected override void onCreated() => m_bgSp.Node.OnClick(OnChooseCell);
}
