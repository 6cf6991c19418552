/*
 * Lets the player pick a battle team from the heroes that each group member has brought, shown as
 * one row per member. ShowHeroes builds a GroupBattleMemberCell for each member, and that cell
 * creates the hero cells and hands them the window's callbacks. A tap travels from the hero cell
 * to OnChooseMemberHeroCell, which passes the matching offered hero to the selection code of the
 * base class. MarkInList goes the other way and refreshes the hero cells after a change.
 */
using static Shared.GroupChallengeDefine;

namespace Client;

/// <summary>Prepares a battle of the player's group in Undertown. The player can choose heroes of all members.</summary>
public sealed partial class GroupBattlePrepareWnd : BattlePrepareWnd
{
    const int MemberHeight = 210;

    [Asset(PathManager.BASE_HERO_CHOOSE_CELL_PATH)] Template m_heroChooseGo;
    [Asset(PathManager.BASE_HERO_CELL_PATH)] Template m_heroGo;
    [Node("lefttop/choosehero/startpos")] Node m_startpos;
    [Node("lefttop/choosehero/startpos/GroupBattleMemberCell")] Node m_memberCellGo;

    readonly List<GroupBattleMemberCell> m_membercells = [];

    /// <summary>Disables sorting, because the heroes of each group member are shown together.</summary>
    protected override bool CanBeSorted => false;

    protected override void registEvent()
    {
        base.registEvent();
        // When a member leaves the group, removes this member's heroes from the list and from the selected team. While another window covers this
        // one, the update is postponed.
        Subscribe(Event.GROUP_DELETE_MEMBER, () =>
        {
            if (Node.ActiveInHierarchy) initWnd();
            else DelayCall(0, initWnd);
        });
    }

    protected override void ShowHeroes()
    {
        m_memberCellGo.Active = false;
        // The list can be built again, for example after a member has left, so the old rows are
        // destroyed first. Otherwise new rows would be placed on top of them.
        m_membercells.ForEach(static cell => cell.Node.Destroy());
        m_membercells.Clear();
        foreach (var (index, member) in GroupChallengeManager.Instance.GetAllMembers().Index())
        {
            var cell = m_memberCellGo.Clone(m_startpos).GetOrAdd<GroupBattleMemberCell>();
            // Rows run downwards from the start position: the rows with index 0, 1 and 2 are at y
            // = 0, -210 and -420.
            cell.Node.LocalPosition = new Vector3(0, -MemberHeight * index, 0);
            cell.Node.Active = true;
            (cell.p_choosecallFunc, cell.p_getIsSelectFunc) = (OnChooseMemberHeroCell, hero => GetIsHadChoosedHeroId(hero.getValueInt64(ATTR_ID)));
            // The two callbacks must be assigned before this call, since it copies them into the
            // hero cells. Callbacks assigned later would not reach those cells.
            cell.SetBaseRoleCell(m_heroChooseGo, m_heroGo);
            cell.SetData(member);
            m_membercells.Add(cell);
        }
    }

    /// <summary>
    /// GetMemberHeroCell returns null in the rows of members who did not bring this hero, so those
    /// rows are skipped.
    /// </summary>
    protected override void MarkInList(BattleheroStatusVo hero) => m_membercells.ForEach(cell => cell.GetMemberHeroCell(hero.p_heroid)?.UpdateChooseState());

    /// <summary>
    /// The limit per member is checked before the rules of the base class. If two heroes of one
    /// member are already chosen, a third gets this message, while a hero that no current member
    /// has brought passes this check.
    /// </summary>
    protected override string? ReasonAgainst(BattleheroStatusVo hero) =>
        !GetIsCanChooseHeroByConditionOneTeam(hero.p_heroid) ? "GROUP_BATTLE_SEND_TIP_STR" : base.ReasonAgainst(hero);

    void OnChooseMemberHeroCell(BaseData hero, BaseHeroChooseCell cell)
    {
        // The hero cell holds its own BaseData, so the offered hero is looked up by ID. If the
        // battle does not offer that hero, the tap does nothing.
        if (FindHero(hero.getValueInt64(ATTR_ID)) is { } offered) OnChooseCellData(offered, fromclickUI: true, auto: false, needorder: true);
    }

    /// <summary>Whether a hero can be added to the team. Only a limited number of heroes in a team may belong to the same member.</summary>
    bool GetIsCanChooseHeroByConditionOneTeam(long heroId) =>
        GroupChallengeManager.Instance.GetAllMembers().Find(member => member.p_heros.Exists(hero => hero.heroid == heroId)) is not { } owner
        || owner.p_heros.Count(hero => GetIsHadChoosedHeroId(hero.heroid)) < GROUP_ONE_TEAM_SEND_MAX;
}

[Template("GroupChallenge/GroupBattleMemberCell")]
public sealed partial class GroupBattleMemberCell : NewQorBaseCell<GCGroupMemberVo>
{
    const int HeroWidth = 144;

    public Action<BaseData, BaseHeroChooseCell>? p_choosecallFunc;
    public Func<BaseData, bool>? p_getIsSelectFunc;

    [Node("nameLb")] UILabel m_nameLb;
    [Node("startpos")] Node m_startpos;

    readonly List<BaseHeroChooseCell> m_herocells = [];

    public override object? GetDataId() => m_data?.p_role.roleid;

    public void SetBaseRoleCell(Template choose, Template hero)
    {
        // Creates the full number of cells whatever the member has brought, with the third one at
        // x = 288. Call this once per row, because a second call would add another set.
        for (var index = 0; index < GroupChallengePrepareWnd.MaxHeroes; index++)
        {
            var cell = choose.Create(m_startpos).Add<BaseHeroChooseCell>();
            cell.Node.LocalPosition = new Vector3(HeroWidth * index, 0, 0);
            cell.p_isneedshowhp = false;
            cell.p_choosecallFunc = p_choosecallFunc;
            cell.p_getIsChooseFunc = p_getIsSelectFunc;
            cell.setOpenType(OpenChooseHeroType.GroupChallengeChoose);
            cell.SetHeroCellGo(hero);
            m_herocells.Add(cell);
        }
    }

    protected override void initCell()
    {
        (m_nameLb.Text, m_nameLb.Color) = (m_data.p_role.rolename, m_data.GetIsSelf() ? ColorDefine.NORMALORANGE : ColorDefine.NORMALWHITE);
        m_herocells.Show([.. m_data.p_heros.Select(static hero => new BaseData(hero, null))]);
    }

    /// <summary>
    /// The ID arrives as an object, so Equals is used to compare values rather than references. The
    /// result is null if this member has no such hero.
    /// </summary>
    public BaseHeroChooseCell? GetMemberHeroCell(long heroId) => m_herocells.Find(cell => Equals(cell.GetDataId(), heroId));
}
