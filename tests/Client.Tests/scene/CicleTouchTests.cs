using System.Numerics;
using Engine;

namespace Client.Tests.Places;

public sealed class CicleTouchTests : PlaceFixture
{
    sealed class Area : CicleTouchArea
    {
        public List<Vector2> Turns { get; } = [];
        public List<string> ColliderEvents { get; } = [];

        protected override void onCircleAngleAdd(Vector2 angle)
        {
            Turns.Add(angle);
            base.onCircleAngleAdd(angle);
        }

        protected override void onTouchCollider(bool isUIClick, Node go) => ColliderEvents.Add($"touch {go.Name}");
        protected override void onClickCollider(bool isUIClick, Node go) => ColliderEvents.Add($"click {go.Name}");
        protected override void onMoveUpCollider(bool isUIClick, Node go) => ColliderEvents.Add($"leave {go.Name}");
    }

    readonly Area area;
    readonly Hand hand;

    public CicleTouchTests()
    {
        World.Ui.View.SetPixels(1334, 750);
        Go(Arena);
        Cameras.setMoveCircle(BaseCameraEffect.EffectType.NULL);
        Cameras.startEffects(0);
        hand = new Hand(World);
        var node = new Node("area");
        node.Add<UIWidget>().SetSize(1334, 750);
        area = node.Add<Area>();
        World.Run(2);
    }

    [Fact]
    public void Drag_turns_the_view_with_momentum()
    {
        var from = Cameras.GetWorldCamera()!.Node.Position;
        hand.Drag(default, new(100, 0), frames: 1);
        Assert.Equal(31.69f, area.Turns[0].Y, 0.01f);
        Assert.Equal(0, area.Turns[0].X, 0.001f);
        RunUntil(() => area.m_Statu == CicleTouchArea.CameraMoveStatu.IDLE, 90);
        Assert.True(area.Turns[^1].Y < 1 && area.Turns.Count > 5);
        Assert.True(Vector3.Distance(from, Cameras.GetWorldCamera()!.Node.Position) > 3);
    }

    [Theory]
    [InlineData(39, "click hero")]
    [InlineData(41, "leave hero")]
    public void Short_drag_counts_as_a_click_on_the_figure(float dragDistance, string lastEvent)
    {
        var eye = Cameras.GetWorldCamera()!.Node;
        foreach (var (name, distance) in new[] { ("tree", 4), ("hero", 6) })
        {
            var node = new Node(name) { Layer = Layer.Character, Position = eye.Position + eye.Forward * distance };
            node.Add(new BoxCollider());
        }
        area.m_priorityCick = "hero";
        hand.Drag(default, new(dragDistance, 0));
        Assert.Equal(["touch hero", lastEvent], area.ColliderEvents);
    }

    [Fact]
    public void Close_up_ignores_drags_until_it_ends()
    {
        var isThere = false;
        area.setPull(new Vector3(0, 2, -4), Vector3.Zero, () => isThere = true);
        RunUntil(() => isThere);
        hand.Drag(default, new(100, 0));
        Assert.Empty(area.Turns);
        area.returnPull();
        hand.Drag(default, new(100, 0));
        Assert.NotEmpty(area.Turns);
        Assert.Equal(BaseCameraEffect.EffectType.CIRCLE_ROUND, Cameras.MainMoveType);
    }
}
