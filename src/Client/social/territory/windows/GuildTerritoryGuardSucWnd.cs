/*
 * Lists the rewards that arrive in the message m_data, without calculating any itself.
 * onInitLoadCompleted prepares the list, and initWnd then fills it and shows the price of
 * inspiring. One button hides the window, and the other only sends the request.
 */
namespace Client;

/// <summary>Shows the rewards of a guard duty, with a button to inspire the guild.</summary>
public sealed partial class GuildTerritoryGuardSucWnd : BaseWnd
{
    [Argument] guild_territory_recv_guard_rewards_s2c m_data;
    [Asset(PathManager.BASE_ITEM_CELL_PATH)] Template itemCell;
    [Node("info/reward")] Node m_reward;
    [Node("info/reward/contentview/content")] QorGridList m_grid;
    [Node("info/reward/toppanel/leftrowsp")] Node m_leftrowGo;
    [Node("info/reward/toppanel/rightrowsp")] Node m_rightrowGo;
    [Node("info/closeBtn")] Node m_quitBtn;
    [Node("info/inspireBtn")] Node m_inspireBtn;
    [Node("info/inspireBtn/cost/costsp")] Node m_costSp;
    [Node("info/inspireBtn/cost/costLb")] PriceLabel m_costLb;

    public override void SetFrame(Template frame) => AddFrame(frame, "GUILD_TERRITORY_GUARD_SUC_TIP").SiblingIndex = 0;

    protected override void onInitLoadCompleted()
    {
        var arrows = m_reward.Add<QorGridRow>();
        arrows.InitRow(m_leftrowGo, m_rightrowGo);
        // Unlike the lists from GuardRewards.MakeList, this one shows plain item cells, which need
        // no further setup.
        CellList.Make(m_grid, itemCell, static node => node.GetOrAdd<BaseItemCell>(), arrows);
    }

    protected override void registEvent()
    {
        m_quitBtn.OnClick(Hide);
        // The method is bound to the manager instance that exists now, not looked up again at each
        // click.
        m_inspireBtn.OnClick(GuildTerritoryManager.Instance.send_guild_territory_inspire_c2s);
    }

    protected override void initWnd()
    {
        m_grid.SetData([.. ItemRow.Items(m_data.rewards)]);
        // The price comes from the common values and is paid in move points, so the tip and the
        // label both use MOVE_POINT.
        var cost = GuildTerritoryManager.Instance.GetCommonValue(GuildTerritoryDefine.COMMON_INSPIRE_COST_KEY);
        m_costSp.GetOrAdd<BaseResTips>().setProtoId(ResourceTypeDefine.MOVE_POINT, 0, true);
        m_costLb.Show(ResourceTypeDefine.MOVE_POINT, cost);
    }
}
