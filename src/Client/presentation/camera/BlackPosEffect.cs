using BlackType = Client.CameraBlackEffect.BlackType;

namespace Client;

/// <summary>The animations of the boards that form a black screen.</summary>
public sealed class BlackPosEffect : Component
{
    /// <summary>The names of the animator states, one for each BlackType, starting with NORMAL.</summary>
    [Authored] public string[] BlackAnimations = [];

    /// <summary>Returns the animation for boards of a type, or null if they do not move.</summary>
    public string? getClipByType(int type) =>
        BlackAnimations.ElementAtOrDefault(type - (int)BlackType.NORMAL) is { Length: > 0 } clip ? clip : null;
}
