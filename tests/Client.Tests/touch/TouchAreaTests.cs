using System.Numerics;
using Engine;

namespace Client.Tests.Touch;

public class TouchAreaTests : GameFixture
{
    readonly List<string> events = [];

    InputState TouchInput => World.Ui.Input;

    T AddArea<T>(int x = 0, int y = 0, int size = 400, Action<Node>? furnish = null) where T : Component, new()
    {
        var node = new Node("area") { LocalPosition = new Vector3(x, y, 0) };
        node.Add<UIWidget>().SetSize(size, size);
        furnish?.Invoke(node);
        return node.Add<T>();
    }

    /// <summary>Each of these methods reports an action of a finger at a position in pixels, and runs a frame.</summary>
    void Press(float x, float y, int id = 0) => ReportAndStep(() => TouchInput.ReportPress(new Vector2(x, y), id));
    void Move(float x, float y, int id = 0) => ReportAndStep(() => TouchInput.ReportMove(new Vector2(x, y), id));
    void Release(float x, float y, int id = 0) => ReportAndStep(() => TouchInput.ReportRelease(new Vector2(x, y), id));

    void ReportAndStep(Action report)
    {
        report();
        World.Step();
    }

    sealed class Probe : BaseTouchArea
    {
        public readonly List<string> Events = [];

        protected override void onInit() => p_multiTouch = true;
        protected override bool canBeTouched(Vector2 localPos) => localPos.X < 800;
        protected override void onTouchBegin() => Events.Add($"begin {m_startPos.X:0} {m_startPos.Y:0}");
        protected override void onTouchMove() => Events.Add($"move {m_callPos.X:0} {m_callPos.Y:0}");
        protected override void onTouchEnd() => Events.Add("end");
        protected override void onMultiZoom(float dis) => Events.Add($"zoom {dis:0}");
    }

    /// <summary>Does not follow the finger, like the town's map during some lessons.</summary>
    sealed class StillArea : BaseTouchArea
    {
        public bool WasClicked;

        protected override bool GetIsCanTouchMove(Vector2 touchPosition) => false;
        protected override void onTouchEnd() => WasClicked = IsClick(40);
    }

    [Theory]
    [InlineData(620, true)]
    [InlineData(700, false)]
    public void Drag_is_no_click_even_if_the_area_does_not_follow_it(int end, bool isClick)
    {
        var area = AddArea<StillArea>();
        Press(600, 375);
        Move(end, 375);
        Release(end, 375);
        Assert.Equal(isClick, area.WasClicked);
    }

    [Fact]
    public void Touch_positions_are_reported_in_design_units()
    {
        World.Ui.View.SetPixels(2668, 1500);
        var area = AddArea<Probe>();
        Press(1300, 600);
        Move(1301, 600);
        Move(1303, 600);
        Release(1303, 600);
        Assert.Equal(["begin 650 300", "move 652 300", "end"], area.Events);
    }

    [Fact]
    public void Second_finger_zooms_and_lifting_the_first_ends_the_touch()
    {
        var area = AddArea<Probe>();
        Press(600, 375);
        Press(900, 375, 1);
        Release(900, 375, 1);
        Assert.Equal(["begin 600 375"], area.Events);

        Press(700, 375, 1);
        Move(720, 375, 1);
        Move(740, 375, 1);
        Release(600, 375);
        World.Run(2);
        Assert.Equal(["begin 600 375", "zoom 20", "zoom 20", "end"], area.Events);
    }

    [Fact]
    public void Mouse_wheel_zooms_only_over_the_area()
    {
        var area = AddArea<Probe>();
        Move(60, 60, InputState.MouseId);
        ReportAndStep(() => TouchInput.ReportWheel(1));
        Move(600, 375, InputState.MouseId);
        ReportAndStep(() => TouchInput.ReportWheel(1));
        Press(600, 375, InputState.MouseId);
        ReportAndStep(() => TouchInput.ReportWheel(-1));
        // A touchpad reports many small fractions of a notch.
        ReportAndStep(() => TouchInput.ReportWheel(0.1f));
        Assert.Equal(["zoom 40", "begin 600 375", "zoom -40", "zoom 4"], area.Events);
    }

    [Fact]
    public void Ignored_touch_ends_without_an_event_but_a_disabled_area_reports_the_end()
    {
        var area = AddArea<Probe>();
        Press(600, 375);
        area.setTouchIgnor(true);
        Move(640, 375);
        Release(640, 375);
        area.setTouchIgnor(false);
        Press(610, 375);
        area.Node.Active = false;
        Assert.Equal(["begin 600 375", "begin 610 375", "end"], area.Events);
    }

