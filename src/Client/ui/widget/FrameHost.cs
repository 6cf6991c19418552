namespace Client;

/// <summary>Hides the character next to a window's frame if the screen is too narrow to show the character's face.</summary>
public sealed class FrameHost : ScreenFitter
{
    const int HalfPortraitWidth = 65;

    protected override void Fit() => Node.Get<UISprite>()!.Alpha = World.Ui.View.Width / 2 - MathF.Abs(Node.LocalPosition.X) >= HalfPortraitWidth ? 1 : 0;
}
