namespace Client;

/// <summary>Keeps its node at the same distance from the lower edge of the screen, even if the screen is taller than the design.</summary>
public sealed class KeepAtBottom : ScreenFitter
{
    Vector3 position;

    protected override void onCreated() => position = Node.LocalPosition;

    protected override void Fit() => Node.LocalPosition = position - new Vector3(0, MathF.Max(0, World.Ui.View.Height - UIScreen.SCREEN_MANUAL_HEIGHT) / 2, 0);
}
