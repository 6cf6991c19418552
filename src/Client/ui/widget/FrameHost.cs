namespace Client;

/// <summary>Hides the person beside a frame where the screen has no room for the face.</summary>
public sealed class FrameHost : FitsScreen
{
    const int HalfFace = 65;

    protected override void Fit() => Node.Get<UISprite>()!.Alpha = World.Ui.View.Width / 2 - MathF.Abs(Node.LocalPosition.X) >= HalfFace ? 1 : 0;
}
