using System.Numerics;
using Engine;
using Pictures;
using static Client.FlyBattleWordCellData;

namespace Client.Tests.Feedback;

public class FeedbackPictures : GameFixture
{
    /// <summary>Takes a screenshot after each of the given numbers of frames.</summary>
    void Draw(string name, Action make, params int[] frames) => PictureTest.Run(() =>
    {
        World.Enter();
        using var window = PictureTest.Open(World);
        LoadGameTables();
        GameTemplates.Shared.Create("UI/UIRoot").Name = "UIRoot";
        UIManager.Instance.start();
        FlyWordManager.Instance.start();
        make();
        foreach (var (i, count) in frames.Index()) window.Run(count, PictureTest.FileOf(frames.Length == 1 ? name : $"{name}-{i}"));
        Assert.Equal([], Errors);
    });

    static Node Window(string template) => GameTemplates.Shared.Create(template, UIManager.Instance.wndLayer);

    static kvobject ResourceAmount(int resource, int amount) => new() { key = (uint)ResourceTypeDefine.getTabType(resource), value = amount };

    [Fact]
    public void Screenshot_of_notices_and_broadcasts() => Draw("notices", () =>
    {
        Window("UI/Login/LoginBg");
        var fly = FlyWordManager.Instance;
        fly.showSystemTips("Sir Aldous now guards the east gate");
        fly.showEvaluateTip("Well fought: <2>100 and <8>240");
        fly.p_broadcastword.showBroadCastTips("Otis has found the Sun Amulet in the old mill. The market opens at noon.");
    }, 3, 5, 40, 11);

    [Fact]
    public void Screenshot_of_a_gain_flying_to_its_counter() => Draw("gain", () =>
    {
        MainCharManager.Instance.initBaseData(new o { attrs = [ResourceAmount(2, 248310), ResourceAmount(3, 86), ResourceAmount(8, 9420)] });
        Window("UI/Base/BaseWndBgNode").Add<BaseWndBg>();
        var title = Window("UI/Base/BaseWndTitleNode").Add<BaseWndTitle>();
        title.p_explainType = ExplainDefine.ExplainType.ROBOT;
        title.setTitle("Robot works");
        title.setResType(2, 3, 8, 0);
        MainCharManager.Instance.UpdateBaseData([ResourceAmount(2, 249310)]);
        FlyWordManager.Instance.ShowFlyAndResTopChange(new Node("chest") { LocalPosition = new Vector3(-200, -100, 0) }, 2, 1000, 8, null);
    }, 8, 12, 14, 8);

    [Fact]
    public void Screenshot_of_battle_and_growth_messages() => Draw("words", () =>
    {
        Show(NewBattleFlyType.Damage, -400, 0, 1, 1284);
        Show(NewBattleFlyType.Damage, -100, 0, 3, 4820);
        Show(NewBattleFlyType.Damage, 200, 0, 4, 312);
        Show(NewBattleFlyType.Damage, 400, 0, 2, 0);
        Show(NewBattleFlyType.Damage, -400, 200, 102, 50);
        Show(NewBattleFlyType.Damage, -100, 200, 5, 800);
        Show(NewBattleFlyType.Guard, 200, 200);
        FlyWordManager.Instance.showAttrTips(3016, 12, -150, -100, FlyAttr.ATTR_TYPE.ATTR_KEY);
        FlyWordManager.Instance.showAttrTips(4006, 340, -150, -100, FlyAttr.ATTR_TYPE.ATTR_KEY);
    }, 4, 8, 12, 14);

    static void Show(NewBattleFlyType type, float x, float y, params long[] args) => FlyWordManager.Instance.p_newbattleFly.showBattleFly(
        new FlyBattleWordCellData(type, args, (long)(x + y)) { localposchangepos = new Vector3(x, y, 0) });

    [Fact]
    public void Screenshot_of_all_kinds_of_tips() => Draw("tips", () =>
    {
        Window("UI/Login/LoginBg");
        var item = new ItemVo();
        item.initDataByProtoId(2, 100, 0);
        TipsManager.Instance.DirectOpenItemTip(item, new Vector3(-560, 200, 0), 60, 60, false, null, 0);
        TipsManager.Instance.DirecOpenTrendTips();
        TipsManager.Instance.DirectOpenAchieveTip(int.Parse(quest_proto.Instance._table.Last(static row => row.type == (int)TASK_TYPE.ACHIEVEMENT).id), true);
    }, 20);

    [Fact]
    public void Screenshot_of_a_level_up() => Draw("level-up", () =>
    {
        Window("UI/Login/LoginBg");
        TipsManager.Instance.DirecOpenRoleUplevelTips(11, 12);
    }, 3);

    [Theory]
    [InlineData(4)]
    [InlineData(9)]
    public void Screenshot_of_a_reward_box(int count) => Draw($"reward-box-{count}", () =>
    {
        Window("UI/Login/LoginBg");
        var window = Window("UI/MessageBox/CommonRewardBoxWnd").Add<CommonBoxRewardWnd>();
        window.SetFrame(GameTemplates.Shared.Find("UI/Base/BaseWndBagSmallNoXianNode")!);
        window.setData([1, Enumerable.Range(0, count).Select(i => new rw(2 + i, 5, 0)).ToArray()]);
    }, 30);

    [Fact]
    public void Screenshot_of_a_reward_box_filled_by_scripts() => Draw("reward-box-chance", () =>
    {
        Window("UI/Login/LoginBg");
        Entry.RunScript("""
            patch(CommonBoxRewardWithRandomWnd, "getIsHaveRandomReward", function() return true end)
            patch(CommonBoxRewardWithRandomWnd, "getShowItemdata", function()
                local items = {}
                for i = 1, 3 do
                    items[i] = ItemVo()
                    items[i]:initDataByProtoId(i + 1, 5, 0)
                end
                return items
            end)
            """);
        var window = Window("UI/MessageBox/CommonRewardBoxWithRandomWnd").Add<CommonBoxRewardWithRandomWnd>();
        window.SetData(GameTemplates.Shared.Find("UI/Item/itemCell")!, 1, []);
        Assert.Equal(3, window.Node.Child("bode/itemform").Children.Count);
    }, 10);

    [Fact]
    public void Screenshot_of_a_passed_stage() => Draw("stage-passed", () =>
    {
        Window("UI/Login/LoginBg");
        var level = new instance_explore_level_protoItem { id = "7", name = "Sunny Gate", first_rewards = [.. Enumerable.Range(2, 4).Select(id => new IntegerList { list = [id, 5] })] };
        LoadTable(new instance_explore_level_proto(), Samples.TableText([level]));
        Window("UI/GetReward/CommonPassSuccessWnd").Add<CommonPassSuccessWnd>().setData([new CommonPassSuccessWndData(CommonPassSuccessWndData.Adventure, 7)]);
    }, 20);
}
