/*
 * Plays through the client's hero windows as a player would, by tapping nodes and reading what the
 * windows show. Change prepares the role on the server, and the tests then wait with SpinUntil
 * until the client's own data has caught up, because answers arrive in real time. World.Run
 * between taps lets the windows settle before the next input. Most expectations are read from the
 * client's hero data rather than from a window, and many tests end by checking that no errors were
 * collected.
 */
using System.Numerics;
using Client;
using Engine;
using static Shared.AttrKeyDefine;

namespace StandIn.Tests;

public sealed class HeroPageTests : HeroWindowFixture
{
    const int Rowan = 50101;
    const string Bottom = "mainPanel/BottomNode/", ColoursPath = "ColorNode/ChooseNode/";

    readonly BaseData rowan;

    /// <summary>
    /// Single throws unless the client holds exactly one hero of this type, so the tests can rely
    /// on rowan being the only copy at the start.
    /// </summary>
    public HeroPageTests() => rowan = HeroListManager.Instance.getHeroDataByProto(Rowan).Single();

    long Id => rowan.getValueInt64(ATTR_ID);

    /// <summary>
    /// Both properties read the attribute anew at each access, so they show the latest answer of
    /// the server, while a local variable keeps the earlier array.
    /// </summary>
    Ternary<int>[] Tints => (Ternary<int>[])rowan.get(ATTR_SELF_TINTS)!;
    Ternary<int>[] Palette => (Ternary<int>[])rowan.get(ATTR_SELF_TINTS_RANGE)!;

    [Fact]
    public void Heroes_who_join_while_the_list_is_covered_appear_in_it()
    {
        var list = Open(WndNameDefine.HEROLIST_WND);
        Open(WndNameDefine.BAR_UI_WND);
        // Makes sure that the list really is hidden when the heroes arrive. Otherwise the test
        // would only cover a visible list.
        Assert.False(list.ActiveInHierarchy);
        var known = HeroListManager.Instance.getAllHeroData().Count;
        // The nine rows taken here are the nine heroes awaited below, so the table needs at least
        // nine open rows.
        Change(static role => { foreach (var row in role.Game.Table<servant_hero_proto>()._table.Where(static row => row.Isopen == 1).Take(9)) role.Join(row.Number); });
        SpinUntil(() => HeroListManager.Instance.getAllHeroData().Count == known + 9, "the heroes did not join");
        Assert.Equal([], Errors);
        CloseWindow(WndNameDefine.BAR_UI_WND);
        // Counts only visible cells. More of them than there were heroes before means that the
        // list was refreshed after it was uncovered.
        SpinUntil(() => list.GetAll<HeroListCell>().Count(static cell => cell.Node.ActiveInHierarchy) > known, "the new heroes did not appear in the list");
    }

    /// <summary>
    /// New heroes start at about the team's level. The player has not paid for these levels, so recycling the hero must not refund them.
    /// </summary>
    [Fact]
    public void Recycling_gives_the_shown_reward()
    {
        const int guest = 30101;
        static List<BaseData> Guests() => HeroListManager.Instance.getHeroDataByProto(guest);
        var known = Guests().Count;
        static long Essence() => ItemUtil.getItemNum(ResourceTypeDefine.ESSENCE);
        // The order matters: the team is filled up to five and raised to level 20 before the guest
        // joins. A guest who joined earlier would be raised as well and would no longer have an
        // untouched starting level.
        Change(static role =>
        {
            while (role.Company.Heroes.Count < 5) role.Join(20101);
            foreach (var hero in role.Company.Heroes.ToArray()) role.Change(hero, static grown => grown.Level = 20);
            role.Join(guest);
        });
        SpinUntil(() => Guests().Count > known, "the hero did not join");
        // The newest hero is taken from the end of the list, since other heroes of the same type
        // may already be there.
        var joined = Guests()[^1];
        // A team at level 20 gives a guest at level 18. Rowan was raised to 20 by the change above
        // and serves as the counterexample that does not count as untouched.
        Assert.Equal((18, true, false), (joined.getValueInt32(ATTR_LEVEL), HeroValue.IsUntouched(joined), HeroValue.IsUntouched(rowan)));

        var list = Open(WndNameDefine.HEROLIST_WND);
        list.Get<HeroListWnd>()!.setChooseTab(2);
        SpinUntil(() => list.GetAll<HeroListCell>().Exists(cell => cell.Node.ActiveInHierarchy && cell.Hero == joined), "the new hero is not in the list");
        World.Run(20);
        Tap(list.GetAll<HeroListCell>().Single(cell => cell.Node.ActiveInHierarchy && cell.Hero == joined).Node.Child("bg"));
        // Both numbers must be read before the button is tapped, because the reward is judged by
        // the difference between the essence before and after.
        var (before, promised) = (Essence(), int.Parse(Text(list, "ModalNode/DecNode/reward/rewardLb")));
        Tap(list, "ModalNode/DecNode/Btn");
        Tap(WaitForWindow(WndNameDefine.COMMON_DIALOG), "actionnode/shownode/Bottom/BtnOK");
        SpinUntil(() => Essence() > before, "the reward did not arrive");
        // The gain must equal the number shown in the window, and the count of guests must be back
        // to what it was before the new one joined.
        Assert.Equal((promised, known), ((int)(Essence() - before), Guests().Count));
    }

