using System.Numerics;
using Client;
using Engine;
using static Shared.AttrKeyDefine;

namespace StandIn.Tests;

/// <summary>Improves heroes with clicks in their windows. All expected numbers follow from the data tables.</summary>
public sealed class GrowthTests : HeroWindowFixture
{
    const int Rowan = 50101, Linnet = 30101, Robot = 14010, Essence = 7, Metal = 9001;
    const string UpgradeButton = "rightNode/LevelUpNode/ClickBtn", Values = "rightNode/content/RoleInfo/";

    readonly BaseData rowan;

    public GrowthTests()
    {
        Change(role =>
        {
            role.UpgradeTown(15);
            foreach (var building in role.Town.Buildings) role.SendBuilding(building, withEffects: true);
        });
        SpinUntil(() => BuildingManager.Instance.GetBuildingTotalEffectValue((int)BuildingDefine.BuildingEffectType.TRAIN_MAXLEVEL) > 35, "the Training Yard's level limit did not rise");
        rowan = HeroListManager.Instance.getHeroDataByProto(Rowan).Single();
    }

    int Level => rowan.getValueInt32(ATTR_LEVEL);
    int Attack => rowan.getValueInt32(ATTR_ATTACK);
    long Health => rowan.getValueInt64(ATTR_HPMAX);

    [Fact]
    public void Hero_can_level_up_break_through_and_awaken()
    {
        var yard = Open(WndNameDefine.HEROLEVELUP_WND, OpenHeroUpType.BREAK, rowan);
        Assert.Equal(137, Attack);
        var metal = ItemUtil.getItemNum(Metal);
        LevelUpTo(yard, 20);
        Assert.Equal((345, "20/20"), (Attack, Text(yard, Values + "LevelNode/LevelLb")));
        // The hero has reached a level at which the same button starts a breakthrough, which costs items. If the player keeps clicking quickly, this
        // must not start the breakthrough by accident.
        Assert.True(yard.Child("rightNode/LevelUpNode/UpNeedNode/break").Active);
        new Hand(World).Click(yard.Child(UpgradeButton));
        World.Run(40);
        SpinUntil(() => !LoadingManager.Instance.ActiveTypes.Any(), "the screen stays locked");
        Assert.Equal((metal, 0), (ItemUtil.getItemNum(Metal), rowan.getValueInt32(ATTR_BREAK_TIMES)));
        BreakThrough(yard);
        Assert.Equal((metal - 4, 1), (ItemUtil.getItemNum(Metal), rowan.getValueInt32(ATTR_BREAK_TIMES)));
        LevelUpTo(yard, 30);
        Assert.Equal(476, Attack);
        CloseWindow(WndNameDefine.HEROLEVELUP_WND);

        Change(role => role.Join(Rowan));
        SpinUntil(() => HeroListManager.Instance.getHeroDataByProto(Rowan).Count == 2, "the second copy of the hero did not join");
        yard = Open(WndNameDefine.HEROLEVELUP_WND, OpenHeroUpType.AWAKE, rowan);
        Tap(yard, "rightNode/LevelUpNode/WerakNeedNode/Weaknode/needBtn");
        var copies = WaitForWindow(WndNameDefine.CHOSEHERO_WND);
        Tap(copies.GetAll<HeroListCell>().Single().Node.Child("bg"));
        Tap(copies, "ChoseBtn");
        SpinUntil(() => !Windows.isOpen(WndNameDefine.CHOSEHERO_WND), "the hero selection did not close");
        Tap(yard, UpgradeButton);
        ChooseSpeciality();
        Assert.Equal((35, 585, "35/35"), (Level, Attack, Text(yard, Values + "LevelNode/LevelLb")));
        AssertMatchesServer();
        Assert.Single(HeroListManager.Instance.getHeroDataByProto(Rowan));
        CloseWindow(WndNameDefine.HEROLEVELUP_WND);

        yard = Open(WndNameDefine.HEROLEVELUP_WND, OpenHeroUpType.BREAK, rowan);
        BreakThrough(yard);
        CloseWindow(WndNameDefine.HEROLEVELUP_WND);
        Change(role =>
        {
            if (!role.Bag.Items.Exists(item => item.Proto == Robot)) role.Give(Robot, 1);
            role.Bag.Items.Find(item => item.Proto == Robot)!.Effects = new() { [1] = 12 };
            role.Change(role.Hero(rowan.getValueInt64(ATTR_ID)), static hero => hero.Experience = 120);
        });
        SpinUntil(() => rowan.getValueInt32(ATTR_SELF_EXP) == 120, "the hero's experience did not change");
        var robot = ItemManager.Instance.getItemListByType((int)ItemDefine.ItemType.EQUIP).First(item => item.getValueInt32(ItemAttrKey.ITEM_ATTR_PROTO) == Robot);
        ItemManager.Instance.send_item_equip_c2s(rowan.getValueInt64(ATTR_ID), robot.getValueInt32(ItemAttrKey.ITEM_ATTR_SLOT), 1);
        SpinUntil(() => Attack == 740, "the robot did not raise the hero's attack");
        Assert.Equal(5022, Health);
        var page = Open(WndNameDefine.HERO_INFO_WND, OpenHeroInfotype.Normal, new List<BaseData> { rowan }, 0);
        Assert.Equal($"509[-][{ColorDefine.NEW_GREEN_STR}]+231[-]", page.GetAll<RoleAttrCon>().Single().Node.GetAll<UILabel>().Where(label => label.Node.Name == "attrvalue").ElementAt(1).Text);
        CloseWindow(WndNameDefine.HERO_INFO_WND);

        yard = Open(WndNameDefine.HEROLEVELUP_WND, OpenHeroUpType.BREAK, rowan);
        Assert.Equal("753", Text(yard, Values + "AttrList/1/addvalue"));
        var essence = ItemUtil.getItemNum(Essence);
        Tap(yard, UpgradeButton);
        SpinUntil(() => Level == 36, "the hero did not level up");
        Assert.Equal((essence - 800, 753, 5130L), (ItemUtil.getItemNum(Essence), Attack, Health));
    }

