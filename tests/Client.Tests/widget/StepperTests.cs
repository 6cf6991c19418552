using Engine;

namespace Client.Tests.Widgets;

public class StepperTests : WidgetFixture
{
    const int Alpha = 4;

    readonly TemplateLibrary library = GameTemplates.Read();
    readonly ContralNumCell cell;

    public StepperTests()
    {
        LoadGameTables();
        MainCharManager.Instance.getMainCharData().init(AttrKeyDefine.ATTR_SELF_ALPHA, 80L);
        library.ReadAssembly(GetType().Assembly);
        cell = Make();
        cell.addClickAction(resource => Events.Add($"touched {resource}"));
        cell.SetData(Alpha);
    }

    ContralNumCell Make() => library.Create("UI/Sample/WidgetsWnd").Child("stepper").Add<ContralNumCell>();

    static void SetAmount(long amount) =>
        MainCharManager.Instance.UpdateBaseData([new kvobject { key = AttrKeyDefine.ATTR_SELF_ALPHA, value = amount }]);

    string VisibleDigits => string.Concat(new[] { 3, 2, 1 }.Select(digit => Value(digit).Text));
    UILabel Value(int digit) => cell.Node.Child($"Node{digit}/Value").Get<UILabel>()!;
    void Click(string button) => Hand.Click(cell.Node.Child($"Node{Math.Abs(int.Parse(button))}/{button}"));

    [Fact]
    public void Price_colour_shows_whether_the_player_has_the_amount()
    {
        Assert.Equal(("100", false, ColorDefine.UnFinishConditionColor), (VisibleDigits, cell.IsenoughRes, Value(1).Color));
        SetAmount(100);
        World.Step();
        Assert.Equal((true, ColorDefine.NORMAL_ORANGE), (cell.IsenoughRes, Value(3).Color));
    }

    [Theory]
    [InlineData(950, "3", 999, null)]
    [InlineData(999, "1", 999, "BUILD_MAXRES_STR")]
    [InlineData(105, "-2", 100, null)]
    [InlineData(100, "-1", 100, "BUILD_MINRES_STR")]
    [InlineData(50, "-1", 50, "BUILD_MINRES_STR")]
    [InlineData(50, "1", 51, null)]
    public void Stepper_stays_within_its_limits(int from, string button, int to, string? tip)
    {
        cell.setnormalval(from);
        Click(button);
        Assert.Equal((to, $"{to:000}"), (cell.GetValue(), VisibleDigits));
        Assert.Equal(tip is null ? [] : [LanguageManager.Instance.getLanStr(tip)], FlyWordManager.Instance.SystemTips);
        Assert.Equal(["touched 4", "chat_click.mp3"], Events);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Stepper_shows_hundreds_on_the_left(bool isMirrored)
    {
        World.Ui.View.IsMirrored = isMirrored;
        var made = Make();
        made.SetData(Alpha);
        var positions = new[] { 3, 2, 1 }.Select(digit => World.Ui.View.ToPixel(Hand.Middle(made.Node.Child($"Node{digit}/Value"))).X).ToArray();
        Assert.Equal(positions.Order(), positions);
    }

    [Fact]
    public void Held_stepper_continues_up_to_its_limit()
    {
        cell.setnormalval(997);
        Hold(cell.Node.Child("Node1/1"), 120);
        Assert.Equal(999, cell.GetValue());
        Assert.Single(FlyWordManager.Instance.SystemTips);
    }
}
