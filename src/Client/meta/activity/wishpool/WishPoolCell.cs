/*
 * Shows one wish of the pool and its highlight. SetItemTemplateCell has to run before SetData,
 * which fills the reward cell made there. SetMoveChoosed starts a highlight that OnUpdate fades
 * out, whereas SetFinalChoosed sets one that stays. Both go through Light, which also cancels a
 * fade in progress.
 */
namespace Client;

/// <summary>A wish in the player's own pool or in another player's.</summary>
/// <param name="p_index">From 1.</param>
public sealed record WishPoolCellData(bool p_isinself, int p_index);

[Template("WishPool/WishPoolCell")]
public sealed partial class WishPoolCell : QorBaseCell
{
    const float m_playtotaltime = 0.3f;

    [Node("itempos")] Node m_itempos;
    [Node("itempos/effect")] Node m_effectpos;
    [Node("chooseSp")] UISprite m_chooseSp;

    BaseItemCell m_rewardcell = null!;
    WishPoolCellData m_data = null!;
    bool m_isplaying;
    float m_playingtime;

    public void SetItemTemplateCell(Template itemCell) => m_rewardcell = itemCell.Create(m_itempos).Add<BaseItemCell>();

    public override void SetData(object data)
    {
        m_data = (WishPoolCellData)data;
        var row = wish_pool_range_proto.Instance.FindById(m_data.p_index)!;
        // One table row holds the rewards for both kinds of pool, so the same index can show
        // different items at home and in another town.
        var (reward, special) = m_data.p_isinself ? (row.self_rewards, row.self_special) : (row.other_rewards, row.other_special);
        m_rewardcell.SetData(ItemRow.Item(reward[0], reward[1]));
        m_effectpos.Active = special == 1;
        SetMoveChoosedEnd();
    }

    public override object GetData() => m_data;

    public override object GetDataId() => m_data.p_index;

    /// <summary>Lights the wish up for a moment as the light passes.</summary>
    public void SetMoveChoosed()
    {
        // Has to come before the fade is started, because Light clears m_isplaying.
        Light(true);
        (m_isplaying, m_playingtime) = (true, 0);
        SoundManager.Instance.playUIEffectSound(SoundDefine.SOUND_WISH_POOL);
    }

    public void SetMoveChoosedEnd() => Light(false);

    /// <summary>Keeps the granted wish lit.</summary>
    public void SetFinalChoosed() => Light(true);

    protected override void OnUpdate()
    {
        if (!m_isplaying) return;
        m_playingtime += World.Clock.Delta;
        // Alpha starts at 1 and changes by -1 over the duration, fastest at the beginning: after
        // 0.15 of 0.3 seconds it is already down to 0.25.
        if (m_playingtime < m_playtotaltime) m_chooseSp.Alpha = EaseFuntion.QuadEaseOut(m_playingtime, 1, -1, m_playtotaltime);
        else SetMoveChoosedEnd();
    }

    void Light(bool isLit)
    {
        m_isplaying = false;
        (m_chooseSp.Node.Active, m_chooseSp.Alpha) = (isLit, 1);
    }
}
