/*
 * Explains the rewards of the boss whose proto ID is passed as the argument. initFixLb writes the
 * texts that are the same for every boss, from common values, and initWnd fills the icon and the
 * two reward rows from that boss's table row.
 */
using static Shared.ZombieDefine;

namespace Client;

/// <summary>
/// Shows the rewards for each fight against a boss, and the rewards after the boss's death: those for the player whose town it attacked, and those
/// for the helpers.
/// </summary>
public sealed partial class ZombieBossRewardWnd : BaseWnd
{
    const int CellWidth = 142, PermillePerPercent = 10;

    [Argument] int m_protoId;
    [Asset(PathManager.BASE_ITEM_CELL_PATH)] Template itemCell;
    [Node("infonode/battlereward/headSp")] UISprite headSp;
    [Node("infonode/battlereward/rewardstr{1..2}Lb")] UILabel[] lines;
    [Node("infonode/battlereward/reward{1..2}Sp")] UISprite[] icons;
    [Node("infonode/battlereward/rewards{1..2}Lb")] UILabel[] amounts;
    [Node("infonode/killreward/find/rewardpos")] Node finder;
    [Node("infonode/killreward/aid/rewardpos")] Node aider;
    [Node("infonode/killreward/rewardtipLb")] UILabel rewardtipLb;

    public override void SetFrame(Template frame) => AddFrame(frame, "COMMON_REWARD_PRE_STR");

    protected override void initFixLb()
    {
        // The common value is in permille, and the cast to float keeps the fraction: 25 is shown
        // as 2.5 percent.
        Write(0, Text("ZOMBIETIDE_BOSS_REWARD_1_STR", ZombieManager.GetCommonValue(COMMON_BOSS_REWARD_HP_REDUCE_BASE) / (float)PermillePerPercent), COMMON_BOSS_REWARD_BASE);
        Write(1, Text("ZOMBIETIDE_BOSS_REWARD_2_STR"), COMMON_BOSS_REWARD_MAX);
        // This is an integer division, so the tip shows whole percents: 300 permille gives 30.
        rewardtipLb.Text = Text("ZOMBIETIDE_BOSS_AID_REWARD_PERCENT_STR", ZombieManager.GetCommonValue(COMMON_BOSS_AID_REWARD_PERCENT) / PermillePerPercent);
    }

    protected override void initWnd()
    {
        // The row is null for an unknown ID. HeadIconOf and Show both accept null.
        var row = zombie_boss_proto.Instance.FindById(m_protoId);
        headSp.SpriteName = ZombieBossManager.Instance.HeadIconOf(row);
        Show(finder, row?.finder_rewards);
        Show(aider, row?.aid_rewards);
    }

    void Write(int line, string text, string amount)
    {
        lines[line].Text = text;
        icons[line].Node.GetOrAdd<BaseResTips>().setProtoId(ResourceTypeDefine.ELECTOR, 0, true);
        amounts[line].Text = $"{ZombieManager.GetCommonValue(amount)}";
    }

    /// <summary>Shows the rewards from right to left.</summary>
    void Show(Node parent, List<IntegerList>? rewards)
    {
        // Loops over a copy, so that destroying a child cannot disturb the enumeration.
        foreach (var old in parent.Children.ToArray()) old.Destroy();
        ItemRow.Show(ItemRow.Items(rewards), itemCell, parent, (0, -CellWidth));
    }
}