    [Fact]
    public void Held_button_continues_the_training()
    {
        var yard = Open(WndNameDefine.HEROLEVELUP_WND, OpenHeroUpType.BREAK, rowan);
        var (from, hand, position) = (Level, new Hand(World), yard.Child(UpgradeButton).Position.AsVector2());
        hand.Press(position);
        SpinUntil(() => Level >= from + 3, "the held button did not raise the hero by three levels");
        SpinUntil(() => !LoadingManager.Instance.ActiveTypes.Any(), "the screen stays locked");
        var reached = Level;
        hand.Release(position);
        World.Run(40);
        Assert.InRange(Level, reached, reached + 1);
        Assert.Equal([], Errors);
    }

    [Fact]
    public void Window_explains_a_level_limit_and_leads_to_the_yard()
    {
        const string face = "rightNode/LevelUpNode/UpNeedNode/levelup/";
        var id = rowan.getValueInt64(ATTR_ID);
        Change(role =>
        {
            var yard = role.Town.Buildings.Find(static building => building.Type == (int)BuildingDefine.BuildingType.TRAINING)!;
            yard.Level = 4;
            role.Refresh(yard);
            role.SendBuilding(yard, withEffects: true);
            role.Change(role.Hero(id), static hero => (hero.Level, hero.BreakThroughs) = (27, 1));
        });
        SpinUntil(() => Level == 27 && BuildingManager.Instance.GetBuildingTotalEffectValue((int)BuildingDefine.BuildingEffectType.TRAIN_MAXLEVEL) == 27, "the hero's level and the Training Yard's limit did not change");
        var window = Open(WndNameDefine.HEROLEVELUP_WND, OpenHeroUpType.BREAK, rowan);
        Assert.Equal(("Training Yard 4 trains up to level 27", false), (Text(window, face + "capLb"), window.Child(face + "Label").Active));
        Tap(window, face + "yardBtn");
        WaitForWindow(WndNameDefine.BUILDING_LEVELUP_INFO_WND);
    }

