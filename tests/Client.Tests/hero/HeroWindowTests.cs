/*
 * Operates the hero windows like a player and checks what they show, what they send to the server
 * and how they work out values. Heroes.SetOwned and server messages set up the managers, Open
 * opens a window and demands that it raised no error, and Tap and Hand then click in it. Methods
 * marked Opens supply default arguments by window name. Tests that check requests create an Outbox
 * just before the action, so earlier traffic does not count.
 */
using Client.Tests.Assets;
using Client.Tests.Windows;
using Engine;
using static Shared.AttrKeyDefine;

namespace Client.Tests.Heroes;

public sealed class HeroWindowTests : WindowFixture
{
    const int Rowan = 50101, Juniper = 40101;

    [Opens("HeroBatchDecWnd")]
    static object?[] BatchRecyclingArguments() => [Heroes.SetOwned(Heroes.Of(1, Rowan), Heroes.Of(2, Juniper))];

    /// <summary>
    /// The hero is set up first because the arguments name just the mode, and the window has to
    /// find a hero by itself.
    /// </summary>
    [Opens("HeroUpLevelWnd")]
    static object?[] GrowthArguments()
    {
        Heroes.SetOwned(Heroes.Of(1, Rowan));
        return [OpenHeroUpType.BREAK];
    }

    /// <summary>
    /// The hero already has its breakthrough, since this window opens after the server has
    /// confirmed it. The empty list means that no attribute changed.
    /// </summary>
    [Opens("HeroUpSucWnd")]
    static object?[] GrowthSuccessArguments()
    {
        Heroes.SetOwned(Heroes.Of(1, Rowan, 20, breaks: 1));
        return [1L, OpenBreakType.OpenBreakSuc, Array.Empty<kvobject>()];
    }

    [Opens("ChoseHeroWnd")]
    static object?[] CopySelectionArguments() => [Heroes.SetOwned(Heroes.Of(1, Rowan)), new List<BaseData>(), 1, 0, 600003];

    [Opens("ChoseSpecialWnd")]
    static object?[] SpecialityChoiceArguments()
    {
        Heroes.SetOwned(Heroes.Of(1, Rowan));
        return [1L, servant_hero_proto.Instance.Find($"{Rowan}")!.specialids.Take(2).ToArray()];
    }

    T Open<T>(string name, params object?[] list) where T : BaseWnd
    {
        Assert.True(Windows.open(name, list));
        Settle();
        Assert.Equal([], Errors);
        // IsType accepts exactly T, so a derived window class would fail here.
        return Assert.IsType<T>(Windows.getWndByname(name));
    }

    static string Text(BaseWnd window, string path) => window.Node.Find(path)!.Get<UILabel>()!.Text;

    /// <summary>
    /// Inactive cells are left out, as they may still carry old data. Single fails if no cell or
    /// several cells match. The id is compared as a boxed long, so an id of another number type
    /// would never be equal.
    /// </summary>
    static HeroListCell CellOf(BaseWnd window, long hero) =>
        window.Node.GetAll<HeroListCell>().Single(cell => cell.Node.ActiveInHierarchy && cell.GetDataId()!.Equals(hero));

    void Tap(HeroListCell cell) => Hand.Click(cell.Node.Find("bg")!);

    /// <summary>
    /// Refunds 80 percent of the experience, rounded: 7 gives 5.6 and thus 6, and 3 gives 2.4 and
    /// thus 2. Level 1 itself has cost nothing.
    /// </summary>
    [Theory]
    [InlineData(1, 0, 0, Rowan, 0)]
    [InlineData(1, 0, 7, Rowan, 6)]
    [InlineData(1, 0, 3, Rowan, 2)]
    public void Hero_is_worth_its_price_and_most_of_its_experience(int level, int awakenings, int experience, int proto, int fromExperience)
    {
        var hero = Heroes.SetOwned(Heroes.Of(1, proto, level, awakenings: awakenings, more: (ATTR_SELF_EXP, experience)))[0];
        Assert.Equal(HeroUtil.Row(hero)!.dec_exp + fromExperience, HeroValue.EssenceOf(hero));
    }

