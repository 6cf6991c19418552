namespace Client;

/// <summary>Shakes whatever the camera does.</summary>
public sealed class CameraShakeEffect() : BaseCameraEffect(EffectType.SHAKE)
{
    public enum ShakeType
    {
        UPANDDOWN = 1,
        LEFTANDRIGHT = 2,
        FORWARD = 3,
        SQUARE = 4,
    }
}