    [Fact]
    public void Dismissed_hero_brings_the_shown_reward()
    {
        Change(role => role.Change(role.Join(Linnet), static hero => (hero.Level, hero.Awakenings, hero.Experience) = (35, 1, 120)));
        SpinUntil(() => HeroListManager.Instance.getHeroDataByProto(Linnet).Count == 1, "the hero did not join");
        var list = Open(WndNameDefine.HEROLIST_WND);
        ((HeroListWnd)Windows.getWndByname(WndNameDefine.HEROLIST_WND)!).setChooseTab(2);
        World.Run(10);
        Tap(list.GetAll<HeroListCell>().First(cell => cell.Node.ActiveInHierarchy && cell.Hero.getValueInt32(ATTR_PROTOID) == Linnet).Node.Child("bg"));
        Assert.Equal("8214", Text(list, "ModalNode/DecNode/reward/rewardLb"));
        var essence = ItemUtil.getItemNum(Essence);
        Tap(list, "ModalNode/DecNode/Btn");
        ConfirmDialog();
        Assert.Single(HeroListManager.Instance.getHeroDataByProto(Linnet));
        // Valuable heroes need a second confirmation.
        ConfirmDialog();
        SpinUntil(() => HeroListManager.Instance.getHeroDataByProto(Linnet).Count == 0, "the hero was not dismissed");
        WaitForWindow(WndNameDefine.BOX_REWARD_SUCCESS_WND);
        Assert.Equal((essence + 8214, "0"), (ItemUtil.getItemNum(Essence), Text(list, "ModalNode/DecNode/SelectNode/NumLb")));
    }

    [Fact]
    public void Counting_numbers_stop_when_another_hero_is_shown()
    {
        var (id, other) = (rowan.getValueInt64(ATTR_ID), HeroListManager.Instance.getAllHeroData().First(hero => hero != rowan));
        var yard = Open(WndNameDefine.HEROLEVELUP_WND, OpenHeroUpType.BREAK, rowan);
        // Raises the level faster than the displayed numbers can count up.
        for (var level = Level + 1; level <= 5; level++)
        {
            Change(role => role.Change(role.Hero(id), hero => hero.Level = level));
            SpinUntil(() => Level == level, "the hero's level did not change");
        }
        ((HeroUpLevelWnd)Windows.getWndByname(WndNameDefine.HEROLEVELUP_WND)!).OnClickHero(other);
        World.Run(60);
        Assert.Equal(NumberTexts.Of(other.getValueInt64(ATTR_HPMAX)), Text(yard, Values + "AttrList/0/attrvalue"));
    }

    [Fact]
    public void Speciality_can_be_chosen_later_after_leaving_a_breakthrough()
    {
        var id = rowan.getValueInt64(ATTR_ID);
        Change(role => role.Change(role.Hero(id), static hero => hero.Level = 20));
        SpinUntil(() => Level == 20, "the hero's level did not change");
        Tap(Open(WndNameDefine.HEROLEVELUP_WND, OpenHeroUpType.BREAK, rowan), UpgradeButton);
        Windows.hide(WndNameDefine.HEROLEVELUP_WND, true);
        SpinUntil(() => rowan.getValueInt32(ATTR_BREAK_TIMES) == 1 && !Windows.isHaveOpenWnd(), "the breakthrough did not finish");
        Assert.True(Windows.open(WndNameDefine.HEROLEVELUP_WND, [OpenHeroUpType.BREAK, rowan]));
        Tap(WaitForWindow(WndNameDefine.SPECIALTIPS_WND), "herobgSp");
        Tap(WaitForWindow(WndNameDefine.CHOSESPECIAL_WND).GetAll<SpecialityCard>().First().Node.Child("pos1_1/choosenode/beadSp"));
        SpinUntil(() => HeroUpManager.Instance.getSpecialData().heroid == 0 && !Windows.isOpen(WndNameDefine.CHOSESPECIAL_WND), "the choice stays");
        Assert.Equal([], Errors);
    }

