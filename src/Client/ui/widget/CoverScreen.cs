using System.Numerics;

namespace Client;

/// <summary>Lets a picture of the design's size fill a screen of another shape.</summary>
public sealed class CoverScreen : WoxComponent
{
    /// <summary>Gives it to all pictures below a node that would fill the usual screen.</summary>
    public static void Apply(Node node)
    {
        foreach (var picture in node.GetAll<UIWidget>(includeInactive: true))
        {
            if (picture is not { Width: (int)UIScreen.SCREEN_MANUAL_WIDTH, Height: (int)UIScreen.SCREEN_MANUAL_HEIGHT }) continue;
            // A wall is a sprite; one that carries an interface keeps its size.
            if (picture is UITexture || (picture is UISprite && picture.Node.Children.Count == 0)) picture.Node.GetOrAdd<CoverScreen>();
        }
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

    void Fit() => Node.LocalScale = new Vector3(MathF.Max(1, MathF.Max(World.Ui.View.Width / UIScreen.SCREEN_MANUAL_WIDTH, World.Ui.View.Height / UIScreen.SCREEN_MANUAL_HEIGHT)));
}
