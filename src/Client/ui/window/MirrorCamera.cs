namespace Client;

/// <summary>Turns the interface left to right, for languages read from the right. It belongs on the interface's camera.</summary>
public sealed class MirrorCamera : WoxComponent
{
    protected override void onEnabled()
    {
        base.onEnabled();
        World.Ui.View.Mirrored = true;
    }

    protected override void onDisabled() => World.Ui.View.Mirrored = false;
}
