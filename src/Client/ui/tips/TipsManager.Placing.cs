namespace Client;

// Places panels next to what was touched, on the side that has enough space.
public sealed partial class TipsManager
{
    void Place(ITipPanel panel, Vector3 tagpos, float cellX, float cellY, float posydis)
    {
        var ground = panel.GetTouchArea();
        // Resets the position first, since the panel may already be open at a different one.
        ground.LocalPosition = Vector3.Zero;
        panel.setBgFlip(doArrowLimitInScreen(ground, tagpos, panel.getWidth(), panel.getHeight(), cellX, cellY, 0, posydis));
    }

    /// <summary>Places a node next to a touched point in the world. The node's pivot must be its upper left corner.</summary>
    /// <param name="cellX">The horizontal distance from the point.</param>
    /// <param name="posydis">The distance from the upper edge if the node fits neither below nor above the point.</param>
    /// <returns>How the background must be flipped so that its corner points at the touched point.</returns>
    public SpriteMirror doArrowLimitInScreen(Node tips, Vector3 tagpos, float tipsWidth, float tipsHeight, float cellX, float cellY, float posxdis, float posydis)
    {
        var (right, top) = (UIScreen.Instance.getScreenW() / 2, UIScreen.Instance.getScreenH() / 2);
        var touched = tips.ToLocal(tagpos);
        var isLeft = touched.X + tipsWidth + cellX > right;
        var isBelow = Math.Abs(touched.Y - tipsHeight - cellY) <= top;
        var x = isLeft ? touched.X - tipsWidth - cellX : touched.X + cellX;
        var y = isBelow ? touched.Y - cellY : touched.Y + tipsHeight + cellY;
        if (!isBelow && Math.Abs(y) > top) y -= Math.Abs(y) - top + posydis;
        tips.LocalPosition = new Vector3(x, y, 0);
        return (isLeft ? SpriteMirror.Horizontal : 0) | (isBelow ? SpriteMirror.Vertical : 0);
    }

    /// <summary>Places a node that is about 400 units wide at another node, but keeps it inside the screen.</summary>
    [ForScripts] public void doLimitInScreen(Node tips, Node target, float distance, float distancex, int height)
    {
        const int half = 200, inside = 250;
        var (right, top) = (UIScreen.Instance.getScreenW() / 2, UIScreen.Instance.getScreenH() / 2);
        var place = tips.Parent?.ToLocal(target.Position) ?? target.Position;
        if (height != 0 && place.Y - height < -top) place.Y = height - top;
        if (place.X + half > right) place.X = right - inside;
        else if (place.X - half < -right) place.X = inside - right;
        tips.LocalPosition = place + new Vector3(distancex, distance, 0);
    }
}
