using BlackType = Client.CameraBlackEffect.BlackType;

namespace Client;

/// <summary>Says how the boards of a black screen move.</summary>
public sealed class BlackPosEffect : Component
{
    /// <summary>The states of its animator by kind of black screen, from the first kind on.</summary>
    [Authored] public string[] BlackAnimations = [];

    /// <summary>None for boards that stand still.</summary>
    public string? getClipByType(int type) =>
        BlackAnimations.ElementAtOrDefault(type - (int)BlackType.NORMAL) is { Length: > 0 } clip ? clip : null;
}
