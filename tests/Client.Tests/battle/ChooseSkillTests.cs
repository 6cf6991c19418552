using Client.Tests.Windows;
using Engine;

namespace Client.Tests.Battle;

/// <summary>Tests the window in which the player chooses a skill for the team between two waves.</summary>
public sealed class ChooseSkillTests : ContentFixture
{
    static readonly List<int> skills = [5001, 5002, 5003];
    readonly BattleCore core;

    public ChooseSkillTests()
    {
        core = BattleFixture.Begin(BattleFixture.Data([BattleFixture.Hero(1)], [BattleFixture.Monster(1)]), BattleType.INSTANCE_EXPLORE);
        BattleManager.Instance.p_BattleCore = core;
    }

    static SettingManager Settings => SettingManager.Instance;

    Node Open()
    {
        PopWindowManager.Instance.open(WndNameDefine.BATTLE_CHOOSE_SKILL_WND, [new BattleChooseSkillWndData(skills)]);
        World.Run(30);
        return PopWindowManager.Instance.getWndByname(WndNameDefine.BATTLE_CHOOSE_SKILL_WND)!.Node;
    }

    static bool IsOpen => PopWindowManager.Instance.isOpen(WndNameDefine.BATTLE_CHOOSE_SKILL_WND);

    [Fact]
    public void Skill_in_the_last_chosen_slot_is_selected_after_five_seconds()
    {
        var first = Open();
        Assert.False(first.Child("infonode/actionpos/autochoosenode").Active);
        World.Run(200);
        Assert.True(IsOpen);
        var hand = new Hand(World);
        hand.Click(first.GetAll<BattleChooseSkillCell>()[1].Node.Child("pos1_1/choosenode"));
        hand.Click(first.GetAll<BattleChooseSkillCell>()[0].Node.Child("pos1_1/choosenode"));
        World.Run(40);
        Assert.Equal((false, 2), (IsOpen, Settings.GetBattleChooseSkillIndex()));

        var second = Open();
        var again = second.Child("infonode/actionpos/autochoosenode");
        Assert.True(again.Active);
        World.Run(200);
        Assert.True(IsOpen);
        hand.Click(again.Child("chooseBtn"));
        World.Run(4 * Clock.FramesPerSecond);
        Assert.True(IsOpen);
        World.Run(3 * Clock.FramesPerSecond);
        Assert.False(IsOpen);
        Assert.Equal([skills[1], skills[1]], core.p_battledata.GetTeamSkillChooseIndexs());
    }

    [Fact]
    public void Skill_cards_are_dealt_even_if_another_window_covers_them()
    {
        var windows = PopWindowManager.Instance;
        windows.open(WndNameDefine.BATTLE_CHOOSE_SKILL_WND, [new BattleChooseSkillWndData(skills)]);
        for (var frame = 0; frame < 60 && windows.getWndByname(WndNameDefine.BATTLE_CHOOSE_SKILL_WND) is null; frame++) World.Step();
        var cards = windows.getWndByname(WndNameDefine.BATTLE_CHOOSE_SKILL_WND)!.Node.GetAll<BattleChooseSkillCell>();
        Assert.False(cards[2].Node.Child("pos1_1/choosenode").Active);
        windows.onSetWndVisible(WndNameDefine.BATTLE_CHOOSE_SKILL_WND, false);
        World.Run(5);
        windows.onSetWndVisible(WndNameDefine.BATTLE_CHOOSE_SKILL_WND, true);
        World.Run(30);
        new Hand(World).Click(cards[2].Node.Child("pos1_1/choosenode"));
        World.Run(40);
        Assert.Equal([skills[2]], core.p_battledata.GetTeamSkillChooseIndexs());
    }

    [Fact]
    public void Back_key_closes_the_skill_choice_without_learning()
    {
        Settings.SaveBattleChooseSkillIndex(3);
        Open();
        PopWindowManager.Instance.OnCurWndBackClose();
        World.Run(20);
        Assert.Equal((false, 3), (IsOpen, Settings.GetBattleChooseSkillIndex()));
    }
}