    [Fact]
    public void Hero_page_leads_to_all_actions_with_the_hero()
    {
        var list = Open(WndNameDefine.HEROLIST_WND);
        Tap(list.GetAll<HeroListCell>().First(cell => cell.Hero == rowan).Node.Child("bg"));
        var page = WaitForWindow(WndNameDefine.HERO_INFO_WND);
        var stage = page.GetAll<HeroInfoPanel>().Single().Node;
        // The same button locks and unlocks. Going through 1 and then 0 tests both directions and
        // leaves the hero unlocked.
        foreach (var locked in (int[])[1, 0])
        {
            Tap(stage, "RoleInfo/lockBtn");
            SpinUntil(() => rowan.getValueInt32(ATTR_IS_LOCKED) == locked, "the hero's lock did not change");
            World.Run(20);
        }

        Tap(page, "mainPanel/RightNode/Tab/1");
        SpinUntil(() => page.GetAll<RoleSkillCon>().Any(con => con.Node.GetAll<BaseSpecialCell>().Any()), "the hero's specialities did not appear");
        World.Run(5);
        var skills = page.GetAll<RoleSkillCon>().Single().Node;
        // A set keeps only different names, so three entries at the end prove that each tap showed
        // another skill.
        var names = new HashSet<string>();
        for (var skill = 1; skill <= 3; skill++)
        {
            Tap(skills, $"SkillNode/Skill{skill}");
            names.Add(Text(skills, "SkillnameLb"));
        }
        Assert.Equal(3, names.Count);
        Tap(skills.GetAll<BaseSpecialCell>().First().Node);
        SpinUntil(() => UIManager.Instance.tipsLayer!.GetAll<SpecialTips>().Any(), "the speciality's tooltip did not open");
        World.Run(10);
        // Coordinates start at the centre of the screen, so this point is near a corner, away from
        // the tooltip. A click there has to close it.
        Finger.Click(new Vector2(-600, -340));
        SpinUntil(() => !UIManager.Instance.tipsLayer!.GetAll<SpecialTips>().Any(), "the speciality's tooltip did not close");

        // Going right and then left must lead back to Rowan. This needs at least two heroes in the
        // page's list.
        Tap(page, Bottom + "arrowBtnCon/rightArrowBtn");
        Assert.NotEqual(rowan, stage.Get<HeroInfoPanel>()!.GetData());
        Tap(page, Bottom + "arrowBtnCon/leftArrowBtn");
        Assert.Equal(rowan, stage.Get<HeroInfoPanel>()!.GetData());
        // The starting mode is remembered instead of assumed, so the test works whichever of the
        // two modes is set.
        var isModel = HeroInfoManager.Instance.getIsModel();
        Tap(page, Bottom + "3DBtn");
        Assert.Equal(!isModel, HeroInfoManager.Instance.getIsModel());

        foreach (var button in (string[])["BreakBtn", "WeakBtn"])
        {
            Tap(page, Bottom + "TrainBtn/UpBtn");
            World.Run(20);
            Tap(page, Bottom + "TrainBtn/UpNode/" + button);
            WaitForWindow(WndNameDefine.HEROLEVELUP_WND);
            CloseWindow(WndNameDefine.HEROLEVELUP_WND);
            // The first tap on UpBtn unfolds the menu with the two buttons, and this one folds it
            // again, so that the next round starts from the same state.
            Tap(page, Bottom + "TrainBtn/UpBtn");
            World.Run(20);
        }
        Tap(page, Bottom + "InfoBtn");
        WaitForWindow(WndNameDefine.HEROMATION_WND);
        Assert.Equal([], Errors);
    }

