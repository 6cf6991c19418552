namespace Client;

/// <summary>
/// Makes an image fill the screen if the screen's proportions differ from those of the design. Images that the game itself paints are not stretched,
/// but painted again in the larger size, so that they still fit the characters in front of them.
/// </summary>
public sealed class FullScreenImage : ScreenFitter
{
    const int DesignWidth = (int)UIScreen.SCREEN_MANUAL_WIDTH, DesignHeight = (int)UIScreen.SCREEN_MANUAL_HEIGHT;

    const string EdgeShadePrefix = "fade_";

    UIWidget picture = null!;

    /// <summary>
    /// Enlarges all images that cover the whole design resolution, so that they fill the actual screen. Also adapts the sprites that darken the
    /// screen's edges.
    /// </summary>
    public static void Apply(Node node)
    {
        foreach (var picture in node.GetAll<UIWidget>(includeInactive: true))
        {
            if (picture is UISprite { Width: >= DesignWidth, Height: < DesignHeight } band && band.SpriteName.StartsWith(EdgeShadePrefix, StringComparison.Ordinal))
                band.Node.GetOrAdd<ReachEdge>();
            if (picture is not { Width: DesignWidth, Height: DesignHeight }) continue;
            // Excludes sprites with children. Such a sprite contains other widgets and must keep its size.
            if (picture is UITexture || (picture is UISprite && picture.Node.Children.Count == 0)) picture.Node.GetOrAdd<FullScreenImage>();
        }
    }

    /// <summary>Returns the factor by which the design must be enlarged to fill the width of the screen.</summary>
    internal static float StretchFactor(UiView view) => MathF.Max(1, view.Width / DesignWidth);

    protected override void onCreated() => picture = Node.Get<UIWidget>()!;

    protected override void Fit()
    {
        var view = World.Ui.View;
        if (!IsPainted)
        {
            (picture.Width, picture.Height) = (DesignWidth, DesignHeight);
            Node.LocalScale = new Vector3(MathF.Max(StretchFactor(view), view.Height / DesignHeight));
            return;
        }
        Node.LocalScale = Vector3.One;
        var (width, height) = (Math.Max(DesignWidth, (int)MathF.Ceiling(view.Width)), Math.Max(DesignHeight, (int)MathF.Ceiling(view.Height)));
        if (picture.Height == height && picture.Width == width) return;
        (picture.Width, picture.Height) = (width, height);
        if (picture is UITexture { Source: Picture old } texture) texture.Source = new Picture(old.Name, width, height);
    }

    /// <summary>Whether the image can be drawn in any size. Captured images of the world, for example, only exist in one size.</summary>
    bool IsPainted =>
        picture is not UITexture texture || texture.Source is Picture || (texture.Source is null && (Node.Get<NamedPicture>() ?? (Component?)Node.Get<SelfLoadTexTure>()) is not null);
}
