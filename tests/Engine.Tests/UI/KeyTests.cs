using System.Numerics;

namespace Engine.Tests;

public sealed class KeyTests : IDisposable
{
    readonly Screen screen = new();
    readonly UIInput name, secret;
    readonly List<string> sent = [];

    public KeyTests()
    {
        // Creates the lower field first: the keys must follow the order on the screen, not the order of creation.
        secret = Field("secret", 0, -50);
        name = Field("name", 0, 50);
        var send = screen.Sprite("send", 0, -150, 100, 40).Node;
        send.Add<HitBox>().Keys = KeyTouch.Enter;
        send.OnClick(() => sent.Add($"{name.Value}/{secret.Value}"));
    }

    public void Dispose() => screen.Dispose();

    UIInput Field(string sprite, float x, float y) => screen.Sprite(sprite, x, y, 200, 40).Node.Add<UIInput>();

    void Write(params object[] strokes)
    {
        Report(strokes);
        screen.World.Run(10);
    }

    void Report(params object[] strokes)
    {
        foreach (var stroke in strokes)
        {
            if (stroke is EditKey key) screen.Ui.Input.ReportKey(key);
            else screen.Ui.Input.ReportText((string)stroke);
        }
    }

    [Fact]
    public void Form_can_be_filled_and_sent_by_keys_at_any_typing_speed()
    {
        Write(EditKey.Tab, "Idx", EditKey.Backspace, "a", EditKey.Tab, "wo rd", EditKey.Enter);
        Assert.Equal(["Ida/wo rd"], sent);
    }

    [Fact]
    public void Text_typed_between_clicks_stays_in_its_field()
    {
        Tap(name);
        Report("Ida");
        Tap(secret);
        Report("word", EditKey.Enter);
        Tap(name);
        Report("x");
        screen.World.Run(20);
        Assert.Equal(["Ida/word"], sent);
        Assert.Equal("Idax", name.Value);

        void Tap(UIInput field)
        {
            var position = new Vector2(667 + field.Node.Position.X + 90, 375 + field.Node.Position.Y);
            screen.Ui.Input.ReportPress(position);
            screen.Ui.Input.ReportRelease(position);
        }
    }

    [Fact]
    public void Tab_key_cycles_through_fields_and_skips_covered_ones()
    {
        List<UIInput> fields = [];
        foreach (var key in new[] { EditKey.Tab, EditKey.Tab, EditKey.Tab, EditKey.BackTab })
        {
            Write(key);
            fields.Add(name.IsSelected ? name : secret);
        }
        Assert.Equal([name, secret, name, secret], fields);
        var cover = screen.Sprite("cover", 0, 50, 300, 60);
        cover.Depth = 50;
        cover.Node.Add<HitBox>();
        Write(EditKey.Tab);
        Assert.True(secret.IsSelected);
    }

    [Fact]
    public void Keys_click_only_visible_buttons()
    {
        var page = screen.Sprite("page", 0, 0, 1334, 750);
        page.Depth = 60;
        page.Node.Add<HitBox>().Keys = KeyTouch.Any;
        var turned = 0;
        page.Node.OnClick(() => turned++);
        var mark = screen.Sprite("mark", 0, 0, 200, 100);
        mark.Depth = 70;
        mark.Node.Add<HitBox>();
        Write(EditKey.Space);
        Write(EditKey.Enter);
        Assert.Equal(2, turned);
        Assert.Empty(sent);
    }
}
