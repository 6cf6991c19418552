using System.Numerics;

namespace Client;

/// <summary>Lets a shade at the upper or lower edge of the design reach that of the screen, however tall and wide that is.</summary>
public sealed class CoverEdge : WoxComponent
{
    /// <summary>How the names of such sprites begin.</summary>
    internal const string Shade = "fade_";

    UISprite shade = null!;
    Vector3 place;
    int height;

    protected override void onCreated()
    {
        base.onCreated();
        shade = Node.Get<UISprite>()!;
        (place, height) = (Node.LocalPosition, shade.Height);
    }

    protected override void onEnabled()
    {
        base.onEnabled();
        World.Ui.View.Changed += Fit;
        Fit();
    }

    protected override void onDisabled()
    {
        World.Ui.View.Changed -= Fit;
        base.onDisabled();
    }

    void Fit()
    {
        var view = World.Ui.View;
        var more = (int)MathF.Max(0, (view.Height - UIScreen.SCREEN_MANUAL_HEIGHT) / 2);
        shade.Height = height + more;
        Node.LocalPosition = place with { Y = place.Y + MathF.CopySign(more / 2f, place.Y) };
        Node.LocalScale = new Vector3(CoverScreen.Stretch(view), 1, 1);
    }
}
