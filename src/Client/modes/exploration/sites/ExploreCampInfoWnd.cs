namespace Client;

/// <summary>The window of a camp, where the team can treat its wounds or search the area.</summary>
public sealed partial class ExploreCampInfoWnd : CampWnd
{
    [Argument] explore_camp_info_s2c m_data;
    [Node] UITexture placetex;
    [Node("infonode/roletexnode/hpnode/hpbarbgsp")] TeamHealth m_health;
    [Node("infonode/rightmiddle/actionnode/treatmentBtn")] UISprite treatment;
    [Node("infonode/rightmiddle/actionnode/treatmentBtn/moreLb")] UILabel treatmentMoreLb;
    [Node("infonode/rightmiddle/actionnode/searchBtn/moreLb")] UILabel searchMoreLb;

    /// <summary>
    /// The items that the team had won before it searched the area, as IDs and amounts. To show what the search has found, they are compared with the
    /// team's items after the search.
    /// </summary>
    Dictionary<int, int> trophies = [];

    static Dictionary<int, int> Trophies => ExploreManager.Instance.GetAllTrophyDatas().GroupBy(static trophy => trophy.p_item_protoid)
        .ToDictionary(static heap => heap.Key, static heap => heap.Sum(static trophy => trophy.p_item_count));

    protected override (string Title, string Description, string Treatment) Texts => ("Explore_CAMP_TITLE_STR", ExploreManager.Instance.CampTextKey, "Explore_campcure_name_str");
    protected override IEnumerable<BattleheroStatusVo> Team => ExploreManager.Instance.GetAllHeroStatusData();

    protected override void init() => m_hadbackfunc = true;

    protected override void initWnd()
    {
        base.initWnd();
        NamedPicture.Show(placetex, ExploreManager.Instance.CampPicture);
        m_health.Show(static () => (ExploreManager.Instance.GetTotalCurHp(), ExploreManager.Instance.GetTotalMaxHp()));
        ShowOffers();
    }

    void ShowOffers()
    {
        var (needsTending, hasRemedies) = (TreatManager.Instance.GetIsHadCanTreatHeroInExplore(), TreatManager.Remedies.Count > 0);
        treatment.SpriteName = needsTending && hasRemedies ? "bead_leaf" : "bead_slate";
        treatmentMoreLb.Text = !needsTending ? Text("NO_HERO_CAN_BETREAT_TIP") : hasRemedies ? Text("EXPLORE_CAMP_CURE_DES_STR", m_data.left_replenish_times) : Text("TREAT_NONEITEM_STR");
        searchMoreLb.Text = Text(ExploreManager.Instance.IsTeamRested ? "EXPLORE_CAMP_RESTED_DES_STR" : "EXPLORE_CAMP_SEARCH_DES_STR");
    }

    protected override void registEvent()
    {
        base.registEvent();
        Subscribe(Event.EXPLORE_CAMP_SEARCH_SUC, onActionBack);
    }

    /// <summary>Asks whether to leave the level, since the player cannot close the camp without choosing one of its actions.</summary>
    protected override void onClickBackFunc() => ExploreManager.Instance.QuitExplore();

    protected override void onClickSearch()
    {
        trophies = Trophies;
        ExploreManager.Instance.send_explore_camp_search_c2s();
    }

    /// <summary>Opens the window for treating wounds. If the player closes that window without using a remedy, the camp is shown again.</summary>
    protected override void onClickTreatment()
    {
        if (!TreatManager.Instance.GetIsHadCanTreatHeroInExplore())
        {
            Notify("NO_HERO_CAN_BETREAT_TIP");
            return;
        }
        TreatManager.Instance.OpenTreatMent(m_data.left_replenish_times);
        Hide();
    }

    void onActionBack()
    {
        Hide();
        ExploreManager.Instance.OnTrigerUpdateCurSite();
        ShowFoundItems();
    }

    /// <summary>Says what the search has found. A message is enough for the few resources, and does not delay the choice of an item.</summary>
    void ShowFoundItems()
    {
        rw[] won = [.. Trophies.Select(heap => new rw(heap.Key, heap.Value - trophies.GetValueOrDefault(heap.Key), 0)).Where(static reward => reward.count > 0)];
        if (won.Length > 0) ItemManager.NotifyGains(won);
    }
}
