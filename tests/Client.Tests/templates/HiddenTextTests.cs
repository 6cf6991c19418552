using Engine;

namespace Client.Tests;

public class HiddenTextTests
{
    [Fact]
    public void No_text_is_hidden_behind_its_background()
    {
        using var world = new World();
        var library = GameTemplates.Read();
        var hidden =
            from path in library.Paths.Where(path => !path.EndsWith('*'))
            from label in library.Create(path, active: false).GetAll<UILabel>(includeInactive: true)
            where label.Node.Parent?.Get<UISprite>() is { SpriteName.Length: > 0 } ground && ground.Depth > label.Depth
            select $"{label.Node.Path} in {path}";
        Assert.Equal("", string.Join('\n', hidden));
    }
}
