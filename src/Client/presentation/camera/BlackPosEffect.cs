using BlackType = Client.CameraBlackEffect.BlackType;

namespace Client;

/// <summary>The animations of the boards that are placed in front of the camera to darken the world.</summary>
public sealed class BlackPosEffect : Component
{
    /// <summary>The names of the animator states, one for each BlackType, starting with NORMAL.</summary>
    [Authored] public string[] BlackAnimations = [];

    /// <summary>Returns the animation for a BlackType, or null if its boards do not move.</summary>
    public string? getClipByType(int type) =>
        BlackAnimations.ElementAtOrDefault(type - (int)BlackType.NORMAL) is { Length: > 0 } clip ? clip : null;
}
