using System.Numerics;
using Engine;

namespace Client.Tests.Widgets;

public class DragTests : WidgetFixture
{
    const float First = 130, Last = 81.44f;

    QorDragRotateView Wheel()
    {
        var wheel = new Node("wheel").Add<QorDragRotateView>();
        AddSprite(parent: new Node("centerPos", new Node("Con", wheel.Node))).Get<UISprite>()!.SetSize(600, 600);
        wheel.init(First, 77.44f, 5, 10, 0.114f);
        wheel.p_gotoIndexCallBack = index => Events.Add($"{index}");
        return wheel;
    }

    [Fact]
    public void Wheel_turns_to_the_selected_cell()
    {
        var wheel = Wheel();
        wheel.gotoIndex(2, true, true, true);
        Assert.Equal(105.72f, wheel.getEulerAngleZ(), 0.01f);
        wheel.SetData(5);
        World.Run(8);
        Assert.Equal(Last, wheel.getEulerAngleZ(), 0.01f);
        wheel.SetData("5");
        World.Run(8);
        Assert.Equal(["3", "5", "rotate_cell.mp3", "5"], Events);
    }

    [Fact]
    public void Wheel_follows_the_finger_and_returns_from_beyond_its_ends()
    {
        var wheel = Wheel();
        wheel.gotoIndex(2, true, true, true);
        wheel.onDragStart();
        wheel.onDragCallBack(new Vector2(30, -40));
        World.Step();
        Assert.Equal(105.72f + 5.7f, wheel.getEulerAngleZ(), 0.01f);
        for (var i = 0; i < 60; i++)
        {
            wheel.onDragCallBack(new Vector2(30, 40));
            World.Step();
        }
        Assert.InRange(wheel.getEulerAngleZ(), Last - 20, Last - 1);
        wheel.onDragEnd();
        World.Run(60);
        Assert.Equal(Last, wheel.getEulerAngleZ(), 0.01f);
        wheel.gotoIndex(2, true, true, true);
        wheel.onDragStart();
        wheel.onDragCallBack(new Vector2(30, 40));
        wheel.StopDrag();
        wheel.onDragEnd();
        World.Run(30);
        Assert.Equal(105.72f - 5.7f, wheel.getEulerAngleZ(), 0.01f);
    }

    [Fact]
    public void Wheel_can_be_dragged_by_its_cells()
    {
        var wheel = Wheel();
        wheel.gotoIndex(2, true, true, true);
        var cell = AddSprite(parent: wheel.Node.Child("Con/centerPos"));
        cell.Add<QorDragRotateCell>();
        cell.Position = new Vector3(0, 0, 0);
        Hand.Press(Vector2.Zero);
        Hand.MoveTo(new Vector2(0, -50));
        Assert.Equal(105.72f + 5.7f, wheel.getEulerAngleZ(), 0.2f);
    }

    [Fact]
    public void Dragged_items_are_dropped_on_targets_or_return()
    {
        var (thing, target) = (AddSprite(), AddSprite(2, "place"));
        target.Add<UIDropPlace>();
        target.Add<HitBox>();
        thing.Add<HitBox>();
        var carried = new Node("carried") { LocalPosition = new Vector3(7, 8, 0) };
        var item = thing.Add<QorUIDragDropItem>();
        item.SetDragDropTrans(carried);
        item.OnDragDropSucCallBack = (surface, start) => Events.Add($"{surface.Name} {start}");
        item.OnDragDropFailedCallBack = surface => Events.Add($"missed {surface?.Name}");
        Hand.Drag(Hand.Middle(thing), Hand.Middle(thing) + new Vector2(0, 200));
        Assert.Equal(new Vector3(7, 8, 0), carried.LocalPosition);
        Hand.Drag(Hand.Middle(thing), Hand.Middle(target));
        Assert.Equal(new Vector3(247, 8, 0), carried.LocalPosition);
        Assert.Equal(["missed ", "place <7, 8>"], Events);
    }

    [Fact]
    public void Press_callbacks_are_called_once()
    {
        var item = AddSprite().Add<UIPressDragDropItem>();
        item.OnPressCall = (_, pressed) => Events.Add($"{pressed}");
        item.OnDragCall = step => Events.Add($"{step.X}");
        Hand.Press(Hand.Middle(item.Node));
        Hand.MoveTo(Hand.Middle(item.Node) + new Vector2(9, 0));
        item.Node.Active = false;
        Hand.Release(Hand.Middle(item.Node));
        Assert.Equal(["True", "9", "False"], Events);
    }
}
