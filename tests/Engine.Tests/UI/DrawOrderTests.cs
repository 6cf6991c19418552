namespace Engine.Tests;

public sealed class DrawOrderTests : IDisposable
{
    readonly Screen screen = new();

    [Fact]
    public void WidgetsShareOneDrawCall()
    {
        for (var i = 0; i < 100; i++) screen.Sprite($"s{i}", i, 0, 10, 10);
        screen.Node("label").Add<UILabel>().Text = "Hello";
        var list = screen.Ui.Draw();
        Assert.Single(list.Commands);
        Assert.Equal((100 + 5) * 4, list.VertexCount);
    }

    public void Dispose() => screen.Dispose();
}
