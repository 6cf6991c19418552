using static Shared.ExploreDefine;

namespace Client;

/// <summary>The result of a level, with buttons for the next level and for making the team stronger. Every button leaves the level.</summary>
public sealed partial class ExploreFinWnd : BaseWnd
{
    const int ButtonStep = 200;
    /// <summary>The scale of the tower that represents the level. The tower of a chapter's last level is shown in full size instead.</summary>
    const float SmallTowerScale = 0.7f;

    [Argument] ExploreEnterSectionData m_data;
    /// <summary>Whether the player had won the level before this attempt.</summary>
    [Argument] bool m_isbeforewin;
    [Node] Node winpos;
    [Node] Node failpos;
    [Node("wordtex")] Node m_wordtex;
    [Node("losetex")] Node m_losetex;
    [Node("justtex")] Node m_justtex;
    [Node("{word,just,lose}tex/towerSp")] UISprite[] m_towers;
    [Node("bgtex")] Node m_tipnode;
    [Node("bgtex/tipLb")] UILabel m_tipLb;
    [Node("failnode")] Node m_failnode;
    [Node("failnode/actionpos/{rolelevelUp,roleupgrade,draw,equip,equipLevelUp,retry,goOn}Btn")] Node[] m_allBtns;
    [Node("failnode/actionpos/{rolelevelUp,roleupgrade,draw,equip,equipLevelUp,retry,goOn}Btn/btnLb")] UILabel[] m_allBtnLbs;

    /// <summary>The ways to make the team stronger, in the order of their buttons.</summary>
    static readonly (EXPLORE_ENHANCE_TYPE Way, string Name)[] options =
    [
        (EXPLORE_ENHANCE_TYPE.LEVEL_UP, "ENHANCE_LEVELUP_BTN_STR"), (EXPLORE_ENHANCE_TYPE.GRADE_UP, "ENHANCE_GRADEUP_BTN_STR"),
        (EXPLORE_ENHANCE_TYPE.DRAW, "ENHANCE_DRAW_BTN_STR"), (EXPLORE_ENHANCE_TYPE.EQUIP_MAKE, "ENHANCE_EQUIP_BTN_STR"),
        (EXPLORE_ENHANCE_TYPE.EQUIP_LEVEL_UP, "ENHANCE_EQUIP_LEVELUP_BTN_STR"), (EXPLORE_ENHANCE_TYPE.RETRY, "ENHANCE_RETRY_BTN_STR"),
        (EXPLORE_ENHANCE_TYPE.GO_ON, "ENHANCE_GO_ON_BTN_STR"),
    ];

    protected override void initFixLb()
    {
        var next = ExploreManager.Instance.GetLevelShowStr(ExploreManager.Instance.LevelAfter(m_data.p_section));
        foreach (var (label, option) in m_allBtnLbs.Zip(options))
            label.Text = Text(option.Way == EXPLORE_ENHANCE_TYPE.RETRY && !m_data.GetIsPassedSuc() ? "BATTLE_RETRY_RETRYBTN" : option.Name, next);
    }

    protected override void registEvent()
    {
        foreach (var (button, option) in m_allBtns.Zip(options))
            button.OnClick(() =>
            {
                ExploreManager.Instance.SetLevelExploreType(option.Way);
                DoHideWnd();
            });
    }

    protected override void initWnd()
    {
        var (isPassed, isNarrow) = (m_data.GetIsPassedSuc(), m_data.GetIsPassedSuc() && m_data.GetIsJustPass());
        var isEasy = isPassed && !isNarrow;
        m_wordtex.Active = isEasy;
        m_justtex.Active = isNarrow;
        m_losetex.Active = !isPassed;
        var isGreat = ExploreManager.Instance.IsLastOfChapter(m_data.p_section);
        if (!isGreat) foreach (var tower in m_towers) Shrink(tower);
        m_tipLb.Text = Text(isEasy ? isGreat ? "Explore_Section_pass_tower_tip" : "Explore_Section_pass_suc_tip" : isNarrow ? "Explore_Section_pass_just_tip" : "Explore_Section_pass_fail_tip");
        m_tipnode.LocalPosition = (isEasy ? winpos : failpos).LocalPosition;
        ShowOptions(isPassed, isNarrow);
    }

    /// <summary>Scales the tower without moving its base.</summary>
    static void Shrink(UISprite tower)
    {
        tower.Node.LocalPosition -= new Vector3(0, tower.Height * (1 - SmallTowerScale) / 2, 0);
        tower.Node.LocalScale = new Vector3(SmallTowerScale, SmallTowerScale, 1);
    }

    void ShowOptions(bool isPassed, bool isNarrow)
    {
        List<EXPLORE_ENHANCE_TYPE> offered = isNarrow || !isPassed && !m_isbeforewin ? FindEnhancements() : [];
        if (!isPassed || m_isbeforewin) offered.Add(EXPLORE_ENHANCE_TYPE.RETRY);
        if (isPassed && ExploreManager.Instance.LevelAfter(m_data.p_section) != 0) offered.Add(EXPLORE_ENHANCE_TYPE.GO_ON);
        m_failnode.Active = offered.Count > 0;
        foreach (var (button, option) in m_allBtns.Zip(options))
        {
            var position = offered.IndexOf(option.Way) + 1;
            button.Active = position > 0;
            button.LocalPosition = new Vector3(UIUtils.GetCellPosByMiddle(ButtonStep, position, offered.Count), 0, 0);
        }
    }

    /// <summary>
    /// Returns the ways to make the team stronger that the player can use now. Recruiting is only included if no hero can be awakened, or if there is
    /// no other way.
    /// </summary>
    static List<EXPLORE_ENHANCE_TYPE> FindEnhancements()
    {
        List<EXPLORE_ENHANCE_TYPE> ways = [];
        var canAwaken = HeroUpManager.Instance.HaveWeakHero();
        if (!canAwaken) ways.Add(EXPLORE_ENHANCE_TYPE.DRAW);
        if (Has(BuildingDefine.BuildingType.TRAINING))
            ways.AddRange(canAwaken ? [EXPLORE_ENHANCE_TYPE.LEVEL_UP, EXPLORE_ENHANCE_TYPE.GRADE_UP] : [EXPLORE_ENHANCE_TYPE.LEVEL_UP]);
        if (Has(BuildingDefine.BuildingType.FACTORY))
            ways.AddRange(BuildManager.Instance.CanBuildItem() ? [EXPLORE_ENHANCE_TYPE.EQUIP_MAKE, EXPLORE_ENHANCE_TYPE.EQUIP_LEVEL_UP] : [EXPLORE_ENHANCE_TYPE.EQUIP_LEVEL_UP]);
        return ways.Count > 0 ? ways : [EXPLORE_ENHANCE_TYPE.DRAW];

        static bool Has(BuildingDefine.BuildingType type) => BuildingManager.Instance.GetCanUseAndHadFuncBuilding((int)type) is not null;
    }

    protected override object? Subject => m_data.p_is_success;

    public override void onClickOutOfSelf() => DoHideWnd();

    void DoHideWnd()
    {
        ExploreManager.Instance.send_explore_quit_c2s();
        Hide();
    }
}
