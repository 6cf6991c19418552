using Client.Tests.Exploration;
using Client.Tests.Items;
using Client.Tests.Windows;
using Engine;
using Pictures;
using static Shared.AttrKeyDefine;

namespace Client.Tests.Treatment;

public sealed class CurePictures : ContentFixture
{
    const string WoundsPath = "ContentNode/EffectNode/bg";

    static Node Window(string name) => PopWindowManager.Instance.getWndByname(name)!.Node;

    void Draw(string picture, string window, object?[] list, Action then, int frames = 30) => PictureTest.Run(() =>
    {
        World.Enter();
        using var screen = PictureTest.Open(World);
        AddRemedies();
        PopWindowManager.Instance.open(window, list);
        screen.Run(60);
        then();
        screen.Run(frames, PictureTest.FileOf(picture));
    });

    static void AddRemedies()
    {
        foreach (var (i, remedy) in ((int[])[4002, 4005, 4011, 4012]).Index()) ItemManager.Instance.recv_add_item_s2c(new add_item_s2c(ItemManagerTests.Item(i + 1, remedy, 3, 100 + i)));
    }

    static void AddAllWounds()
    {
        CureTests.AddWoundedHeroes();
        Heroes.Heroes.Change(3, ATTR_SELF_ABNORMALS, Enumerable.Range(1, 6).Select(static wound => new Pair<byte> { first = (byte)wound, second = (byte)(1 + wound % 3) }).ToArray());
    }

    static object?[] TreatmentArguments()
    {
        AddAllWounds();
        return [OpenTreatType.TREAT, 5, 1];
    }

    [Fact(Explicit = true)]
    public void Screenshot_of_all_wounds() => Draw("cure-wounds", WndNameDefine.TREAT_WND, TreatmentArguments(), () => new Hand(World).Click(Window(WndNameDefine.TREAT_WND).Child(WoundsPath)));

    [Fact(Explicit = true)]
    public void Screenshot_of_one_wound() => Draw("cure-wound", WndNameDefine.TREAT_WND, TreatmentArguments(), () =>
        new Hand(World).Click(Window(WndNameDefine.TREAT_WND).GetAll<TreatCell>().First().Node.Child("bg/effectNode/0")));

    [Fact(Explicit = true)]
    public void Screenshot_of_a_successful_remedy() => Draw("cure-helps", WndNameDefine.TREAT_WND, TreatmentArguments(), () => TreatManager.Instance.recv_cure_replenish_s2c(new cure_replenish_s2c(3, 100)), 12);

    [Fact(Explicit = true)]
    public void Screenshot_of_treatment_at_a_camp()
    {
        SampleRun.Team(100, 40, 0, 60);
        ExploreManager.Instance.recv_explore_return_s2c(SampleRun.Return(20031, 1));
        Draw("cure-camp", WndNameDefine.TREAT_WND, [OpenTreatType.SUPPLY, 2], static () => { });
    }

    [Fact(Explicit = true)]
    public void Screenshot_of_the_beds() => Draw("cure-beds", WndNameDefine.CUREROOM_WND, [5], () =>
    {
        AddAllWounds();
        TreatManager.Instance.recv_cure_update_data_s2c(new cure_update_data_s2c(new cure_room(5, 1, 1, 4000)));
    });

    [Fact(Explicit = true)]
    public void Screenshot_of_a_free_treatment() => Draw("cure-free", WndNameDefine.QUICKCURE_WND, [CureTests.AddWoundedHeroes()[2..], static () => { }], static () => { });

    [Fact(Explicit = true)]
    public void Screenshots_of_reaching_the_next_trust_level() => Strip.Draw("trust-step", World, () =>
    {
        var hero = CureTests.AddWoundedHeroes()[0];
        var trust = FavorManager.Instance;
        trust.recv_intimacy_init_s2c(new intimacy_init_s2c([new hero_intimacy(1, 105, 1, 0, 0, 0, 0)]));
        foreach (var (i, pair) in HeroUtil.Row(hero)!.favorbreakitems[0].list.Chunk(2).Index())
            ItemManager.Instance.recv_add_item_s2c(new add_item_s2c(ItemManagerTests.Item(i + 1, pair[0], pair[1], 100 + i)));
        PopWindowManager.Instance.open(WndNameDefine.FAVOR_WND, [hero, true]);
        GameStart.Instance.DelayCall(2, () => trust.recv_intimacy_update_level_s2c(new intimacy_update_level_s2c(1, 5, 2, 0, 0, 0)));
    }, every: 15, count: 8, columns: 4, scale: 0.5f);

    [Fact(Explicit = true)]
    public void Screenshot_of_a_gift() => Draw("trust-gift", WndNameDefine.FAVOR_WND, [CureTests.AddWoundedHeroes()[0], true], () =>
    {
        var trust = FavorManager.Instance;
        trust.recv_intimacy_init_s2c(new intimacy_init_s2c([new hero_intimacy(1, 80, 1, 0, 0, 0, 0)]));
        ItemManager.Instance.recv_add_item_s2c(new add_item_s2c(ItemManagerTests.Item(9, 2001, 3, 109)));
        ((FavorWnd)PopWindowManager.Instance.getWndByname(WndNameDefine.FAVOR_WND)!).setChooseTab(1);
        new Hand(World).Click(Window(WndNameDefine.FAVOR_WND).Child("mainPanel/RightNode/Node2/BottomNode/BtnNode"));
        trust.recv_intimacy_send_gift_success_s2c(new intimacy_send_gift_success_s2c(1));
        trust.recv_intimacy_update_intimacy_s2c(new intimacy_update_intimacy_s2c(1, 90));
    }, 24);
}
