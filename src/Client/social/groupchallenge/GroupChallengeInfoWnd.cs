/*
 * Presents one entrance and lets the player join a group there, either by creating a team or
 * through matching. The entrance ID passed to the window determines the list of bosses, the
 * strength, the price and the possible rewards. The arrows move an index through the bosses, and
 * ShowBoss updates the model and arrows from it. Both join buttons share one method, which asks
 * first if the player already has a group.
 */
using static Shared.GroupChallengeDefine;

namespace Client;

/// <summary>Shows the enemies and rewards behind an entrance of Undertown, with buttons to create a team or be matched with other players.</summary>
public sealed partial class GroupChallengeInfoWnd : BaseWnd
{
    const float ItemScale = 0.8f;

    [Argument] int m_entranceId;
    [Asset(PathManager.BASE_ITEM_CELL_PATH)] Template m_itemcellGo;
    [Node("top")] Node m_topform;
    [Node("leftboss/herotex")] Node m_herotex;
    [Node("leftboss/leftrowSp")] Node m_leftrowBtn;
    [Node("leftboss/rightrowSp")] Node m_rightrowBtn;
    [Node("rightinfo/drop/contentview/content")] QorGridList m_grid;
    [Node("rightinfo/foes/foesLb")] UILabel m_foesLb;
    [Node("rightinfo/price/priceLb")] UILabel m_priceLb;
    [Node("rightinfo/createBtn")] Node m_createBtn;
    [Node("rightinfo/autoBtn")] Node m_autoBtn;

    RotateModel m_model = null!;
    List<(int Level, int Boss)> m_bosses = [];
    int m_index;

    static GroupChallengeManager Groups => GroupChallengeManager.Instance;

    /// <summary>
    /// The index is reset together with the list, since a position from another entrance could lie
    /// beyond the end of the new one.
    /// </summary>
    protected override void OnArguments() => (m_bosses, m_index) = (Groups.OutpostsOf(m_entranceId), 0);

    protected override void init()
    {
        AddTitleBar(m_topform, "GROUP_TITLE_STR", ExplainDefine.ExplainType.GROUP_LOG).setResType(ResourceTypeDefine.GOLD, ResourceTypeDefine.PHYSICAL);
        m_model = m_herotex.Add(new RotateModel { p_needHeadFace = false });
    }

    protected override void registEvent()
    {
        m_leftrowBtn.OnClick(() => Browse(-1));
        m_rightrowBtn.OnClick(() => Browse(1));
        m_createBtn.OnClick(() => Join(isMatched: false));
        m_autoBtn.OnClick(() => Join(isMatched: true));
        m_grid.cellTemplateObj = CreateHiddenCell(m_itemcellGo);
        m_grid.OnCreateCell += static node =>
        {
            // Rewards are shown at 80% size and without a number. The data for the grid therefore
            // passes 0 as the count.
            node.LocalScale = new Vector3(ItemScale);
            node.GetOrAdd<BaseItemCell>().is_needShowCount = false;
        };
        m_grid.init();
    }

    protected override void initWnd()
    {
        ShowBoss();
        (m_foesLb.Text, m_priceLb.Text) = (Groups.StrengthText(m_entranceId), GroupChallengeManager.PriceText(m_entranceId));
        // An unknown entrance gives an empty grid instead of an error.
        m_grid.SetData([.. (group_challenge_entrance_proto.Instance.FindById(m_entranceId)?.drop_rewards ?? []).Select(static item => ItemRow.Item(item, 0))]);
    }

    void Browse(int by)
    {
        // With three bosses the index stays between 0 and 2, so browsing stops at the ends. Max is
        // needed for an empty list: its upper limit would be -1, and Clamp throws if the maximum
        // is below the minimum.
        m_index = Math.Clamp(m_index + by, 0, Math.Max(0, m_bosses.Count - 1));
        ShowBoss();
    }

    void ShowBoss()
    {
        // Without bosses no model is set, and the next line hides both arrows. With three bosses,
        // index 0 shows only the right arrow, 1 shows both and 2 only the left.
        if (m_index < m_bosses.Count) m_model.setDataWithRateType(m_bosses[m_index].Boss, ModelDefine.ModelShowRateType.MONSTER, null);
        (m_leftrowBtn.Active, m_rightrowBtn.Active) = (m_index > 0, m_index + 1 < m_bosses.Count);
    }

    /// <summary>Joins a group. Players who already belong to a group must choose whether to leave it or to return to it.</summary>
    void Join(bool isMatched)
    {
        // Without a group there is nothing to lose, so the request is sent at once and no dialog
        // appears.
        if (!Groups.GetIsInGroupChallenge())
        {
            Send(ChallengeStartType.NORMAL);
            return;
        }
        DialogManager.Instance.ShowCommonDialog(new DialogArgs
        {
            info = Text("GROUP_REIN_TIP_STR"), btnLeftFunc = _ => Send(ChallengeStartType.FORCE),
            btnRightstr = Text("GROUP_REIN_CHECK_ORIGION_STR"), btnRightFunc = static _ => Groups.OnGoEnterGroupChallenge(false, 0),
        });

        // Keeps the player's choice between matching and creating through the dialog, so that the
        // forced request is of the same kind as the button tapped.
        void Send(ChallengeStartType type)
        {
            if (isMatched) Groups.send_group_challenge_auto_match_c2s(m_entranceId, (byte)type);
            else Groups.send_group_challenge_create_c2s(m_entranceId, (byte)type);
        }
    }
}
