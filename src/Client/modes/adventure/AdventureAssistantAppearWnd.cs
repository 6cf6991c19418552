namespace Client;

public sealed partial class AdventureAssistantAppearWnd : BaseWnd
{
    [Argument] int m_id;
    [Node("shownode/heronode/herotex")] Node herotex;
    [Node("shownode/infonode/wordstrLb")] UILabel wordstrLb;
    [Node("shownode/infonode/checkBtn")] Node checkBtn;
    [Node("shownode/infonode/closeBtn")] Node closeBtn;

    protected override void init() => m_hadbackfunc = true;

    protected override void registEvent()
    {
        checkBtn.OnClick(() =>
        {
            AdventureManager.Instance.DoShowAssistInfoWndByOutpostId(m_id);
            Hide();
        });
        closeBtn.OnClick(Hide);
    }

    protected override void initWnd()
    {
        herotex.Active = true;
        if (AdventureManager.Instance.GetAssistDataById(m_id)?.ToHero() is { } hero && model_config.Instance.FindById(hero.getValueInt32(ATTR_CLOTH_DISPLAYID)) is { } model)
            herotex.GetOrAdd<SelfLoadTexTure>().LoadTeatureMat(PathManager.Instance.getHeroMat(model.role_path), null);
    }

    protected override void onClickBackFunc() => Hide();
}
