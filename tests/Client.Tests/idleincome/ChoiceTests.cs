using Client.Tests.Exploration;
using Client.Tests.Windows;
using Engine;
using static Client.WndNameDefine;
using People = Client.Tests.Heroes.Heroes;

namespace Client.Tests.IdleIncome;

/// <summary>Tests the window in which the player chooses the heroes who travel on the boats.</summary>
public sealed class ChoiceTests : WindowFixture
{
    const int Garrick = 40501, Brisca = 50701, Maren = 40801, Rowan = 50101;

    readonly Outbox outbox = new();

    static AutoBenefitManager Crew => AutoBenefitManager.Instance;

    public ChoiceTests()
    {
        People.SetOwned(People.Of(1, Garrick, 9), People.Of(2, Brisca, 8), People.Of(3, Maren, 7), People.Of(4, Rowan, 6));
        LoadTable(new auto_benefit_pos_proto(), Samples.TableText(Enumerable.Range(1, 4)
            .Select(static position => new auto_benefit_pos_protoItem { id = $"{position}", pre_section = position == 4 ? 1003 : 0, tips = "AUTO_BENEFIT_POS_2_TIP" })));
        LoadTable(new auto_benefit_band_proto(), Samples.TableText([Band(1, [Rowan], 1, 4, 5, 6), Band(2, [Garrick, Brisca], 1, 4), Band(3, [Garrick], 4, 4)]));
    }

    static auto_benefit_band_protoItem Band(int id, int[] heroes, int boat, params int[] raises) => new()
    {
        id = $"{id}", bands = [.. heroes], openindex = boat, name_key = $"AUTO_BENEFIT_BAND_{id}_NAME", effectdes_key = "AUTO_BENEFIT_BAND_EFFECT",
        addition = [.. raises.Select(static resource => new IntegerList { list = [resource, 1] })],
    };

    public override void Dispose()
    {
        outbox.Dispose();
        base.Dispose();
    }

    Node Open(params battle_location[] crew)
    {
        Crew.recv_auto_benefit_init_s2c(new(crew, 1, [], [2], []));
        Windows.open(AUTO_BENEFIT_CHANGEMEMBER_WND);
        Settle();
        return Windows.getWndByname(AUTO_BENEFIT_CHANGEMEMBER_WND)!.Node;
    }

    static List<AutoBenefitHeroSelectShowCell> Slots(Node window) => window.GetAll<AutoBenefitHeroSelectShowCell>();

    /// <summary>Clicks a hero twice, since a double click counts only once.</summary>
    void Pick(Node window, int proto)
    {
        var hero = window.GetAll<BaseHeroChooseCell>().Find(cell => ((BaseData)cell.GetData()!).getValueInt32(AttrKeyDefine.ATTR_PROTOID) == proto)!.Node.Child("heropos");
        Hand.Click(hero);
        Hand.Click(hero);
        World.Run(10);
    }

    static string SelectedHeroIds(Node window) => string.Join(' ', Slots(window).Select(static cell => (HeroSlot)cell.GetData()!).OrderBy(static slot => slot.p_index)
        .Select(static slot => slot.p_herodata?.getValueInt64(AttrKeyDefine.ATTR_ID) ?? 0));

    static string Text(Node window, string path) => window.Child(path).Get<UILabel>()!.Text;

