namespace Client;

/// <summary>The best of the arena, whom everybody may try himself against.</summary>
public sealed partial class MirrorRankWnd : BaseWnd
{
    [Argument] RankInfoData m_data;
    [Asset(PathManager.BASE_HERO_CELL_PATH)] Template m_baseHeroPrefabGo;
    [Node("infonode/content/titlenode/ranktitleLb")] UILabel m_ranktitleLb;
    [Node("infonode/content/titlenode/nametitleLb")] UILabel m_nametitleLb;
    [Node("infonode/content/titlenode/recentwintitleLb")] UILabel m_recentwintitleLb;
    [Node("infonode/content/titlenode/fieldtitleLb")] UILabel m_fieldtitleLb;
    [Node("infonode/content/contentview/content")] QorGridList m_grid;
    [Node("infonode/content/empty")] Node m_emptyform;
    [Node("infonode/content/empty/emptyLb")] UILabel m_emptyLb;

    public void setBgGo(Template frame) => AddFrame(frame, "MIRROR_RANK_TITLE_STR").SiblingIndex = 0;

    protected override void initFixLb()
    {
        (m_ranktitleLb.Text, m_nametitleLb.Text) = (Text("MIRROR_RANK_NUM_TITLE_STR"), Text("MIRROR_MEMBERN_TITLE_STR"));
        (m_recentwintitleLb.Text, m_fieldtitleLb.Text) = (Text("MIRROR_RANK_WIN_TITLE_STR"), Text("MIRROR_DEFEND_TITLE_STR"));
    }

    protected override void registEvent()
    {
        base.registEvent();
        m_grid.OnCreateCell += node => node.GetOrAdd<MirrorRankCell>().SetBaseHeroCell(m_baseHeroPrefabGo);
        m_grid.init();
    }

    protected override void initWnd()
    {
        m_grid.SetData([.. m_data.p_infos]);
        m_emptyform.Active = m_data.p_infos.Count == 0;
    }
}
