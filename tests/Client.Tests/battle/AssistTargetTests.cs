using Client.Tests.Assets;
using Client.Tests.Windows;
using Engine;
using Pictures;
using static Shared.AttrKeyDefine;

namespace Client.Tests.Battle;

/// <summary>Tests the window that lists a loan hero's goals for a battle.</summary>
public sealed class AssistTargetTests : ContentFixture
{
    const int Floor = 7;

    static PopWindowManager Windows => PopWindowManager.Instance;

    [Opens(WndNameDefine.BATTLE_ASSISTANT_TARGET_WND)]
    static object?[] Place() => [-0.5f, 0.3f, 0f];

    /// <summary>Starts a battle with a loan hero at 40 % health and a teammate at full health.</summary>
    void Fight()
    {
        LoadTable(quest_proto.Instance, Samples.TableText([Target(1, 80003, 20101, 1), Target(2, 80005, 500, 1), Target(3, 80004, 0, 3)]));
        var data = BattleFixture.Data([
            BattleFixture.Hero(1, (ATTR_HERO_TYPE, CreatureDefine.HEROTYPE_ASSIST), (ATTR_HP, 400), (ATTR_HPMAX, 1000)), BattleFixture.Hero(2, (ATTR_PROTOID, 20101))],
            [BattleFixture.Monster(1)]);
        var core = new BattleCore(data, BattleType.ADVENTURE_ASSIST);
        (BattleManager.Instance.p_BattleCore, BattleManager.Instance.p_battleType) = (core, core.BattleType);
        BattleManager.Instance.p_data.initBattle(1, data.p_attack.ToArray(), data.p_defense.ToArray(), data.p_random_key, [Floor]);
        core.prepareBattle(data.p_attack[0], data.p_defense[0], data.p_random_key);
        AdventureManager.Instance.recv_adventure_assist_add_s2c(new(new adventure_assist(Floor, 0, 0, [new(1, 1, 0), new(2, 2, 0), new(3, 3, 0)], 0, 0)));
    }

    static quest_protoItem Target(int id, int kind, int wanted, int goal) =>
        new() { id = $"{id}", desType = kind, param = [wanted], maxval = goal, word_description = "BATTLE_ADVICE_LEVEL" };

    string[] Open()
    {
        Windows.open(WndNameDefine.BATTLE_ASSISTANT_TARGET_WND, Place());
        World.Run(20);
        Assert.True(Errors.Count == 0, string.Join("|", Errors));
        return [.. Windows.getWndByname(WndNameDefine.BATTLE_ASSISTANT_TARGET_WND)!.Node.GetAll<BattleAssistantTargetCell>()
            .Select(static cell => cell.Node.Child("progress/progressLb").Get<UILabel>()!.Text)];
    }

    [Fact]
    public void Helper_goals_show_individual_and_total_progress()
    {
        Fight();
        Assert.Equal(["(1/1)", "(0/1)", "(0/3)", "(0/1)"], Open());
        Assert.True(Global.schedulerMgr.GetIsPause());
        Windows.hideAll();
        World.Step();
        Assert.False(Global.schedulerMgr.GetIsPause());

        var guest = BattleManager.Instance.p_BattleCore!.GetAssistantController()!;
        guest.p_data.init(ATTR_HP, 500L);
        quest_proto.Instance.Find("3")!.maxval = 0;
        Assert.Equal(["(1/1)", "(1/1)", "(0/0)", "(1/1)"], Open());
    }

    [Fact(Explicit = true)]
    public void Screenshot_of_the_helper_goals() => PictureTest.Run(() =>
    {
        World.Enter();
        using var window = PictureTest.Open(World);
        GameTemplates.Shared.Create("UI/Login/LoginBg", UIManager.Instance.mainUILayer);
        Fight();
        Open();
        window.Run(10, PictureTest.FileOf("assist-targets"));
    });
}