    [Theory]
    [InlineData(750, false, "3 0")]
    [InlineData(1000, false, "4 0")]
    [InlineData(750, true, "-3 0")]
    public void Drag_listener_gets_each_step_in_interface_space(int height, bool isMirrored, string expected)
    {
        (World.Ui.View.Height, World.Ui.View.IsMirrored) = (height, isMirrored);
        var listener = DragEventListener.Get(AddArea<HitBox>().Node);
        listener.onDragStart = _ => events.Add("start");
        listener.onDrag = (_, step) => events.Add($"{step.X} {step.Y}");
        listener.onDragEnd = _ => events.Add("end");
        Press(600, 375);
        Move(603, 375);
        Move(606, 375);
        Release(606, 375);
        Assert.Equal(["start", expected, expected, "end"], events);
    }

    [Fact]
    public void Joystick_reports_its_direction()
    {
        World.Ui.View.SetPixels(1334, 750);
        var corner = new Node("corner") { LocalPosition = new Vector3(-667, -375, 0) };
        var node = new Node("stick", corner);
        node.Add<UIWidget>().SetSize(400, 400);
        node.Get<UIWidget>()!.Pivot = Pivot.BottomLeft;
        node.LocalPosition = default;
        foreach (var name in new[] { "Stick", "StickBG" }) _ = new Node(name, node) { LocalPosition = new Vector3(150, 150, 0) };
        var stick = node.Add<JoyStick>();
        stick.setCallBack((active, direction, strength) => events.Add($"{active} {direction.X:0} {direction.Y:0} {strength:0.0}"));

        Press(380, 150);
        Release(380, 150);
        Assert.Empty(events);

        // The first finger touches the screen outside the virtual joystick. The second finger moves the joystick.
        Press(1000, 600);
        Press(200, 100, 1);
        Move(200, 110, 1);
        Move(200, 140, 1);
        Move(200, 260, 1);
        Assert.Equal(new Vector3(200, 180, 0), node.Child("Stick").LocalPosition);
        Release(200, 260, 1);
        Assert.Equal(["True 0 1 0.5", "True 0 1 2.0", "False 0 0 0.0"], events);
        Assert.Equal(new Vector3(150, 150, 0), node.Child("Stick").LocalPosition);
    }

    [Fact]
    public void Upper_touch_area_passes_clicks_on()
    {
        var below = AddArea<HitBox>(size: 100).Node;
        below.Name = "figure";
        var area = AddArea<PloygonTouchArea>();
        area.onPress = (node, pressed) => events.Add($"{node.Name} {pressed}");
        area.onClick = node => events.Add(node.Name);
        var hand = new Hand(World);
        hand.Click(new Vector2(20, 20));
        hand.Drag(new Vector2(20, 20), new Vector2(90, 20));
        hand.Click(new Vector2(120, 120));
        Assert.Equal(["figure True", "figure", "figure True", "figure False"], events);
    }

    /// <summary>A window that opens during a touch can also hide the area below it.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Touch_is_no_click_if_a_window_opens_before_the_finger_lifts(bool isHidden)
    {
        AddArea<HitBox>(size: 100);
        var area = AddArea<PloygonTouchArea>();
        area.onPress = (_, pressed) => events.Add($"{pressed}");
        area.onClick = _ => events.Add("click");
        var (hand, point) = (new Hand(World), new Vector2(20, 20));
        hand.Press(point);
        World.Ui.Touch.CancelClicks();
        area.Node.Active = !isHidden;
        hand.Release(point);
        area.Node.Active = true;
        hand.Click(point);
        Assert.Equal(["True", "False", "True", "click"], events);
    }

    [Fact]
    public void Contacts_are_reported_at_their_start_and_end()
    {
        static void AddBox(Node node) => node.Add<BoxCollider>().Size = new Vector3(100);
        var trigger = AddArea<CollisionTrigger>(furnish: AddBox);
        trigger.OnContactEnterCall = (_, other) => events.Add("enter " + other.Name);
        trigger.OnContactExitCall = (_, other) => events.Add("exit " + other.Name);
        var flyer = AddArea<ColliderEvent>(x: 500, furnish: AddBox);
        flyer.colliderEvent = other => events.Add("hit " + other.Name);
        trigger.Node.Name = "Co";
        flyer.Node.Name = "flyer";
        World.Step();
        Assert.Empty(events);
        flyer.Node.LocalPosition = new Vector3(60, 0, 0);
        World.Step();
        flyer.Node.LocalPosition = new Vector3(160, 0, 0);
        World.Run(2);
        Assert.Equal(["enter flyer", "hit Co", "exit flyer"], events);
    }
}
