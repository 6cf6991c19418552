using Client.Tests.Assets;
using Engine;

namespace Client.Tests.Feedback;

public class RewardTests : GameFixture
{
    public RewardTests()
    {
        LoadGameTables();
        GameTemplates.Shared.Create("UI/UIRoot").Name = "UIRoot";
        UIManager.Instance.start();
    }

    [Opens(WndNameDefine.COMMON_BOX_REWARD_WND_NAME)]
    static object?[] Box() => [1, Rewards(3)];

    [Opens(WndNameDefine.COMMON_BOX_REWARD_WND_WITH_RANDOM_NAME)]
    static object?[] RandomBox() => [1, new object?[] { 7 }];

    [Opens(WndNameDefine.COMMON_PASS_SUCCESS_WND)]
    static object?[] Stage() => [new CommonPassSuccessWndData(CommonPassSuccessWndData.Adventure, 7)];

    static int[] PositionsIn(Node row) => [.. row.Children.Where(node => node.Exists()).Select(node => (int)node.LocalPosition.X)];

    static rw[] Rewards(int count) => [.. Enumerable.Range(0, count).Select(i => new rw(2 + i, 5, 0))];

    [Theory]
    [InlineData(1, new[] { 0 })]
    [InlineData(2, new[] { -70, 70 })]
    [InlineData(3, new[] { -130, 0, 130 })]
    [InlineData(4, new[] { -200, -67, 66, 199 })]
    [InlineData(5, new[] { -240, -120, 0, 120, 240 })]
    [InlineData(6, new int[0])]
    [InlineData(0, new int[0])]
    public void A_box_shows_its_rewards_in_a_row_or_a_list(int count, int[] positions)
    {
        var window = GameTemplates.Shared.Create("UI/MessageBox/CommonRewardBoxWnd").Add<CommonBoxRewardWnd>();
        window.SetFrame(GameTemplates.Shared.Find("UI/Base/BaseWndBagSmallNoXianNode")!);
        window.setData([1, Rewards(count)]);
        Assert.Equal(positions, PositionsIn(window.Node.Child("bode/itemform")));
        Assert.Equal(count > 5, window.Node.Child("bode/contentview").Active);
        Assert.False(window.Node.Child("bode/bottom").Active);
        Assert.Equal([], Errors);
    }

    [Fact]
    public void Stage_rewards_are_centred()
    {
        var level = new instance_explore_level_protoItem { id = "7", first_rewards = [.. Enumerable.Range(2, 4).Select(id => new IntegerList { list = [id, 5] })] };
        LoadTable(new instance_explore_level_proto(), Samples.TableText([level]));
        var window = GameTemplates.Shared.Create("UI/GetReward/CommonPassSuccessWnd").Add<CommonPassSuccessWnd>();
        window.setData([new CommonPassSuccessWndData(CommonPassSuccessWndData.Adventure, 7)]);
        Assert.Equal([-171, -57, 57, 171], PositionsIn(window.Node.Child("CommonPassSuccessAction/rewardnode/rewardpos")));
    }
}
