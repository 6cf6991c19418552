namespace Client;

/// <summary>A site on the map. Shows what is waiting there until the team has visited it.</summary>
[Template("Explore/ExploreSiteCell")]
public sealed partial class ExploreSiteCell : NewQorBaseCell<ExploreSiteVo>
{
    const string NoBackground = "0";
    const int RoundHint = 2;
    const int PrizeStep = 34, PrizeMargin = 14;
    const int BossTipOffset = 16;

    /// <summary>Called when the player clicks the site. Must be set before SetData is called.</summary>
    public Action<ExploreSiteVo>? p_choosecallFunc;
    /// <summary>The ID of the level, which determines the enemies shown.</summary>
    public int p_section;

    [Node("chooseBtn")] UIWidget m_chooseBtn;
    [Node("chooseBtn/sitedisp")] UISprite m_siteDiSp;
    [Node("chooseBtn/uncurrent")] Node m_uncurrent;
    [Node("chooseBtn/uncurrent/sitediguansp")] UISprite m_lightSp;
    [Node("chooseBtn/uncurrent/sitediguansp/sitediguaneffectsp")] UISprite m_lighteffectSp;
    [Node("chooseBtn/uncurrent/sitepos")] Node m_sitepos;
    [Node("chooseBtn/uncurrent/sitepos/sitebgsp")] UISprite m_sitebgSp;
    [Node("chooseBtn/uncurrent/sitepos/sitesp")] UISprite m_siteSp;
    [Node("chooseBtn/uncurrent/sitepos/sitesp/siteeffectsp")] UISprite m_siteeffectSp;
    [Node("nexttip")] Node m_nexttip;
    [Node("nexttip/fang")] Node m_fang;
    [Node("nexttip/yuan")] Node m_yuan;
    [Node("nexttip/{fang,yuan}/tip")] Node[] tips;
    [Node("nexttip/prizes")] UISprite prizes;
    [Node("nexttip/prizes/{0..2}")] UISprite[] prizeSprites;

    explore_site_protoItem? m_protodata;
    bool is_iscondition;

    public override object? GetDataId() => m_data.p_site;

    public bool IsReachable => is_iscondition;

    public UIWidget GetGuideArea() => m_chooseBtn;

    protected override void initCell()
    {
        m_protodata = explore_site_proto.Instance.FindById(m_data.p_type);
        foreach (var area in (Node[])[m_chooseBtn.Node, m_siteSp.Node]) area.OnClick(() => p_choosecallFunc?.Invoke(m_data));
        m_sitebgSp.Node.Active = m_protodata is not null && m_protodata.icon_bg != NoBackground;
        m_sitebgSp.SpriteName = m_protodata?.icon_bg ?? "";
        // Removes the highlight, which a reused cell may still have from the previous floor.
        SetIsUnPassAndConnectedWithCurSite(false);
        m_siteSp.SpriteName = m_siteeffectSp.SpriteName = SiteEnemies.Picture(p_section, m_data) ?? m_protodata?.icon ?? "";
        UpdatePassState();
    }

    /// <summary>Shows the possible rewards, to help the player choose a route.</summary>
    void ShowPrizes()
    {
        string[] found = [.. SiteRewards.Of(p_section, m_data.p_type).Take(prizeSprites.Length)];
        prizes.Node.Active = found.Length > 0;
        prizes.Width = PrizeStep * found.Length + PrizeMargin;
        foreach (var (i, sprite) in prizeSprites.Index())
        {
            sprite.Node.Active = i < found.Length;
            if (i >= found.Length) continue;
            sprite.SpriteName = found[i];
            sprite.Node.LocalPosition = sprite.Node.LocalPosition with { X = PrizeStep * (i - (found.Length - 1) / 2f) };
        }
    }

    public void SetIsCurrent(bool isCurrent) => m_uncurrent.Active = !isCurrent;

    public void UpdatePassState()
    {
        var isReached = ExploreManager.Instance.GetIsPassSite(m_data.p_site) || ExploreManager.Instance.GetIsCurrentSite(m_data.p_site);
        m_sitepos.Active = m_lightSp.Node.Active = !isReached;
        m_siteDiSp.SpriteName = (isReached ? m_protodata?.bgicon_pass : m_protodata?.bgicon) ?? "";
        if (isReached)
        {
            UIUtils.setSpGray(m_siteDiSp);
            return;
        }
        UIUtils.setSpNormal(m_siteDiSp);
        m_lightSp.SpriteName = m_lighteffectSp.SpriteName = m_protodata?.light_icon ?? "";
    }

    public void SetIsUnPassAndConnectedWithCurSite(bool isNext)
    {
        if (isNext == is_iscondition) return;
        m_nexttip.Active = is_iscondition = isNext;
        if (!isNext) return;
        ShowPrizes();
        foreach (var tip in tips) tip.LocalPosition = new Vector3(0, m_data.p_type == ExploreDefine.EXPLORE_SITE_BOSS ? BossTipOffset : 0, 0);
        m_chooseBtn.Node.GetOrAdd<QorPlayAnimtion>().PlayAndReset("chooseBtn");
        var isRound = m_protodata?.di_type == RoundHint;
        (m_fang.Active, m_yuan.Active) = (!isRound, isRound);
        (isRound ? m_yuan : m_fang).GetOrAdd<QorPlayAnimtion>().PlayAndReset(isRound ? "ExploreEnterSectionWnd_xunhuanyuan_jin" : "ExploreEnterSectionWnd_xunhuanfang_jin");
    }
}