    [Fact]
    public void Worth_of_an_awakened_hero_counts_its_copies()
    {
        // The hero has level 35. Five of these levels came with the awakening and cost no experience, so only 30 levels count for the refund.
        var hero = Heroes.SetOwned(Heroes.Of(1, Rowan, 35, awakenings: 1, more: (ATTR_SELF_EXP, 120)))[0];
        var trained = HeroUtil.getAllexpwithLevel(30) + 120;
        // The price counts twice, once for the hero and once for the copy used up by its one
        // awakening. Rounding applies to the experience alone, before the prices are added.
        Assert.Equal((int)Math.Round(trained * 0.8) + 2 * HeroUtil.Row(hero)!.dec_exp, HeroValue.EssenceOf(hero));
    }

    [Fact]
    public void Recycling_asks_twice_for_locked_heroes_and_resets_the_selection_with_the_tab()
    {
        Heroes.SetOwned(Heroes.Of(1, Rowan, 5, more: (ATTR_IS_LOCKED, (byte)1)), Heroes.Of(2, Juniper, 9), Heroes.Of(3, Juniper));
        var window = Open<HeroListWnd>("HeroListWnd");
        window.setChooseTab(2);
        Settle();
        // Heroes with the lowest level come first.
        Assert.Equal([3L, 1L, 2L], window.Node.GetAll<HeroListCell>().Where(cell => cell.Node.ActiveInHierarchy).OrderBy(cell => cell.index).Select(cell => (long)cell.GetDataId()!));
        Tap(CellOf(window, 2));
        // Hero 1 is locked, so this tap opens a question instead of selecting it, and the number
        // stays at 1.
        Tap(CellOf(window, 1));
        Settle();
        Assert.Equal("1", Text(window, "ModalNode/DecNode/SelectNode/NumLb"));
        // Closing the question without an answer must leave the selection as it was.
        DialogManager.Instance.CommonDialog!.CloseWnd(true);
        Settle();
        // A second tap on a selected hero takes it out again.
        Tap(CellOf(window, 2));
        Assert.Equal("0", Text(window, "ModalNode/DecNode/SelectNode/NumLb"));
        Tap(CellOf(window, 3));
        // Hero 3 is selected at this moment. Leaving the tab and coming back must forget it.
        window.setChooseTab(0);
        window.setChooseTab(2);
        Assert.Equal("0", Text(window, "ModalNode/DecNode/SelectNode/NumLb"));
    }

    [Fact]
    public void Badly_hurt_hero_on_guard_must_be_called_back_before_recycling()
    {
        Heroes.SetOwned(Heroes.Of(1, Rowan, hp: 0), Heroes.Of(2, Rowan, hp: 0));
        // Hero 1 works in the training building, as the list [1] says. Hero 2 is hurt just as
        // badly but has no post, so the difference between them is the guard duty and not the
        // health.
        BuildingManager.Instance.recv_building_init_s2c(new building_init_s2c(
            [new(new building_base(5, (int)BuildingDefine.BuildingType.TRAINING, 70070, 1, 2, 0, 0, 0, [1], 0, 0, [], 0, 0, 0, 0, 0, 0), [])], [], [], [], []));
        var window = Open<HeroListWnd>("HeroListWnd");
        window.setChooseTab(2);
        Settle();
        Tap(CellOf(window, 2));
        Assert.Equal("1", Text(window, "ModalNode/DecNode/SelectNode/NumLb"));
        // This tap brings up the question about calling the hero back, and the selection must not
        // grow.
        Tap(CellOf(window, 1));
        Settle();
        Assert.Equal("1", Text(window, "ModalNode/DecNode/SelectNode/NumLb"));
        using var outbox = new Exploration.Outbox();
        // Confirming sends the request to withdraw hero 1 from the building.
        Hand.Click(DialogManager.Instance.CommonDialog!.Node.FindDescendant("BtnOK")!);
        Assert.Equal("building_pullout_hero 1", outbox.Read());
    }

    [Fact]
    public void Batch_recycling_excludes_heroes_who_were_improved()
    {
        // Heroes 1 and 6 are untouched copies of one kind. Hero 2 has gained a level, hero 3 is
        // awakened and hero 4 has no health, so these three must not be picked; hero 5 is of the
        // other kind.
        Heroes.SetOwned(Heroes.Of(1, Juniper), Heroes.Of(2, Juniper, 2), Heroes.Of(3, Juniper, awakenings: 1), Heroes.Of(4, Juniper, hp: 0), Heroes.Of(5, Rowan), Heroes.Of(6, Juniper));
        var window = Open<HeroListWnd>("HeroListWnd");
        window.setChooseTab(2);
        Settle();
        Hand.Click(window.Node.Find("ModalNode/DecNode/BatchBtn")!);
        Settle();
        var kinds = Windows.getWndByname("HeroBatchDecWnd")!;
        // Six heroes give two cells, one for each kind.
        Assert.Equal([Juniper, Rowan], kinds.Node.GetAll<HeroBatchDecCell>().Select(cell => (int)cell.GetDataId()!));
        Hand.Click(kinds.Node.Find("StartNode/1/Btn")!);
        Hand.Click(kinds.Node.Find("SubmitBtn")!);
        Settle();
        // The choice comes back to the list window as a selection of heroes 1 and 6.
        Assert.Equal("2", Text(window, "ModalNode/DecNode/SelectNode/NumLb"));
        Assert.Equal([], Errors);
    }

