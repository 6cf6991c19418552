/*
 * Shows the title and rewards of a completed stage, which is either an expedition site or an
 * adventure level. The type in the argument selects the table that initWnd reads, and later the
 * manager that receives the claim for the same ID. Without an argument, or with another type,
 * nothing is filled in and nothing is sent.
 */
namespace Client;

/// <summary>Describes the completed stage whose reward the player can claim.</summary>
/// <param name="p_typeparam">The ID of the level or site.</param>
public sealed record CommonPassSuccessWndData(int p_type, int p_typeparam)
{
    public const int Adventure = 1;
    public const int Expedition = 2;
}

/// <summary>Shows the rewards for a completed stage and lets the player claim them.</summary>
public sealed partial class CommonPassSuccessWnd : BaseWnd
{
    const int CellWidth = 114;
    const float CellScale = 0.8f;

    [Argument] CommonPassSuccessWndData? m_data;
    [Asset(PathManager.BASE_ITEM_CELL_PATH)] Template itemCell;
    [Node("CommonPassSuccessAction/infonode/passLb")] UILabel m_passLb;
    [Node("CommonPassSuccessAction/rewardnode/rewardpos")] Node m_rewardpos;
    [Node("CommonPassSuccessAction/rewardnode/getrewardBtn")] Node m_rewardBtn;

    protected override void registEvent() => m_rewardBtn.OnClick(onClickReward);

    protected override void initWnd()
    {
        // The comparison is false if m_data is null, so the ID is read only when there is an
        // argument.
        if (m_data?.p_type == CommonPassSuccessWndData.Expedition) ShowSite(expedition_site_proto.Instance.FindById(m_data.p_typeparam));
        if (m_data?.p_type == CommonPassSuccessWndData.Adventure) ShowLevel(instance_explore_level_proto.Instance.FindById(m_data.p_typeparam));
    }

    void ShowSite(expedition_site_protoItem? site)
    {
        // A site that is not in the table counts as difficulty 0 and has no rewards.
        m_passLb.Text = Text("EXPEDITION_REWARD_TITLE_STR", Text(expedition_difficulty_proto.Instance.FindById(site?.difficulty ?? 0)?.name));
        ShowRewards(ItemRow.Items(site?.final_rewards));
    }

    void ShowLevel(instance_explore_level_protoItem? level)
    {
        // own_id points to the row in instance_explore_proto whose name comes before the level's
        // own name.
        m_passLb.Text = $"{Text(instance_explore_proto.Instance.FindById(level?.own_id ?? 0)?.name)} {Text(level?.name)}";
        ShowRewards(ItemRow.Items(level?.first_rewards));
    }

    void ShowRewards(List<ItemVo> items)
    {
        foreach (var old in m_rewardpos.Children.ToArray()) old.Destroy();
        // CellScale shrinks the cells but not the distance between them: each X position is 114
        // greater than the last.
        ItemRow.Show(items, itemCell, m_rewardpos, (UIUtils.GetCellPosByMiddle(CellWidth, 1, items.Count), CellWidth), CellScale);
    }

    /// <summary>Requests the rewards. The window stays open until the servers confirm.</summary>
    void onClickReward()
    {
        if (m_data?.p_type == CommonPassSuccessWndData.Expedition) ExpeditionManager.Instance.send_expedition_final_site_recv_c2s(m_data.p_typeparam);
        if (m_data?.p_type == CommonPassSuccessWndData.Adventure) AdventureManager.Instance.send_adventure_recv_box_c2s(m_data.p_typeparam);
    }
}
