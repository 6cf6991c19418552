/*
 * Drives the client's treatment windows against a server, both in the town's infirmary and at an
 * exploration camp, and also covers the window for gifts and trust. A test usually changes the
 * role on the server, waits until the client's managers show the change, and then taps nodes and
 * polls for the result. Without those waits, a window could open with old data. Each test ends by
 * checking that the client has reported no errors.
 */
using Client;
using Engine;
using static Shared.AttrKeyDefine;

namespace StandIn.Tests;

public sealed class InfirmaryTests : HeroWindowFixture
{
    const int Fever = 2, FeverTea = 4002, Juniper = 40101;
    /// <summary>
    /// Ends with a slash, because the tests append the names of nodes in the treatment form to it.
    /// </summary>
    const string FormPath = "RightNode/TreatForm/bg/";

    /// <summary>
    /// The first test takes all of these items from the role, so that a single fever tea is the
    /// only one left.
    /// </summary>
    static readonly int[] remedies = [4001, FeverTea, 4003, 4004, 4005, 4006, 4011, 4012, 4013];

    static TreatManager Infirmary => TreatManager.Instance;

    /// <summary>
    /// Counts on the client, so it changes only after the server's messages have arrived. Heroes on
    /// errands are left out.
    /// </summary>
    static int WoundedHeroCount => Infirmary.getAllNeedTreatHero().Count;

    /// <summary>
    /// Starts with the first hero of the company, so a second call with a higher number includes
    /// the heroes of the first call. Each hero gets a new set of wounds with only a second-level
    /// fever. The method does not wait for the client.
    /// </summary>
    void WoundHeroes(int heroes) => Change(role =>
    {
        foreach (var hero in role.Company.Heroes.Take(heroes)) role.Change(hero, each => (each.LostHealth, each.Wounds) = (500, new() { [Fever] = 2 }));
    });

    /// <summary>
    /// Needs at least one patient known to the client. Otherwise, only a tip appears and the wait
    /// for the window fails.
    /// </summary>
    Node OpenTreatment()
    {
        BuildingUI.OpenTreatment();
        return WaitForWindow(WndNameDefine.TREAT_WND);
    }

    [Fact]
    public void Last_remedy_reduces_a_fever_and_leaves_an_empty_list()
    {
        Change(static role =>
        {
            foreach (var remedy in remedies) role.Pay(remedy, (int)role.Count(remedy));
            role.Give(FeverTea, 1);
        });
        WoundHeroes(1);
        // The three conditions cover the wound, the removed remedies and the added tea, since the
        // window must show all of these changes.
        SpinUntil(static () => WoundedHeroCount == 1 && ItemManager.Instance.getItemNumByProto(4001) == 0 && ItemManager.Instance.getItemNumByProto(FeverTea) == 1, "the client did not receive the heroes' wounds");
        var window = OpenTreatment();
        var hero = Infirmary.getAllNeedTreatHero()[0];
        Assert.Equal("+100", Text(window.GetAll<TreatCell>().Single().Node, "bg/HpaddNode/Label"));
        Tap(window.GetAll<TreatCell>().Single().Node, "bg/QuickBtn");
        SpinUntil(() => window.Find("RightNode/Contenview/NoneGo") is { ActiveInHierarchy: true }, "the list of remedies is not empty");
        Assert.Contains(window.GetAll<FlyGoCell>(), static tip => tip.Node.Find("Label")!.Get<UILabel>()!.Text == "-1");
        // The tea has lowered the fever from level 2 to level 1, so the hero still needs
        // treatment.
        Assert.Equal((Fever, 1), TreatManager.WoundsOf(hero).Select(static wound => ((int)wound.first, (int)wound.second)).Single());
        // Runs on for a while to show that the window stays open for this patient, even with no
        // remedies left.
        World.Run(60);
        Assert.True(Windows.IsFullyOpen(WndNameDefine.TREAT_WND));
        Assert.Equal([], Errors);
    }