    [Fact]
    public void Crew_is_selected_by_clicks_and_sent_as_a_whole()
    {
        var window = Open(new(1, 1), new(2, 2));
        Assert.Equal(("1 2 0 0", "2/3", "1003"), (SelectedHeroIds(window), Text(window, "top/chooseinfo/member/memberLb"), Text(window, "top/chooseinfo/fight/fightLb")));
        Assert.Equal(["Garrick", "Brisca", "Maren", "Rowan"], window.GetAll<BaseHeroChooseCell>().Where(static cell => cell.Node.Active).Select(static cell => Text(cell.Node, "heropos/nameLb")));
        // The crew's strength is 501 + 502. The income is the square root of the strength, doubled by the bonus of a complete band of heroes.
        Assert.Equal("63/h", Text(window, "top/chooseinfo/reward/resnode_1/resLb"));
        Hand.Click(Slots(window)[0].Node.Child("chooseBtn/heronode/closeBtn"));
        World.Step();
        Assert.Equal("0 2 0 0", SelectedHeroIds(window));
        Pick(window, Rowan);
        Pick(window, Maren);
        Assert.Equal("4 2 3 0", SelectedHeroIds(window));
        Pick(window, Garrick);
        Assert.Equal("All slots are taken. Click a chosen hero to remove them.", FlyWordManager.Instance.SystemTips[^1]);
        Hand.Click(Slots(window)[3].Node.Child("chooseBtn"));
        Assert.Equal("This boat is waiting for the lamp of Lamp Road.", FlyWordManager.Instance.SystemTips[^1]);
        Hand.Click(window.Child("leftbottom/bandlist/saveBtn"));
        Assert.Equal([(1, 4L), (2, 2L), (3, 3L)], outbox.Sent.OfType<auto_benefit_change_members_c2s>().Single().members.Select(static member => ((int)member.location, member.heroid)));
        Settle();
        Assert.False(Windows.isOpen(AUTO_BENEFIT_CHANGEMEMBER_WND));
        Assert.Empty(Errors);
    }

    [Theory]
    [InlineData(false, "BtnOK", 0)]
    [InlineData(true, "BtnOK", 1)]
    [InlineData(true, "BtnCancel", 0)]
    public void Changed_crew_asks_before_closing(bool isChanged, string answer, int sent)
    {
        var window = Open(new(1, 1), new(2, 2));
        Pick(window, Garrick);
        Pick(window, isChanged ? Maren : Garrick);
        Windows.OnCurWndBackClose();
        Settle();
        Assert.Equal(isChanged, Windows.isOpen(COMMON_DIALOG));
        if (isChanged) Hand.Click(Windows.getWndByname(COMMON_DIALOG)!.Node.FindDescendant(answer)!);
        World.Run(40);
        Assert.False(Windows.isOpen(AUTO_BENEFIT_CHANGEMEMBER_WND));
        Assert.Equal(sent, outbox.Sent.Count(static message => message is auto_benefit_change_members_c2s));
    }

    [Fact]
    public void Bands_name_missing_heroes_and_are_marked_as_new_once()
    {
        var window = Open(new battle_location(1, 1));
        var cells = window.GetAll<AutoBenefitBandCell>();
        // The first two bands of heroes lack one member each. The third band is not listed, since its boat is locked.
        Assert.Equal("1 0/1 True, 2 1/2 False", string.Join(", ", cells.Select(static cell => $"{cell.GetData()} {Text(cell.Node, "bgsp/bandcountLb")} {cell.Node.Child("bgsp/tipsp").Active}")));
        Hand.Click(cells[0].Node.Child("bgsp"));
        World.Step();
        Assert.Equal((1, false), (outbox.Sent.OfType<auto_benefit_check_band_c2s>().Single().bandid, cells[0].Node.Child("bgsp/tipsp").Active));
        var info = window.Child("toppanel/bandinfo");
        Assert.Equal((3, 1, "The first team"), (info.GetAll<AutoBenefitBandEffectCell>().Count, info.GetAll<BaseHeroCell>().Count, Text(info, "infonode/titlebgsp/bangnameLb")));
        Assert.Contains("(0/1)", Text(info, "infonode/rolenode/roletitleLb"));
        info.Get<AutoBenefitBandInfoUI>()!.onClickClose();
        Pick(window, Brisca);
        Assert.Equal("2/2", Text(cells[1].Node, "bgsp/bandcountLb"));
        Hand.Click(cells[1].Node.Child("bgsp"));
        World.Step();
        Assert.Equal((1, 2), (info.GetAll<AutoBenefitBandEffectCell>().Count, info.GetAll<BaseHeroCell>().Count));
        Assert.Single(outbox.Sent.OfType<auto_benefit_check_band_c2s>());
        Slots(window)[0].OnClickCell();
        Assert.Contains("(1/2)", Text(info, "infonode/rolenode/roletitleLb"));
        Hand.Click(info.GetAll<BaseHeroCell>().Find(static cell => ((BaseData)cell.GetData()!).getValueInt32(AttrKeyDefine.ATTR_PROTOID) == Garrick)!.Node.Child("node/herobgSp"));
        World.Step();
        Assert.Contains("(2/2)", Text(info, "infonode/rolenode/roletitleLb"));
        Assert.Empty(Errors);
    }
}
