/*
 * Works out what a reset costs and returns, and sends the request once the payment dialog runs its
 * callback. Refunds are summed from the level and grade tables, and the price comes from the
 * number of earlier resets that AmuletManager holds. Nothing is changed locally: the server's
 * messages bring the result.
 */
using static Shared.ItemAttrKey;
using static Shared.ResourceTypeDefine;

namespace Client;

/// <summary>The window for resetting an amulet to level 1. Shows the price and the resources that the player gets back.</summary>
public sealed partial class AmuletRebuildWnd() : AmuletFramedWnd("MainUI_UPDATESPECIAL_STR")
{
    [Node("ResourceNode/0")] Node resourceNode;
    [Node("Rewards/cell{0,1}")] Node[] m_rewards;
    [Node("Rewards/cell{0,1}/Sprite")] UISprite[] m_rewardSps;
    [Node("Rewards/cell{0,1}/Label")] UILabel[] m_rewardLbs;
    [Node("AbandonBtn")] Node m_cancelBtn;
    [Node("ReBuildBtn")] Node m_reBuildBtn;
    [Node("ReBuildBtn/Resource")] Node m_BtnResource;
    [Node("ReBuildBtn/Resource/icon")] UISprite m_resSp;
    [Node("ReBuildBtn/Resource/Label")] PriceLabel m_resLb;

    int Level => m_data.getValueInt32(ITEM_ATTR_LEVEL);
    int Grade => m_data.getValueInt32(ITEM_ATTR_GRADE);

    protected override void registEvent()
    {
        m_cancelBtn.OnClick(Hide);
        m_reBuildBtn.OnClick(() => DialogManager.Instance.AskBeforePaying(Price, () =>
        {
            AmuletManager.Instance.send_amulet_reset_c2s(m_data.getValueInt32(ITEM_ATTR_SLOT));
            Hide();
        }));
    }

    protected override void initWnd()
    {
        resourceNode.GetOrAdd<TopTitleCell>().setResType(GOLD, true, false, false);
        // Row n holds the cost of leaving level n, so the current level's row is left out: level 4
        // sums rows 1 to 3, and level 1 gives 0. Math.Max is needed because Enumerable.Range
        // throws on a negative count.
        ShowRefund(0, DROP_TYPE_BATTERY, Enumerable.Range(1, Math.Max(0, Level - 1)).Sum(level => amulet_level_proto.Instance.FindById(level)?.needresource ?? 0));
        // Unlike the levels, the current grade's row is included: grade 2 sums rows 1 and 2, and
        // grade 0 gives 0.
        var cores = Enumerable.Range(1, Math.Max(0, Grade)).Sum(grade => amulet_grade_proto.Instance.FindById(grade)?.needcore ?? 0);
        ShowRefund(1, DROP_TYPE_ENERGY_CORE, cores);
        m_rewards[1].Active = cores > 0;
        ShowPrice();
    }

    void ShowRefund(int index, int resource, int amount) =>
        (m_rewardSps[index].SpriteName, m_rewardLbs[index].Text) = (ItemUtil.getIconPath(resource), NumberTexts.Of(amount));

    /// <summary>The price of the next reset. It rises with each reset until the last row of amulet_reset_proto is reached.</summary>
    int Price =>
        (amulet_reset_proto.Instance.FindById(AmuletManager.Instance.getReBuildTimes(m_data.getValueInt64(ITEM_ATTR_ID)) + 1) ?? amulet_reset_proto.Instance.Last())?.speed ?? 0;

    void ShowPrice()
    {
        // After two resets, Price reads row 3. A price of 0 hides the icon and the amount on the
        // button.
        m_BtnResource.Active = Price > 0;
        m_resSp.SpriteName = ItemUtil.getSmallIconPath(GOLD);
        m_resLb.Show(GOLD, Price);
    }
}