    [Fact]
    public void Heroes_can_be_put_to_bed_or_healed_for_gold()
    {
        WoundHeroes(3);
        SpinUntil(static () => WoundedHeroCount == 3, "the client did not receive the heroes' wounds");
        var window = OpenTreatment();
        Tap(window, FormPath + "BtnNode");
        // The label shows the occupied beds out of six.
        SpinUntil(() => Text(window, FormPath + "RoomState/roomnumLb") == "1/6", "the hero was not put to bed");
        World.Run(10);
        Tap(window, FormPath + "QuickBtn");
        Tap(WaitForWindow(WndNameDefine.QUICKCURE_WND), "BuyBtn");
        // Answers the confirmation only if one is shown, so the test does not depend on it.
        if (DialogManager.Instance.CommonDialog is not null) ConfirmDialog();
        SpinUntil(static () => WoundedHeroCount == 2, "the hero was not healed");

        SpinUntil(static () => !Windows.isOpen(WndNameDefine.QUICKCURE_WND), "the healing window did not close");
        // Opens the list of beds, which covers the treatment window. The treatment window must still update.
        Tap(window, FormPath + "RoomState/bg");
        var beds = WaitForWindow(WndNameDefine.CUREROOM_WND);
        Assert.Equal(6, beds.GetAll<CureCell>().Count());
        // Single also proves that the gold healed a different hero: the one in bed is still there.
        var lying = Infirmary.getAllData().Single(static room => room.p_heroid > 0);
        // Moves the clock to the end of the cure in bed. The request that follows must then leave
        // no patient at all, including the hero who never had a bed.
        Servers.Clock.Ahead += TimeSpan.FromSeconds(lying.p_leftsec);
        Infirmary.send_cure_all_c2s(lying.p_buildingid);
        SpinUntil(static () => WoundedHeroCount == 0, "the heroes were not healed");
        Assert.All(Infirmary.getAllData(), static room => Assert.Equal(0, room.p_heroid));
        // The treatment window was covered while its last patients were healed, so it must close
        // by itself once the list of beds is gone.
        CloseWindow(WndNameDefine.CUREROOM_WND);
        SpinUntil(static () => !Windows.isOpen(WndNameDefine.TREAT_WND), "the treatment window is open although no hero is wounded");
        Assert.Equal([], Errors);
    }

    [Fact]
    public void Bed_and_treatment_windows_stay_in_sync()
    {
        WoundHeroes(3);
        SpinUntil(static () => WoundedHeroCount == 3, "the client did not receive the heroes' wounds");
        var beds = Open(WndNameDefine.CUREROOM_WND, Infirmary.getTreatRoomId());
        // Six beds are listed, but only three heroes are wounded, so only three cells may show a
        // waiting patient.
        Assert.Equal(3, beds.GetAll<CureCell>().Count(static cell => cell.Node.Find("bg/CanAddNode/patient") is { ActiveInHierarchy: true }));
        Tap(beds.GetAll<CureCell>().First().Node, "bg");
        var bedside = WaitForWindow(WndNameDefine.TREAT_WND);
        Tap(bedside, FormPath + "BtnNode");
        SpinUntil(() => Text(bedside, FormPath + "RoomState/roomnumLb") == "1/6", "the hero was not put to bed");
        CloseWindow(WndNameDefine.TREAT_WND);
        // The list of beds stayed open below the treatment window, and must now show the one hero
        // in bed.
        Assert.Single(beds.GetAll<BaseHeroSelectCell>(), static cell => cell.Node.ActiveInHierarchy);

        // The first bed is taken, so the loop taps the second and third. Each must open the
        // treatment window with a different hero already chosen: the second bed has the first
        // remaining patient, and the third bed has the next.
        for (var patient = 0; patient < 2; patient++)
        {
            Tap(beds.GetAll<CureCell>().ElementAt(1 + patient).Node, "bg");
            bedside = WaitForWindow(WndNameDefine.TREAT_WND);
            var chosen = bedside.GetAll<BaseHeroChooseCell>().Single(static cell => cell.Node.Find("heropos/chooseitemnode") is { ActiveInHierarchy: true });
            Assert.Equal(Infirmary.Patients[patient].getValueInt64(ATTR_ID), chosen.GetDataId());
            Tap(bedside, FormPath + "RoomState/bg");
            // Fetches the window again, because the next round and its taps need the list that is
            // open now.
            beds = WaitForWindow(WndNameDefine.CUREROOM_WND);
        }

        // Heals all heroes, like the button in the list of beds. The treatment window has no more heroes to show, and must also close.
        Infirmary.send_cure_all_c2s(Infirmary.getTreatRoomId());
        SpinUntil(static () => WoundedHeroCount == 0, "the heroes were not healed");
        Windows.hide(WndNameDefine.CUREROOM_WND, true);
        SpinUntil(static () => !Windows.isOpen(WndNameDefine.TREAT_WND), "the treatment window is open although no hero is wounded");
        Assert.Equal([], Errors);
    }

