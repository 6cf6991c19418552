/*
 * Fills one row of the arena leaderboard with a player's rank, name, victories and heroes, and
 * offers a button that starts a test fight against that player. SetBaseHeroCell has to run before
 * a row with heroes is filled, because MakeCell builds the hero cells from that template. On the
 * player's own row, a marker takes the place of the button.
 */
namespace Client;

[Template("Mirror/MirrorRankCell")]
public sealed partial class MirrorRankCell : NewQorBaseCell<RankVo>
{
    const int HeroWidth = 106;
    const float HeroScale = 0.8f;

    [Node("bgsp")] UISprite m_bgSp;
    [Node("bgsp/indexLb")] UILabel m_indexLb;
    [Node("bgsp/indexSp")] UISprite m_indexSp;
    [Node("bgsp/nameLb")] UILabel m_nameLb;
    [Node("bgsp/winnumLb")] UILabel m_winnumLb;
    [Node("bgsp/heropos")] Node m_heropos;
    [Node("bgsp/fightBtn")] Node m_fightBtn;
    [Node("bgsp/selfnode")] Node m_selfform;

    readonly List<BaseHeroCell> m_herocells = [];
    Template m_baseHeroCellGo = null!;

    public override object? GetDataId() => m_data?.p_index;

    public void SetBaseHeroCell(Template template) => m_baseHeroCellGo = template;

    /// <summary>
    /// m_data is read at the tap, not when the handler is attached, so a row that has been given
    /// other data challenges the player it shows now.
    /// </summary>
    protected override void registEvent() => m_fightBtn.OnClick(() => MirrorManager.Instance.send_mirror_test_fight_c2s(m_data.p_roleInfo!.roleid));

    protected override void initCell()
    {
        UIUtils.SetRankIndexShow(m_indexLb, m_indexSp, m_data.p_index);
        (m_nameLb.Text, m_winnumLb.Text) = (m_data.p_roleInfo?.rolename ?? "", Text("MIRROR_WINNUM_STR", m_data.p_rank_value));
        // Hides surplus cells instead of destroying them, since the row may later show a player with more heroes.
        m_herocells.Show([.. m_data.p_heros.Select(static hero => new BaseData(hero, null))], MakeCell);
        var isSelf = m_data.p_roleInfo is { } role && MainCharManager.Instance.getIsSelf(role.roleid);
        (m_selfform.Active, m_fightBtn.Active) = (isSelf, !isSelf);
        m_bgSp.SpriteName = isSelf ? "tray_ember" : "tray";
    }

    BaseHeroCell MakeCell(int index)
    {
        // Cells stand side by side from the left: index 0 is at x = 0 and index 2 at x = 106 * 2 =
        // 212.
        var cell = m_baseHeroCellGo.Create(m_heropos).Add<BaseHeroCell>();
        (cell.Node.LocalPosition, cell.Node.LocalScale) = (new Vector3(HeroWidth * index, 0, 0), new Vector3(HeroScale));
        cell.OnChooseCellFunc = hero => MirrorManager.Instance.send_mirror_query_rank_hero_info_c2s(m_data.p_roleInfo!.roleid, hero.getValueInt64(ATTR_ID));
        return cell;
    }
}
