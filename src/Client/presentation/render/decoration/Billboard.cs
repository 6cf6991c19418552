/*
 * Turns its node towards the main camera on every update.
 */
namespace Client;

public sealed class Billboard : WoxComponent
{
    protected override void OnUpdate()
    {
        if (CameraManager.MainCamera is { } camera) Node.Rotation = Angles.Look(camera.Node.Position - Node.Position, -Vector3.UnitY);
    }
}
