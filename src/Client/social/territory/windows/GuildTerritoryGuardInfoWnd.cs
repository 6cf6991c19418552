/*
 * Fills in its figures from the guild's data and the common values, and its reward list from
 * GuardRewards. onInitLoadCompleted prepares the list before initWnd gives it data. The button
 * sends only the position of the plot; the cost shown here is not part of the request.
 */
namespace Client;

/// <summary>Shows the duration, cost and possible rewards of guarding a plot. A button starts the guard duty.</summary>
public sealed partial class GuildTerritoryGuardInfoWnd : BaseWnd
{
    [Argument] GuildTerritoryVo m_data;
    [Asset(PathManager.BASE_ITEM_WITH_DES_CELL_PATH)] Template findCell;
    [Asset(PathManager.BASE_ITEM_CELL_PATH)] Template itemCell;
    [Node("info/guardtime/timeLb")] UILabel m_timeLb;
    [Node("info/honour/valueLb")] UILabel m_honourLb;
    [Node("info/outpost")] Node m_outpost;
    [Node("info/outpost/contentview/content")] QorGridList m_grid;
    [Node("info/outpost/toppanel/leftrowsp")] Node m_leftrowGo;
    [Node("info/outpost/toppanel/rightrowsp")] Node m_rightrowGo;
    [Node("info/guardBtn")] Node m_guardBtn;
    [Node("info/guardBtn/cost/costsp")] Node m_costSp;
    [Node("info/guardBtn/cost/costLb")] PriceLabel m_costLb;

    static GuildTerritoryManager Territory => GuildTerritoryManager.Instance;

    public override void SetFrame(Template frame) => AddFrame(frame, "GUILD_TERRITORY_GUARD_TITLE").SiblingIndex = 0;

    protected override void onInitLoadCompleted()
    {
        var arrows = m_outpost.Add<QorGridRow>();
        arrows.InitRow(m_leftrowGo, m_rightrowGo);
        GuardRewards.MakeList(m_grid, findCell, itemCell, arrows);
    }

    protected override void registEvent() => m_guardBtn.OnClick(() => Territory.send_guild_territory_guard_c2s(m_data.GetPositon()));

    protected override void initWnd()
    {
        // The common value is a length of time, not a point in time.
        m_timeLb.Text = ServerDataTimeManager.Instance.getHaveDayInfoTime(Territory.GetCommonValue(GuildTerritoryDefine.COMMON_ROLE_GUARD_TOTAL_TIME));
        // The same prosperity also goes into the rewards below, through GuardRewards.Of.
        m_honourLb.Text = NumberTexts.Of(GuildManager.Instance.getData().p_prosperity);
        var cost = Territory.GetCommonValue(GuildTerritoryDefine.COMMON_ROLE_GUARD_COST);
        // GetOrAdd prevents a second tip on the icon if initWnd runs again. The tip and the price
        // label must name the same resource.
        m_costSp.GetOrAdd<BaseResTips>().setProtoId(ResourceTypeDefine.MOVE_POINT, 0, true);
        m_costLb.Show(ResourceTypeDefine.MOVE_POINT, cost);
        // Nothing is filtered out, so each row of the output table appears, even if its chance is
        // 0.
        m_grid.SetData([.. GuardRewards.Of(m_data)]);
    }
}
