using BlackType = Client.CameraBlackEffect.BlackType;

namespace Client;

/// <summary>The animations of the boards that are placed in front of the camera to darken the world.</summary>
public sealed class BlackPosEffect : Component
{
    /// <summary>
    /// Each BlackType is a way to darken the world with black boards in front of the camera. These are the names of the boards' animations, starting
    /// with the one for NORMAL.
    /// </summary>
    [Authored] public string[] BlackAnimations = [];

    /// <summary>Returns the name of the animation that plays while the world is darkened, or null if there is none for this BlackType.</summary>
    public string? getClipByType(int type) =>
        BlackAnimations.ElementAtOrDefault(type - (int)BlackType.NORMAL) is { Length: > 0 } clip ? clip : null;
}
