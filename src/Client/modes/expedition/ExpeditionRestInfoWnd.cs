/*
 * Offers the two uses of a campfire, and describes a campfire further ahead. In
 * ExpeditionRestInfoWnd, treatment opens the recover window and search sends its request at once,
 * each after the day check. A success event then hides the window. ExpeditionRestShowInfoWnd just
 * displays the site's reward and sends nothing.
 */
namespace Client;

/// <summary>A campfire, where the player either heals one hero or searches for a reward.</summary>
public sealed partial class ExpeditionRestInfoWnd : CampWnd
{
    const int IconGap = 6, AmountGap = 4;

    [Argument] ExpeditionSiteVo m_data;
    [Node("infonode/rightmiddle/actionnode/searchBtn/rewardstrLb")] UILabel rewardstrLb;
    [Node("infonode/rightmiddle/actionnode/searchBtn/ressp")] UISprite ressp;
    [Node("infonode/rightmiddle/actionnode/searchBtn/rewardLb")] UILabel rewardLb;

    protected override (string Title, string Description, string Treatment) Texts => ("EXPEDITION_REST_TITLE_STR", "EXPEDITION_REST_DES_STR", "EXPEDITION_RELIVE_TITLE_STR");
    protected override IEnumerable<BattleheroStatusVo> Team => ExpeditionManager.Instance.GetRestShowHeroData() is { } hero ? [hero.Status()] : [];

    protected override void initFixLb()
    {
        base.initFixLb();
        // Places the icon and the amount after the caption, whose length depends on the language.
        var half = ressp.Width / 2;
        // Takes the caption's position as its left edge and the icon's as its centre. With a
        // caption at 10 that is 100 wide and an icon 40 wide, the icon goes to 10 + 100 + 20 + 6 =
        // 136 and the amount to 136 + 20 + 4 = 160.
        var icon = rewardstrLb.Node.LocalPosition.X + rewardstrLb.Width + half + IconGap;
        ressp.Node.LocalPosition = ressp.Node.LocalPosition with { X = icon };
        rewardLb.Node.LocalPosition = rewardLb.Node.LocalPosition with { X = icon + half + AmountGap };
    }

    protected override void initWnd()
    {
        base.initWnd();
        ressp.Node.GetOrAdd<BaseResTips>().setProtoId(ResourceTypeDefine.EXPEDITION_SCORE, 0, true);
        rewardLb.Text = $"+{m_data.Row?.rewards}";
    }

    protected override void registEvent()
    {
        base.registEvent();
        // Hiding is enough here, because the recover window asks for the site update when it is
        // destroyed. A search involves no such window, so the next handler asks for the update
        // itself.
        Subscribe(Event.EXPEDITION_RELIVE_SUC, Hide);
        Subscribe(Event.EXPEDITION_RECV_SUC, () =>
        {
            Hide();
            ExpeditionManager.Instance.OnTrigerUpdateCurSite();
        });
    }

    protected override void onClickTreatment()
    {
        if (ExpeditionManager.Instance.CheckAndDoChangeDay()) return;
        // Keeps the recover window from opening with an empty list.
        if (ExpeditionManager.Instance.GetAllNeedRecoverHeros().Count == 0) Notify("EXPEDITION_NO_RELIVE_TIP_STR");
        else PopWindowManager.Instance.open(WndNameDefine.EXPEDITION_RECOVER_WND, [m_data]);
    }

    protected override void onClickSearch()
    {
        if (!ExpeditionManager.Instance.CheckAndDoChangeDay()) ExpeditionManager.Instance.send_expedition_reward_site_recv_c2s(m_data.p_site);
    }
}

/// <summary>Describes a campfire that the team has not reached yet.</summary>
public sealed partial class ExpeditionRestShowInfoWnd : BaseWnd
{
    [Argument] ExpeditionSiteVo m_data;
    [Node("shownode/tipnode/tipLb")] UILabel tipLb;
    [Node("shownode/bgsp/recoverstrLb")] UILabel recoverstrLb;
    [Node("shownode/bgsp/recoverLb")] UILabel recoverLb;
    [Node("shownode/bgsp/rewardstrLb")] UILabel rewardstrLb;
    [Node("shownode/bgsp/rewardLb")] UILabel rewardLb;
    [Node("shownode/bgsp/rewardsp")] Node rewardsp;

    public override void SetFrame(Template frame) => AddFrame(frame, "EXPEDITION_REST_SHOW_TITLE_STR").SiblingIndex = 0;

    protected override void initFixLb()
    {
        rewardstrLb.Text = Text("Common_MAOHAO_Str", Text("Common_Reward_Str"));
        rewardsp.GetOrAdd<BaseResTips>().setProtoId(ResourceTypeDefine.EXPEDITION_SCORE, 0, true);
    }

    /// <summary>
    /// Without a row the text is empty.
    /// </summary>
    protected override void initWnd() => rewardLb.Text = $"{m_data.Row?.rewards}";
}
