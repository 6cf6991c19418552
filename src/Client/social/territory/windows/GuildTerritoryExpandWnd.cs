/*
 * Shows the guild's level, its number of plots and the price of the next one, and requests the
 * plot at the position of m_data. initWnd fills in all of this, and it runs again on both events
 * from registEvent, so it must stay repeatable.
 */
namespace Client;

/// <summary>Buys a new plot for the guild's territory.</summary>
public sealed partial class GuildTerritoryExpandWnd : BaseWnd
{
    [Argument] GuildTerritoryVo m_data;
    [Node("top")] Node m_topform;
    [Node("infonode/levelnode/valueLb")] UILabel m_levelLb;
    [Node("infonode/territorynode/valueLb")] UILabel m_territoryLb;
    [Node("infonode/costnode/valueLb")] PriceLabel m_costLb;
    [Node("infonode/expandBtn")] Node m_expandBtn;

    protected override void init() => AddTitleBar(m_topform).SetUpForPlot();

    protected override void initFixLb() => m_baseWndTitle!.setTitle(Text("GUILD_TERRITORY_TITLE", GuildManager.Instance.getData().p_guildname));

    protected override void registEvent()
    {
        m_expandBtn.OnClick(() => GuildTerritoryManager.Instance.send_guild_territory_expand_c2s(m_data.GetPositon()));
        // Updates the price when another guild member has bought a plot, because each plot costs more than the one before.
        Subscribe(initWnd, Event.GUILD_UPDATE, Event.GUILD_TERRITORY_ADD_TERRITORY);
    }

    protected override void initWnd()
    {
        m_levelLb.Text = NumberTexts.Of(GuildManager.Instance.getData().p_guild_level);
        m_territoryLb.Text = Text("COMMON_FENHAO_STR", GuildTerritoryCityManager.Instance.GetTerritoryOpenNums(),
            GuildTerritoryManager.Instance.GetCommonValue(GuildTerritoryDefine.COMMON_TERRITORYNUM_KEY));
        // The price is paid from the guild's materials, not the player's own. The stock is passed
        // as a function, so that it can be read again later.
        m_costLb.Show(static () => GuildManager.Instance.getData().p_materials, GuildTerritoryCityManager.Instance.GetTerritoryExpandCost());
    }

    /// <summary>
    /// The null check covers a window that is destroyed when there is no city manager.
    /// </summary>
    protected override void onDestroyed() => Global.guildTerritoryCityMgr?.SetFocusChoosingTerritoryBack();
}