    [Fact]
    public void Robot_is_shown_and_can_be_unequipped()
    {
        var robot = ItemManager.Instance.getItemListByType((int)ItemDefine.ItemType.EQUIP)[0];
        // Equips the robot by a direct request, since this test is about showing and removing it.
        // The slot tells the server which item is meant.
        ItemManager.Instance.send_item_equip_c2s(Id, robot.getValueInt32(ItemAttrKey.ITEM_ATTR_SLOT), HeroGear.First);
        SpinUntil(() => rowan.getValueInt32(ATTR_SELF_EQUIP_SLOT_1) > 0, "the robot was not equipped");
        // The list holds only Rowan, and 0 is her index in it.
        var page = Open(WndNameDefine.HERO_INFO_WND, OpenHeroInfotype.Normal, new List<BaseData> { rowan }, 0);
        Tap(page, "mainPanel/LeftNode/1");
        var gear = WaitForWindow(WndNameDefine.HERODOLLINFO_WND);
        var doll = gear.GetAll<RoleDollCon>().Single().Node;
        Assert.Equal(robot.getValueString(ItemAttrKey.ITEM_ATTR_NAME), Text(doll, "Normal/InfoCon/NameLb"));
        Tap(doll, "Normal/InfoCon/dismantleBtn");
        // A second click follows at once, as when a player clicks twice before the server has
        // answered. It must neither raise an error nor leave the robot equipped.
        Finger.Click(doll.Child("Normal/InfoCon/dismantleBtn"));
        // Waiting for the loading to end as well makes sure that no answer is still on its way
        // when the result is checked.
        SpinUntil(() => rowan.getValueInt32(ATTR_SELF_EQUIP_SLOT_1) == 0 && !LoadingManager.Instance.ActiveTypes.Any(), "the robot was not unequipped");
        World.Run(20);
        // The slot is checked again after some more steps, because a late effect of the second
        // click would only show up now.
        Assert.Equal((0, true), (rowan.getValueInt32(ATTR_SELF_EQUIP_SLOT_1), doll.Child("ChoseEquip").Active));
        CloseWindow(WndNameDefine.HERODOLLINFO_WND);
        Assert.True(page.Child("mainPanel/LeftNode/1/ChoseEquip").Active);
        Assert.Equal([], Errors);
    }

    [Fact]
    public void Hero_can_be_dyed_and_return_to_the_original_colours()
    {
        var page = Open(WndNameDefine.HEROMATION_WND, rowan, 1);
        SpinUntil(() => page.GetAll<SkinCell>().Any(), "the colours did not appear");
        World.Run(10);
        var skin = page.GetAll<SkinCon>().Single().Node;
        // No colour has been chosen yet, so saving must only show a tip. The same goes for tapping
        // the second part of the body.
        ExpectTip(() => Tap(skin, "SaveBtn"));
        ExpectTip(() => Tap(skin, "BodyNode/Node2"));
        Tap(skin.GetAll<SkinCell>().ElementAt(3).Node.Child("bgsp"));
        Tap(skin, "SaveBtn");
        // Cells and palette share their order: the cell at index 3 stands for Palette[3], and the
        // choice is stored for the first part, Tints[0].
        SpinUntil(() => Tints[0].first == Palette[3].first, "the chosen colour was not saved");

        // Keeps the old array. The comparison below is by reference, so it notices that a new
        // array has taken its place, even if some colours in it are the same.
        var palette = Palette;
        var dye = ItemUtil.getItemNum(ResourceTypeDefine.ITEM_PROTO_ID_COST);
        Tap(skin, ColoursPath + "changenode/changBtn");
        ConfirmDialog();
        SpinUntil(() => Palette != palette, "the palette did not change");
        // A new palette costs exactly one dye.
        Assert.Equal(dye - 1, ItemUtil.getItemNum(ResourceTypeDefine.ITEM_PROTO_ID_COST));
        Tap(skin, ColoursPath + "initnode/initBtn");
        ConfirmDialog();
        // A first value of -1 means that the part has its original colour.
        SpinUntil(() => Tints[0].first == -1, "the original colour was not restored");
        World.Run(20);

        // The colours are saved even if the player closes the window before the server responds.
        Tap(skin.GetAll<SkinCell>().ElementAt(5).Node.Child("bgsp"));
        Tap(skin, "SaveBtn");
        Windows.hide(WndNameDefine.HEROMATION_WND, true);
        // The result is read from the hero's data, which outlives the closed window.
        SpinUntil(() => Tints[0].first == Palette[5].first, "the chosen colour was not saved");
        Assert.Equal([], Errors);
    }

