namespace Client;

/// <summary>
/// Extends a dark strip at the upper or lower edge of the interface, so that it reaches the edge of screens that are taller or wider than the design.
/// </summary>
public sealed class ReachEdge : ScreenFitter
{
    int height;
    Vector3 position;

    protected override void onCreated() => (height, position) = (Node.Get<UIWidget>()!.Height, Node.LocalPosition);

    protected override void Fit()
    {
        var more = (int)MathF.Ceiling(MathF.Max(0, World.Ui.View.Height - UIScreen.SCREEN_MANUAL_HEIGHT) / 2);
        Node.Get<UIWidget>()!.Height = height + more;
        var isAbove = Node.Parent?.ToWorld(position).Y > 0;
        Node.LocalPosition = position + new Vector3(0, (isAbove ? more : -more) / 2f, 0);
        Node.LocalScale = new Vector3(FullScreenImage.StretchFactor(World.Ui.View), 1, 1);
    }
}
