using BlackType = Client.CameraBlackEffect.BlackType;

namespace Client;

/// <summary>The animations of the boards that form a black screen.</summary>
public sealed class BlackPosEffect : Component
{
    /// <summary>Animator states by BlackType, starting with NORMAL.</summary>
    [Authored] public string[] BlackAnimations = [];

    /// <summary>Null if boards of this type do not move.</summary>
    public string? getClipByType(int type) =>
        BlackAnimations.ElementAtOrDefault(type - (int)BlackType.NORMAL) is { Length: > 0 } clip ? clip : null;
}