    [Fact]
    public void Growth_preview_matches_the_servers_result()
    {
        var hero = Heroes.SetOwned(Heroes.Of(1, Rowan, more: [(ATTR_ATTACK, 1100), (ATTR_POWER_PERCENT, 100), (ATTR_HPMAX_PERCENT, 0), (ATTR_DEFENSE_PERCENT, 0)]))[0];
        // Percentages are in thousandths. The attack of 1100 includes a bonus of 100, so the base
        // is 1100 / 1.1 = 1000. The breakthrough adds 100 to the base and 50 to the bonus, which
        // gives 1100 * 1.15 = 1265. Adding to the final value instead would miss this. Index 1 of
        // the result is the attack.
        Assert.Equal(1265, GrowthPreview.AfterBreakThrough(hero, [new IntegerList { list = [1, 100] }, new IntegerList { list = [101, 50, 7] }])[1]);
        // Zero further levels must reproduce the present values exactly, which shows that taking
        // the bonus out and putting it back loses nothing.
        Assert.Equal(GrowthPreview.Now(hero), GrowthPreview.AfterLevels(hero, 0));
    }

    [Fact]
    public void Breakthrough_without_a_model_continues_with_the_next_level()
    {
        // At level 20 without a breakthrough the window asks for one before it offers further
        // levels.
        Heroes.SetOwned(Heroes.Of(1, Rowan, 20));
        var window = Open<HeroUpLevelWnd>("HeroUpLevelWnd", OpenHeroUpType.BREAK);
        Assert.True(window.Node.Find("rightNode/LevelUpNode/UpNeedNode/break")!.Active);
        // The attribute changes before the answer arrives, so the window already finds the new
        // number of breakthroughs when it handles the message.
        Heroes.Change(1, ATTR_BREAK_TIMES, (byte)1);
        HeroUpManager.Instance.recv_hero_enhance_break_s2c(new hero_enhance_break_s2c(1, [new kvobject { key = ATTR_ATTACK, value = 20 }], []));
        // The success window does not have to appear at once, so the test gives it two seconds.
        RunSeconds(2);
        var success = Windows.getWndByname("HeroUpSucWnd")!;
        // The two values differ by the 20 that the message reports.
        Assert.Equal(("100", "120"), (Text(success, "ContentNode/AttrCon/2/oldvalueLb"), Text(success, "ContentNode/AttrCon/2/newvalueLb")));
        Hand.Click(success.Node.Find("cleararea")!);
        Settle();
        // Closing the success window must lead back to the same growth window, now offering the
        // next level, and leave no loading state behind that would block input.
        Assert.Equal(["HeroUpLevelWnd"], Windows.OpenWindowNames);
        Assert.True(window.Node.Find("rightNode/LevelUpNode/UpNeedNode/levelup")!.Active);
        Assert.Empty(LoadingManager.Instance.ActiveTypes);
        Assert.Equal([], Errors);
    }

