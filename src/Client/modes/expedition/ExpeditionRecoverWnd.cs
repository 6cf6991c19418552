/*
 * Lists the heroes who can be healed and heals the one the player confirms. A tap on a cell
 * reaches OnChoose, which sends the request after the day check and a confirmation.
 * EXPEDITION_RELIVE_SUC then refreshes that hero's cell, plays its effect and closes the window
 * after a short delay.
 */
namespace Client;

/// <summary>Lets the player choose a hero to heal at a campfire. Only heroes who need healing are listed.</summary>
public sealed partial class ExpeditionRecoverWnd : TeamListWnd<ExpeditionRecoverCell>
{
    const float CloseDelay = 0.6f;

    [Argument] ExpeditionSiteVo m_data;
    [Node("shownode/tipnode/tipLb")] UILabel tipLb;
    [Node("shownode/leftrow")] Node leftrow;
    [Node("shownode/rightrow")] Node rightrow;

    protected override string TitleKey => "EXPEDITION_RELIVE_TITLE_STR";
    protected override IEnumerable<object> Team => ExpeditionManager.Instance.GetAllNeedRecoverHeros();

    protected override void Prepare(ExpeditionRecoverCell cell, Template state, Template life, Template card)
    {
        cell.SetHeroHalfCellGo(state, life, card);
        cell.p_chooseFunc = OnChoose;
    }

    protected override QorGridRow MakeArrows()
    {
        var arrows = Node.Add<QorGridRow>();
        arrows.InitRow(leftrow, rightrow);
        return arrows;
    }

    /// <summary>
    /// The event's argument serves as the id of the cell. The window closes even if no cell matches
    /// it.
    /// </summary>
    protected override void registEvent() => Subscribe(Event.EXPEDITION_RELIVE_SUC, (_, hero) =>
    {
        (m_grid.GetCellById(hero) as ExpeditionRecoverCell)?.SetRecoverSuc();
        DelayCall(CloseDelay, Hide);
    });

    protected override void onDestroyed()
    {
        // Closing the window triggers the site update, which ExpeditionRestInfoWnd leaves out when
        // a hero has been healed. It is skipped once the session is closed.
        if (Global.isSessionOpen) ExpeditionManager.Instance.OnTrigerUpdateCurSite();
    }

    void OnChoose(ExpeditionHeroVo hero)
    {
        if (!ExpeditionManager.Instance.CheckAndDoChangeDay())
            DialogManager.Instance.showDialog(Text("EXPEDITION_RELIVE_TIP_STR"), _ => ExpeditionManager.Instance.send_expedition_reward_site_relive_c2s(m_data.p_site, hero.Id));
    }
}

[Template("Expedition/ExpeditionRecoverCell")]
public sealed partial class ExpeditionRecoverCell : ExpeditionHeroCell
{
    public Action<ExpeditionHeroVo>? p_chooseFunc;

    [Node("effectsp")] UIEffect effect;

    public void SetRecoverSuc()
    {
        UpdateRelived();
        effect.play();
    }

    protected override void OnTap() => p_chooseFunc?.Invoke(Hero);
}