    [Fact]
    public void Camp_allows_a_bandage_before_the_team_moves_on()
    {
        const int bandage = 4011;
        WoundHeroes(1);
        new SampleRoad().Open(Servers.Host, WndNameDefine.EXPLORE_CAMPINFO_WND, "");
        Tap(WaitForWindow(WndNameDefine.EXPLORE_CAMPINFO_WND), "infonode/rightmiddle/actionnode/treatmentBtn");
        var window = WaitForWindow(WndNameDefine.TREAT_WND);
        // A camp has no beds, so the button that puts a hero to bed must be hidden.
        Assert.False(window.Find(FormPath + "BtnNode")!.ActiveInHierarchy);
        var max = ExploreManager.Instance.GetCommnoValue(ExploreDefine.EXPLORE_COMMON_SUPPLY_MAX_TIMES);
        var left = Text(window, "RightNode/SupplyForm/Label");
        Assert.Contains($"{max}/{max}", left);
        // Both values are read before the tap, so that the check below can compare them with the
        // result.
        var (hero, before) = (Infirmary.getAllNeedTreatHeroInExplore()[0], ItemManager.Instance.getItemNumByProto(bandage));
        var health = hero.getCurHp();
        // Finds the bandage by its item ID, since the list can also contain other remedies.
        Tap(window.GetAll<TreatCell>().First(static cell => ((ItemVo)cell.GetData()!).getValueInt32(ItemAttrKey.ITEM_ATTR_PROTO) == bandage).Node, "bg/QuickBtn");
        SpinUntil(() => Text(window, "RightNode/SupplyForm/Label").Contains($"{max - 1}/{max}"), "the number of remaining treatments did not change");
        // The hero lacks 500 health points, so the bandage's 300 count in full. The fever remains,
        // as a bandage does not treat it.
        Assert.Equal((health + 300, before - 1), (hero.getCurHp(), ItemManager.Instance.getItemNumByProto(bandage)));
        Tap(window, "WndBg/BaseWndTitle/BaseWndTitleNode/LeftNode/closebgsp");
        // The game asks first, since there are remedies left and a hero still has a fever.
        ConfirmDialog();
        // Checks the server as well as the window, since closing the treatment must also end the
        // visit to the camp.
        SpinUntil(() => Servers.Host.Server.Run(game => game.Role(RoleId).Run.Visit) == SiteVisit.None && !Windows.isOpen(WndNameDefine.TREAT_WND), "the team did not leave the camp");
        Assert.Equal([], Errors);
    }

