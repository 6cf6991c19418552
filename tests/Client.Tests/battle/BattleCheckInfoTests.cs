using Client.Tests.Assets;
using Client.Tests.Windows;
using Engine;
using Pictures;
using static Shared.AttrKeyDefine;
using Page = Client.BattleCheckInfoWnd.BattleCheckInfoWndType;

namespace Client.Tests.Battle;

/// <summary>Tests the window about a fighter, and the tooltips for skills and attribute limits.</summary>
public sealed class BattleCheckInfoTests : ContentFixture
{
    const int Boss = 151_030;

    readonly Hand hand;

    public BattleCheckInfoTests() => hand = new Hand(World);

    static PopWindowManager Windows => PopWindowManager.Instance;
    static Node Wnd => Windows.getWndByname(WndNameDefine.BATTLE_CHECKINFO_WND)!.Node;
    static Node Detail => Wnd.Child("rightmiddle/detailinfo");

    [Opens(WndNameDefine.BATTLE_CHECKINFO_WND)]
    static object?[] AboutBoss() => [new BattleCheckInfoWndData(Fight().getTeamInfo(2)!.getMembers()[0], Page.NULL, null)];

    /// <summary>Starts a battle between a boss and a hero who has two wounds.</summary>
    static BattleCore Fight()
    {
        var row = servant_hero_proto.Instance.Find("50101")!;
        var hero = BattleFixture.Fighter(1, false, [row.skill_1, row.skill_2, row.skill_3], (ATTR_PROTOID, 50101), (ATTR_CLOTH_DISPLAYID, row.resId), (ATTR_LEVEL, 30));
        hero.hero_info.attrs = [.. hero.hero_info.attrs, new kvobject { key = ATTR_SELF_ABNORMALS, value = new Pair<byte>[] { new() { first = 1, second = 2 }, new() { first = 2, second = 1 } } }];
        var data = BattleFixture.Data([hero], [BattleMember.Of(creature_proto.Instance.Find($"{Boss}")!, 1001, 1)]);
        var core = new BattleCore(data, BattleType.MAIN_QUEST);
        (BattleManager.Instance.p_BattleCore, BattleManager.Instance.p_statu) = (core, BattleManager.BattleMgrStatu.FIGHTING);
        BattleFixture.Begin(data, core);
        for (var step = 0; step < 60; step++) core.onUpdate(BattleDefine.FRAME_TIME);
        return core;
    }

    static BattleBaseController Member(BattleCore core, int team) => core.getTeamInfo(team)!.getMembers()[0];

    void Open(BattleBaseController fighter, Page page, object? first)
    {
        BattleManager.Instance.DoOpenBattleBuffInfoWnd(fighter, page, first);
        World.Run(15);
    }

    [Fact]
    public void Boss_page_shows_the_prepared_skill_and_traits_while_the_battle_is_paused()
    {
        var boss = Member(Fight(), 2);
        var nature = boss.p_battleDeActiveSkillManager.GetAllTeXingSkillDatas()[0];
        Open(boss, Page.TEXING, nature.m_skillId);
        Assert.True(Global.schedulerMgr.GetIsPause());
        Assert.Equal(nature.m_skillname, Detail.Child("nameLb").Get<UILabel>()!.Text);
        hand.Click(Wnd.Child("rightmiddle/infonode/contentview/content/cdinfo/bgsp"));
        Assert.Equal(boss.GetMonsterPreSkillData()!.m_skillname, Detail.Child("nameLb").Get<UILabel>()!.Text);
        Assert.Single(Wnd.GetAll<BattleCheckCell>(), static line => line.Node.Child("bgsp/selectsp").Active);
        hand.Click(new System.Numerics.Vector2(-500, 0));
        World.Run(30);
        Assert.False(Windows.isOpen(WndNameDefine.BATTLE_CHECKINFO_WND));
        Assert.False(Global.schedulerMgr.GetIsPause());
    }

    [Fact]
    public void Click_below_the_window_closes_it()
    {
        Open(Member(Fight(), 1), Page.NULL, null);
        var ground = UiRectangle.Around(Wnd.Child("rightmiddle/infonode/groundSp"));
        hand.Click(ground.Center);
        World.Run(30);
        Assert.True(Windows.isOpen(WndNameDefine.BATTLE_CHECKINFO_WND));
        hand.Click(new System.Numerics.Vector2(ground.Center.X, ground.Bottom - 10));
        World.Run(30);
        Assert.False(Windows.isOpen(WndNameDefine.BATTLE_CHECKINFO_WND));
    }

    [Fact]
    public void Hero_page_shows_ailments_and_ignores_a_missing_skill()
    {
        Open(Member(Fight(), 1), Page.ABNORMAL, 4711);
        Assert.Equal(2, Wnd.GetAll<BattleCheckSkillCell>().Count);
        Assert.False(Detail.Active);
        Assert.False(Wnd.Child("rightmiddle/infonode/contentview/content/cdinfo").Active);
        Assert.Empty(Errors);
    }

    [Fact]
    public void Exceeded_attribute_limits_are_highlighted()
    {
        TipsManager.Instance.DirectOpenAttrTips(2);
        World.Run(3);
        var labels = UIManager.Instance.tipsLayer!.GetAll<AttrTips>().Single().Node.GetAll<UILabel>().Where(static label => label.Node.Name == "Label").ToArray();
        Assert.Equal(hero_break_limit_proto.Instance._table.Count, labels.Length);
        Assert.Equal(2, labels.Count(static label => label.Color == ColorDefine.NORMALYELLO));
    }

    [Fact(Explicit = true)]
    public void Screenshot_of_the_fighter_information_pages() => PictureTest.Run(() =>
    {
        World.Enter();
        using var window = PictureTest.Open(World);
        GameTemplates.Shared.Create("UI/Login/LoginBg", UIManager.Instance.mainUILayer);
        var core = Fight();
        Show("check-boss", () => Open(Member(core, 2), Page.CD_SKILL, null));
        Show("check-nature", () => Open(Member(core, 2), Page.TEXING, Member(core, 2).p_battleDeActiveSkillManager.GetAllTeXingSkillDatas()[0].m_skillId));
        Show("check-hero", () => Open(Member(core, 1), Page.ABNORMAL, AilmentRow.Of(Member(core, 1).p_data)[0].m_skillId));
        Show("tip-limits", () => TipsManager.Instance.DirectOpenAttrTips(2));
        Show("tip-kinds", TipsManager.Instance.DirecOpenTrendTips);
        Show("tip-skill", () => TipsManager.Instance.DirectOpenSkillInfoTips(5010103, default, 20, 20));

        void Show(string name, Action open)
        {
            open();
            window.Run(20, PictureTest.FileOf(name));
            Windows.hideAll();
            TipsManager.Instance.CloseAll();
            window.Run(10);
        }
    });
}
