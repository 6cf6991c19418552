using System.Numerics;

namespace Client;

/// <summary>
/// Lets a picture of the design's size fill a screen of another shape. Pictures that are painted by name show more above and below or
/// at the sides, so that whoever stands in them keeps the place.
/// </summary>
public sealed class CoverScreen : FitsScreen
{
    const int DesignWidth = (int)UIScreen.SCREEN_MANUAL_WIDTH, DesignHeight = (int)UIScreen.SCREEN_MANUAL_HEIGHT;

    /// <summary>How the names of sprites begin that darken an edge.</summary>
    const string Shade = "fade_";

    UIWidget picture = null!;

    /// <summary>Gives it to all pictures below a node that would fill the usual screen, and to what darkens their edges.</summary>
    public static void Apply(Node node)
    {
        foreach (var picture in node.GetAll<UIWidget>(includeInactive: true))
        {
            if (picture is UISprite { Width: >= DesignWidth, Height: < DesignHeight } band && band.SpriteName.StartsWith(Shade, StringComparison.Ordinal)) band.Node.GetOrAdd<ReachEdge>();
            if (picture is not { Width: DesignWidth, Height: DesignHeight }) continue;
            // A wall is a sprite; one that carries an interface keeps its size.
            if (picture is UITexture || (picture is UISprite && picture.Node.Children.Count == 0)) picture.Node.GetOrAdd<CoverScreen>();
        }
    }

    /// <summary>By how much the design grows to fill the screen from side to side.</summary>
    internal static float Stretch(UiView view) => MathF.Max(1, view.Width / DesignWidth);

    protected override void onCreated() => picture = Node.Get<UIWidget>()!;

    protected override void Fit()
    {
        var view = World.Ui.View;
        if (!IsPainted)
        {
            (picture.Width, picture.Height) = (DesignWidth, DesignHeight);
            Node.LocalScale = new Vector3(MathF.Max(Stretch(view), view.Height / DesignHeight));
            return;
        }
        Node.LocalScale = Vector3.One;
        var (width, height) = (Math.Max(DesignWidth, (int)MathF.Ceiling(view.Width)), Math.Max(DesignHeight, (int)MathF.Ceiling(view.Height)));
        if (picture.Height == height && picture.Width == width) return;
        (picture.Width, picture.Height) = (width, height);
        if (picture is UITexture { Source: Picture old } texture) texture.Source = new Picture(old.Name, width, height);
    }

    /// <summary>It is made anew in any size. Others, such as stills of the world, have but one.</summary>
    bool IsPainted => picture is not UITexture texture || texture.Source is Picture || (texture.Source is null && (Node.Get<NamedPicture>() ?? (Component?)Node.Get<SelfLoadTexTure>()) is not null);
}
