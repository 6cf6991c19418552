namespace Client;

/// <summary>
/// A window with a rival in the arena and the rival's defending heroes. The player can start the fight, or pay to replace the rival.
/// </summary>
public sealed partial class MirrorFightWnd : BaseWnd
{
    const int HeroWidth = 148, TeamSize = 4;

    [Argument] MirrorRivalVo m_data;
    [Asset(PathManager.BASE_ROLE_CELL_PATH)] Template m_baseRolePrefabGo;
    [Asset(PathManager.BASE_HERO_CELL_PATH)] Template m_baseHeroPrefabGo;
    [Node("node/closebgsp/closeBtn")] Node closeBtn;
    [Node("node/rolenode/rolepos")] Node m_rolepos;
    [Node("node/rolenode/rolenameLb")] UILabel m_rolenameLb;
    [Node("node/rolenode/rolelevelLb")] UILabel m_rolelevelLb;
    [Node("node/rolenode/fightnode/fightLb")] UILabel m_fightLb;
    [Node("node/rolenode/fightnode/ownLb")] UILabel m_ownLb;
    [Node("node/rolenode/fightnode/ownNamesLb")] UILabel m_ownNamesLb;
    [Node("node/defendnode/heropos")] Node m_heropos;
    [Node("node/defendnode/changeBtn")] UISprite m_changeBtn;
    [Node("node/defendnode/changeBtn/cost")] Node m_costform;
    [Node("node/defendnode/changeBtn/cost/costLb")] PriceLabel m_costLb;
    [Node("node/defendnode/lefttimesLb")] UILabel m_lefttimesLb;
    [Node("node/defendnode/fightBtn")] Node m_fightBtn;

    readonly List<BaseHeroCell> m_herocells = [];
    BaseRoleCell m_roleCell = null!;

    static MirrorManager Arena => MirrorManager.Instance;

    protected override void init() => m_closeBtn = closeBtn;

    protected override void registEvent()
    {
        m_roleCell = m_baseRolePrefabGo.Create(m_rolepos).Add<BaseRoleCell>();
        m_changeBtn.Node.OnClick(() => DialogManager.Instance.AskBeforePaying(NextRivalChange?.cost ?? 0, () => Arena.send_mirror_refresh_rival_c2s(m_data.p_index)));
        m_fightBtn.OnClick(() => Arena.send_mirror_fight_c2s(m_data.p_index));
        Subscribe(Event.MIRROR_RIVAL_REFRESH, OnRivalRefresh);
        Subscribe(Event.MIRROR_FIGHT_TIMES_UPDATE, ShowLeftTimes);
    }

    protected override void initWnd()
    {
        m_roleCell.SetData(new BaseData(m_data.p_role));
        (m_rolenameLb.Text, m_rolelevelLb.Text) = (m_data.p_role.rolename, Text("MIRROR_RANK_LAST_WIN_STR", m_data.p_acc_defense_win_times));
        m_fightLb.Text = NumberTexts.Of(m_data.p_fightforce);
        m_ownLb.Text = Text("MIRROR_OWN_STRENGTH_STR", OwnStrength);
        m_ownNamesLb.Text = StringUtils.JoinNames(OwnBestHeroes.Select(static hero => Text(HeroUtil.Row(hero)?.namekey)));
        ShowHeroes();
        ShowLeftTimes();
        RefreshOnChange(ShowPrice);
    }

    /// <summary>
    /// The total strength of the best team that the player could select, for comparison with the rival's team. If the player has several copies of a
    /// hero, only the strongest one counts, since a team cannot contain two copies.
    /// </summary>
    internal static long OwnStrength => OwnBestHeroes.Sum(static hero => hero.getValueInt64(ATTR_FIGHTFORCE));

    static IEnumerable<BaseData> OwnBestHeroes => HeroListManager.Instance.getAllHeroData().OrderByDescending(static hero => hero.getValueInt64(ATTR_FIGHTFORCE))
        .DistinctBy(static hero => hero.getValueInt32(ATTR_PROTOID)).Take(TeamSize);

    void ShowHeroes()
    {
        m_herocells.ForEach(static cell => cell.Node.Destroy());
        m_herocells.Clear();
        foreach (var (index, hero) in m_data.p_heros.Index())
        {
            var cell = m_baseHeroPrefabGo.Create(m_heropos).Add<BaseHeroCell>();
            cell.Node.LocalPosition = new Vector3(UIUtils.GetCellPosByMiddle(HeroWidth, index + 1, m_data.p_heros.Count), 0, 0);
            cell.OnChooseCellFunc = chosen => Arena.send_mirror_query_rival_hero_info_c2s(m_data.p_index, chosen.getValueInt64(ATTR_ID));
            cell.SetData(new BaseData(hero, null));
            m_herocells.Add(cell);
        }
    }

    void ShowLeftTimes() => m_lefttimesLb.Text = Text("MIRROR_LEFTTIMES_STR", Arena.GetLeftAttackTimes());

    /// <summary>The price of replacing the rival. Null if the player cannot replace any more rivals today.</summary>
    static mirror_refresh_rival_protoItem? NextRivalChange => mirror_refresh_rival_proto.Instance.FindById(Arena.GetHadRefreshTimes() + 1);

    /// <summary>
    /// Shows the price of replacing the rival. If the player cannot replace any more rivals today, the button turns grey. A click still sends the
    /// request, and the server answers with the reason.
    /// </summary>
    void ShowPrice()
    {
        var price = NextRivalChange;
        m_costform.Active = price is not null;
        if (price is null)
        {
            UIUtils.setSpGray(m_changeBtn);
            return;
        }
        UIUtils.setSpNormal(m_changeBtn);
        m_costLb.Show(ResourceTypeDefine.GOLD, price.cost);
    }

    void OnRivalRefresh(mirror_rival rival)
    {
        m_data.RivalRefresh(rival);
        initWnd();
        Node.Get<QorPlayAnimtion>()?.PlayAndReset("MessageBox_jin");
    }
}
