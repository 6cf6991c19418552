using System.Numerics;

namespace Engine.Tests;

public sealed class TouchTests : IDisposable
{
    readonly Screen screen = new();
    readonly List<string> heard = [];

    [Fact]
    public void ATouchIsPressedReleasedAndClickedInThisOrder()
    {
        var button = screen.Sprite("button", 100, 50, 80, 40).Node;
        Listen(button);

        screen.Hand.Click(new Vector2(130, 60));

        Assert.Equal(["button press", "button release", "button click"], heard);
    }

    void Listen(Node node)
    {
        node.OnClick(n => heard.Add($"{n.Name} click"));
        node.OnPress((n, pressed) => heard.Add($"{n.Name} {(pressed ? "press" : "release")}"));
        node.Touched.DragStart = n => heard.Add($"{n.Name} drag start");
        node.Touched.Drag = (n, delta) => heard.Add($"{n.Name} drag {delta.X:0},{delta.Y:0}");
        node.Touched.DragEnd = n => heard.Add($"{n.Name} drag end");
    }

    public void Dispose() => screen.Dispose();
}