    [Fact]
    public void Selecting_copies_locks_the_others_and_closing_restores_the_old_selection()
    {
        var heroes = Heroes.SetOwned(Heroes.Of(1, Rowan), Heroes.Of(2, Rowan), Heroes.Of(3, Rowan, 4));
        // The window works on this very list, so taps show up in it at once and the test can read
        // the selection from here.
        List<BaseData> chosen = [];
        object?[]? answer = null;
        Windows.OpenWithCloseCallBack("ChoseHeroWnd", list => answer = list, [heroes, chosen, 1, 0, 600003]);
        Settle();
        var window = Windows.getWndByname("ChoseHeroWnd")!;
        Assert.Equal("OK", Text(window, "ChoseBtn/Label"));
        Tap(CellOf(window, 2));
        // One copy is wanted and hero 2 already fills that place, so this tap must change nothing.
        Tap(CellOf(window, 3));
        Assert.Equal([2L], chosen.Select(hero => hero.getValueInt64(ATTR_ID)));
        // Cards that can no longer be chosen get another material; its path is the visible sign of
        // the lock.
        Assert.EndsWith("renwukapai_hui.mat", CellOf(window, 3).Node.Find("bg/basecellpos")!.Children[0].Find("bg")!.Get<SelfLoadTexTure>()!.LoadedPath);
        window.CloseWnd(true);
        Settle();
        // Closing without confirming answers with the empty selection from the start, although
        // hero 2 was chosen in between, and with no substitutes.
        Assert.Equal((0, 0), (((List<BaseData>)answer![0]!).Count, (int)answer[1]!));
        Assert.Equal([], Errors);
    }

    [Fact]
    public void Mascot_cannot_be_used_for_an_awakening()
    {
        var heroes = Heroes.SetOwned(Heroes.Of(1, Rowan), Heroes.Of(2, Rowan), Heroes.Of(3, Rowan));
        // Makes hero 2 the mascot. The window wants two copies, so a full selection cannot be the
        // reason why the tap on it fails.
        BoardGirlManager.Instance.setdata(2);
        List<BaseData> chosen = [];
        var window = Open<ChoseHeroWnd>("ChoseHeroWnd", heroes, chosen, 2, 0, 600003);
        Tap(CellOf(window, 2));
        Assert.Empty(chosen);
        Tap(CellOf(window, 3));
        Assert.Equal([3L], chosen.Select(hero => hero.getValueInt64(ATTR_ID)));
        // Hero 1 can use hero 3 but not the mascot, which makes one copy. The mascot itself can
        // use heroes 1 and 3, which makes two.
        Assert.Equal((1, 2), (HeroUpManager.CopiesOf(heroes[0]), HeroUpManager.CopiesOf(heroes[1])));
    }

    [Fact]
    public void Speciality_card_shows_the_current_and_the_next_effect()
    {
        Heroes.SetOwned(Heroes.Of(1, Rowan));
        var row = servant_hero_proto.Instance.Find($"{Rowan}")!;
        // The first speciality is learned at level 1 and the second not at all, so the two cards
        // cover both texts.
        SkillManager.Instance.recv_skill_init_s2c(new skill_init_s2c([new hero_skill(1, [new magic_skill(row.specialids[0], 1, [])])]));
        var cards = Open<ChoseSpecialWnd>("ChoseSpecialWnd", 1L, row.specialids.Take(2).ToArray()).Node.GetAll<SpecialityCard>();
        Assert.Equal([$"1/{row.specialmaxlevel[0]}", SpecialitySkills.EffectAt(row.specialids[0], 1), "Next level", SpecialitySkills.EffectAt(row.specialids[0], 2)], Words(cards[0]));
        Assert.Equal([$"0/{row.specialmaxlevel[1]}", "Not learned yet", "Next level", SpecialitySkills.EffectAt(row.specialids[1], 1)], Words(cards[1]));

        // Reads the labels in a fixed order: level, present effect, heading and next effect. The
        // expected lists above rely on it.
        static IEnumerable<string> Words(SpecialityCard card) =>
            ((string[])["LevelLb", "nowLb", "nextLb", "actiondesLb"]).Select(name => card.Node.FindDescendant(name)!.Get<UILabel>()!.Text);
    }

    [Fact]
    public void Handbook_lists_unreleased_heroes_last_and_rounds_the_progress_down()
    {
        var book = GuideListManager.Instance;
        var all = book.getAllheroData(out var none);
        Assert.Equal((0f, true), (none, book.is_havenewPorto(Rowan)));
        // Rowan is sent twice but may count once, so the progress is one hero out of all released
        // ones.
        book.recv_collection_init_s2c(new collection_init_s2c([Rowan, Rowan], []));
        book.getAllheroData(out var one);
        // Unreleased heroes are listed but left out of the divisor; otherwise the progress could
        // never reach 100 percent.
        Assert.Equal(1f / all.Count(hero => hero.p_type != HeroGetType.NotOpen), one);
        var window = Open<GuideListWnd>("GuideListWnd");
        // Sorts by the index of the cell, which is its place in the list, whatever the order of
        // the nodes.
        var cells = window.Node.GetAll<GuideHeroCell>().Where(cell => cell.Node.ActiveInHierarchy).OrderBy(cell => cell.index).Select(cell => (GuideHeroVo)cell.GetData()!).ToArray();
        Assert.Equal(5, servant_hero_proto.Instance.FindById(cells[0].p_protoid)!.star);
        // The cast cuts off the fraction: one of 30 heroes would be 3.33 percent and shown as 3%.
        Assert.Equal($"{(int)(one * 100)}%", Text(window, "RightTopNode/RightNode/RateNode/rateLb"));
    }

