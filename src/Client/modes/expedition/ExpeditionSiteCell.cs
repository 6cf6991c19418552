/*
 * Draws one site of the map and redraws it as the expedition moves on. initCell first settles
 * whether the site is passed, then whether it is the current one, and lays the path last. The
 * second step reads monster.Active, which the first sets for a site not yet passed, so their order
 * matters. p_getLevelPos has to be set before a cell gets its data, as the path needs the
 * positions of two sites.
 */
using static Shared.ExpeditionDefine;

namespace Client;

/// <summary>A site on the map: its enemies, campfire or final chest, and the path that leads there.</summary>
[Template("Expedition/ExpeditionSiteCell")]
public sealed partial class ExpeditionSiteCell : NewQorBaseCell<ExpeditionSiteVo>
{
    static readonly Color PassedPathColor = new(118, 118, 118);

    public Func<int, Vector3> p_getLevelPos = null!;

    [Node("pathsp")] UISprite pathsp;
    [Node("choosenode")] Node choosenode;
    [Node("disp")] UISprite disp;
    [Node("disp/yuansp")] UISprite yuansp;
    [Node("chooseBtn")] Node chooseBtn;
    [Node("info")] Node info;
    [Node("info/monster")] Node monster;
    [Node("info/monster/bgsp/iconsp")] UISprite iconsp;
    [Node("info/monster/bosstag")] Node bosstag;
    [Node("info/monster/hp")] Node hp;
    [Node("info/monster/hp/bgsp")] UIProgressBar hpbar;
    [Node("info/reward")] Node reward;
    [Node("info/final")] Node final;

    public override object GetDataId() => m_data.p_site;

    protected override void initCell()
    {
        UpdateIsCurrent();
        initPath();
    }

    public void UpdateIsCurrent()
    {
        initIsPass();
        initIsCurrent();
    }

    /// <summary>Removes the enemies or the campfire with an animation, and turns the site grey.</summary>
    public void PlayOutAnim(Action endcallfunc)
    {
        // Brings back the normal look first, because the site may already count as passed when the
        // animation starts. Afterwards initIsPass turns a passed site grey, and endcallfunc runs
        // last.
        InitInfoUI();
        var effect = info.Get<UIEffect>();
        effect?.play();
        var animation = info.GetOrAdd<QorPlayAnimtion>();
        animation.PlayAndReset("ExpeditionEnterSectionWnd", () =>
        {
            initIsPass();
            effect?.playEnd();
            animation.PlayAndReset("ExpeditionEnterSectionWnd1");
            endcallfunc();
        });
    }

    protected override void registEvent() => chooseBtn.OnClick(() => ExpeditionManager.Instance.OnChooseSite(m_data));

    void initIsPass()
    {
        if (!ExpeditionManager.Instance.GetSiteIsPass(m_data.p_site))
        {
            InitInfoUI();
            return;
        }
        UIUtils.setSpGray(disp);
        UIUtils.setSpGray(yuansp);
        info.Active = false;
        pathsp.Color = PassedPathColor;
    }

    void InitInfoUI()
    {
        UIUtils.setSpNormal(disp);
        UIUtils.setSpNormal(yuansp);
        pathsp.Color = ColorDefine.NEW_ICON_RED;
        info.Active = true;
        (reward.Active, final.Active) = (m_data.Type == SITE_TYPE.REWARD, m_data.Type == SITE_TYPE.FIANLE_SITE);
        // A site that is neither a reward nor the final one is shown as enemies.
        monster.Active = !reward.Active && !final.Active;
        bosstag.Active = m_data.Type == SITE_TYPE.BOSS_BATTLE;
        if (monster.Active) RoleUtil.setIconByModelResId(iconsp, m_data.GetModelResId());
    }

    void initIsCurrent()
    {
        var isCurrent = m_data.p_site == ExpeditionManager.Instance.GetCurSite();
        choosenode.Active = isCurrent;
        disp.SpriteName = isCurrent ? "dizuo_zhuangjiedizuo3" : "dizuo_zhuangjiedizuo";
        yuansp.Node.Active = isCurrent;
        hp.Active = isCurrent && monster.Active;
        // Converts thousandths to a fraction: 750 fills the bar to 0.75.
        hpbar.Value = m_data.p_hp_permillage / 1000f;
    }

    void initPath()
    {
        var before = ExpeditionManager.Instance.GetBeforeSiteId(m_data.p_site);
        pathsp.Node.Active = before != 0;
        // The offset points from this site back to the one before: from (300, 80) to (100, 50) it
        // is (-200, -30). The first site has none before it, so its path stays hidden.
        if (before != 0) PathStrip.Lay(pathsp.Node, p_getLevelPos(before) - p_getLevelPos(m_data.p_site), pathsp);
    }
}
