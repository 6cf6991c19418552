namespace Client;

/// <summary>The positions of the fighters. They do not depend on the scene, so that a battle has the same course with and without a window.</summary>
public static class BattleFormation
{
    /// <summary>
    /// The positions of the right side, starting with the position closest to the left side. The left side mirrors these positions. The first four
    /// positions are alternately near the camera and far from it. Seen from the camera, these four are at least one health bar's width apart, so that
    /// no fighter covers another fighter or a health bar.
    /// </summary>
    static readonly Vector3Ext[] positions =
        [new(1500, 0, -2200), new(3900, 0, 2800), new(3900, 0, -2700), new(7100, 0, 1800), new(7100, 0, 5400), new(7100, 0, 9000), new(7200, 0, -1000)];

    static readonly Vector3Ext center = new(3700, 0, 0);

    /// <summary>The first position belongs to the leader and is at the back, where the leader hides no other fighter.</summary>
    static readonly Vector3Ext[] leaderFormation = [new(4200, 0, 2500), new(1700, 0, -1000), new(3100, 0, -3000), new(5300, 0, -1300), new(1300, 0, 2000), new(6900, 0, -2700), new(7100, 0, 1000)];

    /// <summary>The angle by which fighters turn towards the camera instead of looking straight at the other side.</summary>
    const float TurnDegrees = 34;

    /// <param name="location">The fighter's number in the team, counted from 1. If there are not enough positions, the last one is used.</param>
    /// <param name="leader">The location of a large leader, or 0 if there is none.</param>
    public static Vector3Ext PositionOf(int teamIndex, int location, int leader = 0)
    {
        if (leader == 0) return MirrorIfLeft(teamIndex, positions[Math.Clamp(location, 1, positions.Length) - 1]);
        var order = location == leader ? 1 : location < leader ? location + 1 : location;
        return MirrorIfLeft(teamIndex, leaderFormation[Math.Clamp(order, 1, leaderFormation.Length) - 1]);
    }

    public static Vector3Ext CenterOf(int teamIndex) => MirrorIfLeft(teamIndex, center);

    public static float FacingOf(int teamIndex) => IsLeft(teamIndex) ? 90 + TurnDegrees : 270 - TurnDegrees;

    static Vector3Ext MirrorIfLeft(int teamIndex, Vector3Ext position) => IsLeft(teamIndex) ? position with { x = -position.x } : position;

    static bool IsLeft(int teamIndex) => teamIndex == BattleDefine.BATTLE_TEAM_ATTACK_INDEX;
}
