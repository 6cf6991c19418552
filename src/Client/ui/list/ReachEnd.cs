using System.Numerics;

namespace Client;

/// <summary>A list that runs off the usual screen goes on to the end of one of another shape. A map as wide as that is seen to both sides.</summary>
sealed class ReachEnd : FitsScreen
{
    QorGridList list = null!;
    Vector2 size;
    int end;
    bool isMap;

    public static void Apply(QorGridList list, UIPanel panel)
    {
        var view = panel.ClipArea;
        // The window may still be coming in.
        var corner = panel.Node.ToWorld(new Vector3(view.Right, view.Bottom, 0)) + (panel.Node.GetInParents<BaseWnd>()?.WayLeft(panel.Node) ?? Vector3.Zero);
        var isBeyond = list.direction == QorGridList.ScrollDirection.VERTICAL ? corner.Y < -UIScreen.SCREEN_MANUAL_HEIGHT / 2 : corner.X > UIScreen.SCREEN_MANUAL_WIDTH / 2;
        var isMap = list.direction == QorGridList.ScrollDirection.HORIZONTAL && list.totaladd && view.Width >= UIScreen.SCREEN_MANUAL_WIDTH && corner.X == UIScreen.SCREEN_MANUAL_WIDTH / 2;
        if (!isBeyond && !isMap) return;
        var reach = list.Node.GetOrAdd<ReachEnd>();
        reach.isMap = isMap;
        reach.Fit();
    }

    /// <summary>Takes what the template says, before anything is fitted.</summary>
    protected override void onCreated()
    {
        var view = Node.Parent!.Get<UIPanel>()!.ClipRegion;
        list = Node.Get<QorGridList>()!;
        (size, end) = (new(view.Z, view.W), list.m_riskdis);
    }

    protected override void Fit()
    {
        var screen = World.Ui.View;
        var more = Vector2.Max(Vector2.Zero, new Vector2(screen.Width - UIScreen.SCREEN_MANUAL_WIDTH, screen.Height - UIScreen.SCREEN_MANUAL_HEIGHT) / 2);
        if (isMap)
        {
            Node.Parent!.Get<UIPanel>()!.ClipRegion = new(size.X / 2, -size.Y / 2, size.X + 2 * more.X, size.Y);
            return;
        }
        var (width, height) = list.direction == QorGridList.ScrollDirection.VERTICAL ? (size.X, size.Y + more.Y) : (size.X + more.X, size.Y);
        // The last page stands where the others do, whatever there is below it.
        if (list is { smoothDrag: true, direction: QorGridList.ScrollDirection.VERTICAL }) list.m_riskdis = end - (int)more.Y;
        list.UpdateComponentSize((int)width, (int)height);
    }
}
