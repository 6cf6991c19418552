namespace Engine;

/// <summary>Simulates a player: touches the interface and advances the world by frames. Points are in interface space.</summary>
public sealed class Hand(World world)
{
    InputState Input => world.Ui.Input;

    public void Click(Vector2 point)
    {
        Press(point);
        Release(point);
    }

    public void Click(Node node) => Click(Middle(node));

    public void Press(Vector2 point)
    {
        Input.ReportPress(ToPixel(point));
        world.Step();
    }

    public void MoveTo(Vector2 point)
    {
        Input.ReportMove(ToPixel(point));
        world.Step();
    }

    public void Release(Vector2 point)
    {
        Input.ReportRelease(ToPixel(point));
        world.Step();
    }

    public void Drag(Vector2 from, Vector2 to, int frames = 5)
    {
        Press(from);
        for (var i = 1; i <= frames; i++) MoveTo(Vector2.Lerp(from, to, i / (float)frames));
        Release(to);
    }

    public void Type(string text)
    {
        Input.ReportText(text);
        world.Step();
    }

    public void Key(EditKey key)
    {
        Input.ReportKey(key);
        world.Step();
    }

    public static Vector2 Middle(Node node)
    {
        var area = node.Get<HitBox>()?.Area ?? node.Get<UIWidget>()?.Area ?? default;
        return node.ToWorld(new Vector3(area.Center, 0)).AsVector2();
    }

    Vector2 ToPixel(Vector2 point) => world.Ui.View.ToPixel(point);
}