    /// <summary>Players who treat one hero after the other click the same position again, so each remedy must keep its position.</summary>
    [Fact]
    public void Remedies_keep_their_positions_at_a_camp()
    {
        WoundHeroes(3);
        Change(static role =>
        {
            // Gives the three heroes wounds 1, 2 and 3, one each. With equal wounds, the test
            // could not notice an order that depends on the patient.
            foreach (var (i, hero) in role.Company.Heroes.Take(3).Index()) role.Change(hero, each => each.Wounds = new() { [(byte)(1 + i)] = 1 });
        });
        new SampleRoad().Open(Servers.Host, WndNameDefine.EXPLORE_CAMPINFO_WND, "");
        Tap(WaitForWindow(WndNameDefine.EXPLORE_CAMPINFO_WND), "infonode/rightmiddle/actionnode/treatmentBtn");
        var window = WaitForWindow(WndNameDefine.TREAT_WND);
        var chooser = window.GetAll<BaseChooseHeroNode>().Single();
        var patients = Infirmary.getAllNeedTreatHeroInExplore();
        // At least two patients are needed, because a single one would always give just one
        // distinct order.
        Assert.InRange(patients.Count, 2, 4);
        Assert.Single(patients.Select(OrderFor).Distinct());
        Assert.Equal([], Errors);

        // Chooses the hero, lets the window update, and joins the item IDs by descending Y
        // position. Two heroes give equal strings only if the same remedies are in the same order.
        string OrderFor(BaseData hero)
        {
            chooser.OnChooseHeroData(hero);
            World.Run(5);
            return string.Join(' ', window.GetAll<TreatCell>().OrderByDescending(static cell => cell.Node.LocalPosition.Y).Select(static cell => ((ItemVo)cell.GetData()!).getValueInt32(ItemAttrKey.ITEM_ATTR_PROTO)));
        }
    }

    [Fact]
    public void Hero_on_an_errand_is_called_back_before_treatment()
    {
        WoundHeroes(1);
        SpinUntil(static () => WoundedHeroCount == 1, "the client did not receive the heroes' wounds");
        // Remembers the ID while this hero is the only patient, so that exactly this one can be
        // sent away.
        var hero = Infirmary.getAllNeedTreatHero()[0].getValueInt64(ATTR_ID);
        WoundHeroes(2);
        Change(role =>
        {
            // Puts the errand directly on the board, to end an hour from the server's current
            // time.
            role.State<ErrandBoard>().Slots[1] = new Errand { EndTime = role.Game.Now + 3600,
                Data = new sally_data { id = 1, status = (byte)SallyDefine.SallyStatus.Going, heroids = [hero], infos = [], base_rewards = [], extra_rewards = [] } };
            role.Game.Get<Errands>().OnLogin(role);
        });
        // Two heroes are wounded, but the one on the errand no longer counts, which leaves one.
        SpinUntil(() => SallyManager.Instance.GetHeroIsInSally(hero) && WoundedHeroCount == 1, "the errand did not start");
        Infirmary.ShowNoPatients();
        Assert.Contains("when you choose a team", FlyWordManager.Instance.SystemTips[^1]);
        var window = OpenTreatment();
        // Chooses the hero directly, since the list of patients leaves out heroes on errands.
        window.GetAll<BaseChooseHeroNode>().Single().OnChooseHeroData(HeroListManager.Instance.getHeroDataById(hero));
        var bed = window.Find(FormPath + "BtnNode")!.Get<UISprite>()!;
        // The button is black while the hero is away. The first tap therefore only asks whether to
        // call the hero back, and a second tap is needed for the bed once the button is white.
        Assert.Equal(Color.Black, bed.Color);
        Tap(window, FormPath + "BtnNode");
        ConfirmDialog();
        SpinUntil(() => bed.Color == Color.White, "the hero was not called back");
        Tap(window, FormPath + "BtnNode");
        SpinUntil(() => Text(window, FormPath + "RoomState/roomnumLb") == "1/6", "the hero was not put to bed");
        Assert.Equal([], Errors);
    }