    [Fact]
    public void Biography_unlocks_with_the_level_and_players_can_comment()
    {
        Assert.False(HeroListManager.Instance.BiographyIsUnClock(Rowan, 1));
        // The level is set to 19 directly, and only the step to 20 goes through a real request, so
        // the client learns of it in the same way as in play.
        Change(role => role.Change(role.Hero(Id), static hero => hero.Level = 19));
        SpinUntil(() => rowan.getValueInt32(ATTR_LEVEL) == 19, "the hero's level did not change");
        HeroUpManager.Instance.send_levelup_c2s(Id);
        SpinUntil(() => HeroListManager.Instance.BiographyIsUnClock(Rowan, 1), "the biography was not unlocked");
        var page = Open(WndNameDefine.HEROMATION_WND, rowan);
        Assert.Contains(page.GetAll<UILabel>(), label => label.Text == LanguageManager.Instance.getLanStr("HERO_50101_STORY_1"));

        Tap(page, Bottom + "AppraiseBtn");
        SpinUntil(() => page.GetAll<AppraiseCon>().Any(), "the comments did not open");
        // The panel opens before its content has arrived, so the test waits for the panel first
        // and then for the end of loading.
        SpinUntil(() => !LoadingManager.Instance.ActiveTypes.Any(), "the comments did not load");
        World.Run(10);
        var talk = page.GetAll<AppraiseCon>().Single().Node;
        // The input is still empty, so sending must only show a tip.
        ExpectTip(() => Tap(talk, "InputNode/SendButton"));
        Tap(talk, "InputNode/ChatInput");
        Finger.Type("First through every door");
        Tap(talk, "InputNode/SendButton");
        SpinUntil(() => talk.GetAll<AppraiseCell>().Any(cell => cell.Node.ActiveInHierarchy), "the comment did not appear");
        World.Run(20);
        var comment = talk.GetAll<AppraiseCell>().First(cell => cell.Node.ActiveInHierarchy).Node;
        Assert.Equal("First through every door", Text(comment, "bg/desLb"));
        Tap(comment, "bg/likeBtn");
        Assert.Equal("1", Text(comment, "bg/likeBtn/Label"));
        // A second like must be turned down with a tip, and the number must stay at 1.
        ExpectTip(() => Tap(comment, "bg/likeBtn"));
        Assert.Equal("1", Text(comment, "bg/likeBtn/Label"));
        Assert.Equal([], Errors);
    }

    [Fact]
    public void Enough_shards_give_a_hero()
    {
        var list = Open(WndNameDefine.HEROLIST_WND);
        ((HeroListWnd)Windows.getWndByname(WndNameDefine.HEROLIST_WND)!).setChooseTab(1);
        World.Run(20);
        var shards = list.GetAll<HeroChipCell>().First(cell => cell.Node.ActiveInHierarchy);
        var (item, before) = ((ItemVo)shards.GetData()!, HeroListManager.Instance.getAllHeroData().Count);
        // The count is copied now because item is the client's own object, whose count goes down
        // once the shards are spent.
        var held = item.getValueInt32(ItemAttrKey.ITEM_ATTR_COUNT);
        Tap(shards.Node.Child("bg"));
        ConfirmDialog();
        SpinUntil(() => HeroListManager.Instance.getAllHeroData().Count == before + 1, "the hero did not join");
        WaitForWindow(WndNameDefine.BAR_SINGLEDRAW_WND);
        Assert.True(item.getValueInt32(ItemAttrKey.ITEM_ATTR_COUNT) < held);
        Assert.Equal([], Errors);
    }

