/*
 * Registers small sample windows under an existing window name, opens them with various arguments
 * and reads back what the base class put into their fields. Prepare supplies the templates, so it
 * must run before a window is opened. FilledWnd writes its fields into a text during its
 * callbacks, which shows that they were filled by then.
 */
using Engine;

namespace Client.Tests.Windows;

/// <summary>Tests for window fields that the base class fills: arguments and assets.</summary>
public sealed partial class FilledFieldTests : WindowFixture
{
    const string Name = WndNameDefine.COMMON_PASS_SUCCESS_WND;

    abstract partial class RoomWnd : BaseWnd
    {
        /// <summary>
        /// Positions count from the base class on: day takes argument 0, room 1, title 2 and price
        /// 3.
        /// </summary>
        [Argument] protected DayOfWeek day;
    }

    sealed partial class FilledWnd : RoomWnd
    {
        [Argument] int room;
        [Argument] string title = "Ward";
        [Argument] float? price;
        /// <summary>
        /// The explicit position skips argument 4, for which the test passes "unused".
        /// </summary>
        [Argument(5)] Action? leave;
        [Asset(PathManager.BASE_ITEM_CELL_PATH)] Template cell;
        /// <summary>
        /// Prepare adds no such asset. The field is nullable, so the window opens anyway and bed
        /// stays null.
        /// </summary>
        [Asset("Prefabs/Item/bed.mat")] Template? bed;

        public string ArgumentText = "";
        public int FollowCount;

        protected override void OnArguments() => ArgumentText = FormattableString.Invariant($"{day} {room} {title} {price} {leave is not null}");

        protected override void registEvent()
        {
            // Extends the text that OnArguments has set before. Reopening the window sets a new
            // text without this part, since registEvent does not run again.
            ArgumentText += $" {cell.Path} {bed is null}";
            RunNowAndOn(() => FollowCount++, Event.ITEM_ADD, Event.ITEM_DELETE);
        }
    }

    sealed partial class DemandingWnd : BaseWnd
    {
        [Argument] string title;

        public override string ToString() => title;
    }

    void Prepare<T>() where T : BaseWnd, new()
    {
        var library = new TemplateLibrary();
        library.ReadText("UI/Sample/Sample panel\n\nUI/Sample/Cell", "sample.ui");
        Assets.Add(PathManager.Instance.getWndTemplatePath(Name)![0], library.Find("UI/Sample/Sample")!);
        Assets.Add(PathManager.Instance.getUITemplatePath(PathManager.BASE_ITEM_CELL_PATH), library.Find("UI/Sample/Cell")!);
        // Frees the name if a window already uses it, so that opening it creates a T.
        if (Windows.Names.Contains(Name)) Windows.UnregistFunc(Name);
        regist<T>(Name);
    }

    [Fact]
    public void Arguments_and_assets_are_in_their_fields_before_buttons_are_bound()
    {
        Prepare<FilledWnd>();
        // Scripts pass numbers as long or double. They must be converted to the types of the window's fields.
        Windows.open(Name, [2L, 7.0, null, 5, "unused", (Action)(() => { })]);
        var window = (FilledWnd)Windows.getWndByname(Name)!;
        Assert.Equal("Tuesday 7 Ward 5 True UI/Sample/Cell True", window.ArgumentText);

        Windows.open(Name, [DayOfWeek.Friday, 8, "Attic"]);
        Assert.Equal("Friday 8 Attic  False", window.ArgumentText);
        Windows.open(Name, []);
        // Without arguments, day and room return to 0, but title keeps its last value because it
        // has an initializer.
        Assert.Equal("Sunday 0 Attic  False", window.ArgumentText);

        Event.ITEM_DELETE.Publish(1, 3101);
        // RunNowAndOn counted once at registration and once for this event. Hiding the window must
        // end the subscription, so the next event adds nothing.
        Assert.Equal(2, window.FollowCount);
        Windows.hide(Name, false);
        World.Step();
        Event.ITEM_DELETE.Publish(1, 3101);
        Assert.Equal(2, window.FollowCount);
        Assert.Equal([], LoadedAssets);
    }

    [Theory]
    [InlineData("\"title\" is missing")]
    [InlineData("a String is expected, not a Int32", 5)]
    public void Window_without_a_required_argument_does_not_open_and_logs_the_reason(string reason, params object[] arguments)
    {
        Prepare<DemandingWnd>();
        Windows.open(Name, arguments);
        Assert.False(Windows.isOpen(Name));
        Assert.Contains(Errors, error => error.Contains(reason));
    }
}
