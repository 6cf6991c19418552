namespace Client;

/// <summary>A place on cameras for scripts to fill.</summary>
public sealed class CameraController : WoxComponent
{
    protected override void onFirstFrame() { }
    protected override void OnUpdate() { }
}