    /// <summary>
    /// Explicit keeps this long test out of ordinary runs. The seed fixes the sequence of random
    /// choices, so a failing case can be repeated, although the timing of the server's answers can
    /// still differ.
    /// </summary>
    [Theory(Explicit = true)]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    [InlineData(4)]
    [InlineData(5)]
    [InlineData(6)]
    public void Random_clicks_do_not_break_the_hero_pages(int seed)
    {
        // Two more copies of Rowan provide material for awakenings. Level 19 without breakthroughs
        // is one step below the first cap of 20, so random clicks can reach levelling,
        // breakthroughs and awakenings.
        Change(role =>
        {
            role.Join(Rowan);
            role.Join(Rowan);
            role.Join(30101);
            role.Change(role.Hero(Id), static hero => (hero.Level, hero.BreakThroughs, hero.Awakenings) = (19, 0, 0));
        });
        var dice = new Random(seed);
        string[] names = [WndNameDefine.HEROLIST_WND, WndNameDefine.HERO_INFO_WND, WndNameDefine.HEROMATION_WND, WndNameDefine.HERODOLLINFO_WND, WndNameDefine.HEROLEVELUP_WND,
            WndNameDefine.GUIDE_LIST_WND];
        for (var tap = 0; tap < 1500; tap++)
        {
            // Opens a window every 50 taps, and also whenever none is open. With 1500 taps that is
            // at least 30 openings, so the clicks do not stay in one place.
            if (tap % 50 == 0 || !Windows.isHaveOpenWnd())
            {
                var heroes = HeroListManager.Instance.getAllHeroData();
                var name = names[dice.Next(names.Length)];
                // Each window needs its own arguments. Indexes are drawn below the current number
                // of heroes, so they are valid at the moment of opening.
                object?[] arguments = name switch
                {
                    WndNameDefine.HERO_INFO_WND => [OpenHeroInfotype.Normal, heroes, dice.Next(heroes.Count)],
                    WndNameDefine.HEROMATION_WND => [heroes[dice.Next(heroes.Count)], dice.Next(3)],
                    WndNameDefine.HERODOLLINFO_WND => [OpenHeroInfotype.Normal, heroes, dice.Next(heroes.Count), true, 1],
                    WndNameDefine.HEROLEVELUP_WND => [(OpenHeroUpType)dice.Next(3)],
                    _ => [],
                };
                Windows.open(name, arguments);
            }
            if (dice.Next(40) == 0 && Windows.GetIsCurCanBackCloseWnd()) Windows.OnCurWndBackClose();
            // The upper bounds are exclusive, so the clicks cover x from -667 to 666 and y from
            // -375 to 374.
            Finger.Click(new Vector2(dice.Next(-667, 667), dice.Next(-375, 375)));
            // About every third round adds a click with x from 100 to 666 and y from -375 to -201,
            // so this region is hit more often than the rest.
            if (dice.Next(3) == 0) Finger.Click(new Vector2(dice.Next(100, 667), dice.Next(-375, -200)));
            // Runs zero to four steps. With zero, the next click arrives before the windows could
            // react to this one.
            World.Run(dice.Next(5));
            // Waits longer while the game is loading, since the server responds in real time.
            Thread.Sleep(LoadingManager.Instance.ActiveTypes.Any() ? 10 : 1);
            // Checked after each tap, so that the message names the tap and the open windows at
            // which the first error appeared.
            Assert.True(Errors.Count == 0, $"{tap} {string.Join(' ', Windows.OpenWindowNames)}: {string.Join("\n", Errors)}");
        }
        // A loading type that never ends would block the player's input for good, even if no error
        // was reported.
        SpinUntil(() => !LoadingManager.Instance.ActiveTypes.Any(), $"the screen stays locked by {string.Join(' ', LoadingManager.Instance.ActiveTypes)}");
        // Random clicks can try to buy things that are sold out, so refusals are expected.
        Assert.DoesNotContain(Servers.Lines, static line => !line.Contains(": refused"));
    }
}
