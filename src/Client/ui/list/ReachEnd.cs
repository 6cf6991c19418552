using System.Numerics;

namespace Client;

/// <summary>A list that runs off the usual screen goes on to the end of one of another shape.</summary>
sealed class ReachEnd : FitsScreen
{
    QorGridList list = null!;
    Vector2 size;

    public static void Apply(QorGridList list, UIPanel panel)
    {
        var view = panel.ClipArea;
        var corner = panel.Node.ToWorld(new Vector3(view.Right, view.Bottom, 0));
        var isBeyond = list.direction == QorGridList.ScrollDirection.VERTICAL ? corner.Y < -UIScreen.SCREEN_MANUAL_HEIGHT / 2 : corner.X > UIScreen.SCREEN_MANUAL_WIDTH / 2;
        if (isBeyond) list.Node.GetOrAdd<ReachEnd>();
    }

    protected override void onCreated()
    {
        list = Node.Get<QorGridList>()!;
        var view = Node.Parent!.Get<UIPanel>()!.ClipRegion;
        size = new(view.Z, view.W);
    }

    protected override void Fit()
    {
        var screen = World.Ui.View;
        var more = Vector2.Max(Vector2.Zero, new Vector2(screen.Width - UIScreen.SCREEN_MANUAL_WIDTH, screen.Height - UIScreen.SCREEN_MANUAL_HEIGHT) / 2);
        var (width, height) = list.direction == QorGridList.ScrollDirection.VERTICAL ? (size.X, size.Y + more.Y) : (size.X + more.X, size.Y);
        list.UpdateComponentSize((int)width, (int)height);
    }
}
