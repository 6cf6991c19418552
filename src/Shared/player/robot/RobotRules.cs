namespace Shared;

/// <summary>When the attributes of robots rise.</summary>
public static class RobotRules
{
    /// <summary>One of the robot's attributes rises whenever the robot has gained this many levels.</summary>
    const int LevelsPerGain = 2;

    public static bool IsGainLevel(int level) => level % LevelsPerGain == 0;

    /// <summary>Returns the next level at which one of the robot's attributes rises.</summary>
    public static int NextGainLevel(int level) => level + LevelsPerGain - level % LevelsPerGain;
}
