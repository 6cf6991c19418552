namespace Client;

/// <summary>Keeps its node at the same distance from the lower edge of the screen, even if the screen is taller than the design.</summary>
public sealed class AtFoot : ScreenFitter
{
    Vector3 place;

    protected override void onCreated() => place = Node.LocalPosition;

    protected override void Fit() => Node.LocalPosition = place - new Vector3(0, MathF.Max(0, World.Ui.View.Height - UIScreen.SCREEN_MANUAL_HEIGHT) / 2, 0);
}
