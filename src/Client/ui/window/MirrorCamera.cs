namespace Client;

/// <summary>Mirrors the interface for languages that are read from right to left. This component belongs on the interface's camera.</summary>
public sealed class MirrorCamera : WoxComponent
{
    protected override void onEnabled() => World.Ui.View.IsMirrored = true;

    protected override void onDisabled() => World.Ui.View.IsMirrored = false;
}
