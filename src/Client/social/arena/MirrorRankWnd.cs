/*
 * Feeds the entries of the received leaderboard to a grid of MirrorRankCell rows, or shows a
 * placeholder if there are no entries. registEvent hooks up row creation first, so that a row has
 * its hero cell template by the time initWnd supplies the data.
 */
namespace Client;

/// <summary>The arena's leaderboard. The player can start a test fight against any player on it.</summary>
public sealed partial class MirrorRankWnd : BaseWnd
{
    [Argument] RankInfoData m_data;
    [Asset(PathManager.BASE_HERO_CELL_PATH)] Template m_baseHeroPrefabGo;
    [Node("infonode/content/contentview/content")] QorGridList m_grid;
    [Node("infonode/content/empty")] Node m_emptyform;

    public override void SetFrame(Template frame) => AddFrame(frame, "MIRROR_RANK_TITLE_STR").SiblingIndex = 0;

    protected override void registEvent()
    {
        m_grid.OnCreateCell += node => node.GetOrAdd<MirrorRankCell>().SetBaseHeroCell(m_baseHeroPrefabGo);
        m_grid.init();
    }

    protected override void initWnd()
    {
        m_grid.SetData([.. m_data.p_infos]);
        m_emptyform.Active = m_data.p_infos.Count == 0;
    }
}