    [Fact]
    public void Camp_can_be_searched_after_closing_the_treatment()
    {
        const string camp = WndNameDefine.EXPLORE_CAMPINFO_WND, buttons = "infonode/rightmiddle/actionnode/";
        WoundHeroes(1);
        new SampleRoad().Open(Servers.Host, camp, "");
        Tap(WaitForWindow(camp), buttons + "treatmentBtn");
        // No remedy has been used and no dialog is answered here. The team must still be at the
        // camp afterwards, or the search button could not be tapped.
        Tap(WaitForWindow(WndNameDefine.TREAT_WND), "WndBg/BaseWndTitle/BaseWndTitleNode/LeftNode/closebgsp");
        Tap(WaitForWindow(camp), buttons + "searchBtn");
        WaitForWindow(WndNameDefine.EXPLORE_STUFFACTION_WND);
        Assert.Equal([], Errors);
    }

    [Fact]
    public void Treatment_does_not_open_without_patients()
    {
        ExpectTip(BuildingUI.OpenTreatment);
        // Skips the building's own entry point, so the window must also stay closed when it is
        // requested from the manager.
        Infirmary.OpenTreatWnd();
        World.Run(30);
        Assert.False(Windows.isOpen(WndNameDefine.TREAT_WND));
        Action nothing = static () => { };
        // Opens the healing window with an empty list of heroes, which must make it close by
        // itself. The wait also covers loading, so that a window still on its way is not mistaken
        // for a closed one.
        Windows.open(WndNameDefine.QUICKCURE_WND, [new List<BaseData>(), nothing]);
        SpinUntil(static () => !Windows.isOpen(WndNameDefine.QUICKCURE_WND) && !LoadingManager.Instance.ActiveTypes.Any(), "the healing window did not close");
        Assert.Equal([], Errors);
    }

    [Fact]
    public void Gift_makes_the_next_trust_level_available()
    {
        const int cake = 2001;
        // Leaves the hero 5 points short of the 100 needed, and the role with one cake as the only
        // suitable gift. The cake's 10 points then lead to 105, and the list of gifts becomes
        // empty.
        Change(static role =>
        {
            var hero = role.Join(Juniper);
            role.GainTrust(hero, 95);
            foreach (var gift in role.HeroRow(Juniper).favorgift) role.Pay(gift.list[0], (int)role.Count(gift.list[0]));
            role.Give(cake, 1);
        });
        SpinUntil(static () => HeroListManager.Instance.getHeroDataByProto(Juniper).Count == 1 && ItemManager.Instance.getItemNumByProto(cake) == 1, "the hero and the gift did not arrive");
        var hero = HeroListManager.Instance.getHeroDataByProto(Juniper)[0];
        var id = hero.getValueInt64(ATTR_ID);
        var window = Open(WndNameDefine.FAVOR_WND, hero, true);
        // With only 95 trust, the button must show a tip instead of raising the level.
        ExpectTip(() => Tap(window, "mainPanel/RightNode/Node1/BottomNode/BreakNode/BreakBtn/btnbg"));
        Tap(window, "mainPanel/RightNode/Tab/1");
        World.Run(5);
        Tap(window, "mainPanel/RightNode/Node2/BottomNode/BtnNode");
        SpinUntil(() => window.Find("FlyGo") is { ActiveInHierarchy: true }, "the gained trust was not shown");
        Assert.Equal("+10", Text(window, "FlyGo/Label"));
        const string bar = "mainPanel/RightNode/TitleNode/prograssBar/Label";
        SpinUntil(() => Text(window, bar) == "105/100", "the trust bar did not fill");
        Assert.True(window.Find("mainPanel/RightNode/Node2/NoneNode")!.ActiveInHierarchy);

        Tap(window, "mainPanel/RightNode/Tab/0");
        World.Run(5);
        Tap(window, "mainPanel/RightNode/Node1/BottomNode/BreakNode/BreakBtn/btnbg");
        // The level costs 100 of the 105 points, so the bar starts again at 5, now out of 250. The
        // manager and the label are compared together, as both must have updated.
        SpinUntil(() => (FavorManager.Instance.getDataById(id)!.level, Text(window, bar)) == (2, "5/250"), "the trust level did not rise");
        Assert.Equal([], Errors);
    }
}