    [Fact]
    public void Specialities_can_be_chosen_again_one_by_one()
    {
        var id = rowan.getValueInt64(ATTR_ID);
        Change(role => role.Change(role.Hero(id), static hero => (hero.BreakThroughs, hero.Specialities) = (3, new() { [Rowan * 100 + 20] = 2, [Rowan * 100 + 30] = 1 })));
        SpinUntil(() => rowan.getValueInt32(ATTR_BREAK_TIMES) == 3, "the hero's breakthroughs did not change");
        Tap(Open(WndNameDefine.HEROLEVELUP_WND, OpenHeroUpType.UPDATESPECIAL, rowan), UpgradeButton);
        ConfirmDialog();
        for (var choice = 1; choice <= 3; choice++)
        {
            Tap(WaitForWindow(WndNameDefine.CHOSESPECIAL_WND).GetAll<SpecialityCard>().Last().Node.Child("pos1_1/choosenode/beadSp"));
            SpinUntil(() => Servers.Host.Server.Run(game => game.Role(RoleId).Hero(id).Specialities.Values.Sum()) == choice, "the speciality was not raised");
            World.Run(30);
        }
        SpinUntil(() => !Windows.isOpen(WndNameDefine.CHOSESPECIAL_WND), "the selection did not close");
        Assert.Equal((0L, 3), (HeroUpManager.Instance.getSpecialData().heroid,
            SkillManager.Instance.getSkillByHeroid(id)!.p_SkillIds.Where(skill => skill.m_skillId % 100 >= 20).Sum(skill => skill.m_skilllevel)));
        Assert.Equal([], Errors);
    }

    /// <summary>Uses quick clicks to raise the hero to the given level. Each level must cost and give what the window shows.</summary>
    void LevelUpTo(Node yard, int level)
    {
        while (Level < level)
        {
            var (before, essence, promised) = (Level, ItemUtil.getItemNum(Essence), int.Parse(Text(yard, Values + "AttrList/1/addvalue")));
            Assert.Equal($"{PriceOf(before)}", Text(yard, "rightNode/LevelUpNode/UpNeedNode/levelup/Label"));
            Tap(yard, UpgradeButton);
            // Clicks again before the first click has been answered. The second click must not count.
            new Hand(World).Click(yard.Child(UpgradeButton));
            SpinUntil(() => Level > before && !LoadingManager.Instance.ActiveTypes.Any(), $"the hero did not rise above level {before}");
            World.Run(5);
            // While the level-up is still being animated, a further click must not start a breakthrough.
            if (Level == level) new Hand(World).Click(yard.Child(UpgradeButton));
            World.Run(35);
            Assert.Equal(essence - Enumerable.Range(before, Level - before).Sum(PriceOf), ItemUtil.getItemNum(Essence));
            if (Level == before + 1) Assert.InRange(Attack, promised - 1, promised + 1);
        }
        AssertMatchesServer();
    }

    void AssertMatchesServer()
    {
        var theirs = Servers.Host.Server.Run(game =>
        {
            var role = game.Role(RoleId);
            return role.ToWire(role.Hero(rowan.getValueInt64(ATTR_ID))).attrs.Where(static attr => attr.value is IConvertible and not string)
                .Select(static attr => ((int)attr.key, Convert.ToInt64(attr.value))).ToArray();
        });
        Assert.Equal(theirs, theirs.Select(number => (number.Item1, rowan.getValueInt64(number.Item1))));
    }

    static int PriceOf(int level) => level_proto.Instance.FindById(level)!.hero_exp;

    void BreakThrough(Node yard)
    {
        var breaks = rowan.getValueInt32(ATTR_BREAK_TIMES);
        Tap(yard, UpgradeButton);
        SpinUntil(() => rowan.getValueInt32(ATTR_BREAK_TIMES) == breaks + 1, "the hero did not break through");
        ChooseSpeciality();
    }

    void ChooseSpeciality()
    {
        Tap(WaitForWindow(WndNameDefine.HEROUPSUC_WND), "cleararea");
        var choice = WaitForWindow(WndNameDefine.CHOSESPECIAL_WND);
        // The floating texts about the gained attributes must be gone, since they would cover this window's title.
        Assert.DoesNotContain(UIManager.Instance.msgLayer!.Children, static tip => tip.Name.StartsWith("FlyAttrsTips"));
        Tap(choice.GetAll<SpecialityCard>().First().Node.Child("pos1_1/choosenode/beadSp"));
        SpinUntil(() => !Windows.isOpen(WndNameDefine.CHOSESPECIAL_WND) && !LoadingManager.Instance.ActiveTypes.Any(), "the choice stays");
        World.Run(10);
    }
}
