namespace Client;

/// <summary>An empty component on cameras, for scripts to extend.</summary>
public sealed class CameraController : WoxComponent
{
    protected override void onFirstFrame() { }
    protected override void OnUpdate() { }
}