    /// <summary>
    /// At level 80 nothing follows, whether or not the sixth breakthrough is done.
    /// </summary>
    [Theory]
    [InlineData(5)]
    [InlineData(6)]
    public void Only_heroes_below_the_last_level_have_a_preview_of_the_next(int breaks)
    {
        const string content = "rightNode/content/RoleInfo/", row = content + "AttrList/0/";
        var heroes = Heroes.SetOwned(Heroes.Of(1, Rowan, 80, breaks: breaks), Heroes.Of(2, Juniper, 10));
        var window = Open<HeroUpLevelWnd>("HeroUpLevelWnd", OpenHeroUpType.BREAK, heroes[0]);
        var (now, next) = (window.Node.Child(row + "attrvalue"), window.Node.Child(row + "addvalue"));
        // Without a next value its label is hidden, and the present value moves into its place.
        // Comparing the two positions checks that move.
        Assert.Equal(("Max. level", false, next.LocalPosition), (Text(window, content + "LevelNode/ExpBgBtn/ExpLb"), next.Active, now.LocalPosition));
        // The same window now shows a hero of level 10, so the hidden label and the moved one must
        // both return.
        window.OnClickHero(heroes[1]);
        Assert.Equal(($"0/{level_proto.Instance.FindById(10)!.hero_exp}", true), (Text(window, content + "LevelNode/ExpBgBtn/ExpLb"), next.Active));
        Assert.NotEqual(next.LocalPosition, now.LocalPosition);
    }

    [Fact]
    public void Held_button_requests_no_level_that_the_player_cannot_afford()
    {
        const int level = 10;
        // Essence needed to rise from the given level to the next.
        int CostOf(int from) => level_proto.Instance.FindById(from)!.hero_exp;
        // The building permits training up to level 40, so at level 10 essence is the one limit
        // that can stop the button.
        BuildingManager.Instance.recv_building_init_s2c(new building_init_s2c(
            [new(new building_base(5, (int)BuildingDefine.BuildingType.TRAINING, 70070, 1, 2, 0, 0, 0, [], 0, 0, [], 0, 0, 0, 0, 0, 0), [new ik((int)BuildingDefine.BuildingEffectType.TRAIN_MAXLEVEL, 40)])], [], [], [], []));
        Heroes.SetOwned(Heroes.Of(1, Rowan, level), Heroes.Of(2, Juniper, level));
        // Exactly enough for one level.
        MainCharManager.Instance.initBaseData(new o(1, [kvobject.Of(ATTR_SELF_ESSENCE, CostOf(level))]));
        var window = Open<HeroUpLevelWnd>("HeroUpLevelWnd", OpenHeroUpType.BREAK);
        using var outbox = new Exploration.Outbox();
        // Presses without letting go, so the button stays held through both waits below.
        Hand.Press(Hand.Middle(window.Node.Child("rightNode/LevelUpNode/ClickBtn")));
        RunSeconds(1);
        // A whole second of holding sends one request, as the hero's new level has not arrived
        // yet.
        Assert.Equal("hero_enhance_levelup 1", outbox.Read());
        // The player had enough essence for the previous level, but does not have enough for the next one.
        MainCharManager.Instance.initBaseData(new o(1, [kvobject.Of(ATTR_SELF_ESSENCE, CostOf(level + 1) - 1)]));
        Heroes.Change(1, ATTR_LEVEL, (short)(level + 1));
        RunSeconds(1);
        // Reading the outbox also empties it, so an empty text means that nothing was sent since
        // the first request.
        Assert.Equal("", outbox.Read());
        // The second hero gains strength along with the first one, and a message explains why.
        Heroes.Change(2, ATTR_FIGHTFORCE, 900L);
        // Looks at the latest message, since earlier ones may remain in the list.
        Assert.Equal("The others train along, so that they can keep up.", FlyWordManager.Instance.SystemTips[^1]);
    }
}
