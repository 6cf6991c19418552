namespace Client;

/// <summary>Where fighters stand. It is the same on all maps and known without a scene, so a battle nobody sees goes the same way.</summary>
public static class BattleFormation
{
    /// <summary>
    /// Places of the right side, the first in front. The left side mirrors them. Seen from the fight's camera the first four stand a bar's width apart, every
    /// second one further behind: nobody hides another, nor what hangs above him.
    /// </summary>
    static readonly Vector3Ext[] positions =
        [new(1500, 0, -2200), new(3900, 0, 2800), new(3900, 0, -2700), new(7100, 0, 1800), new(7100, 0, 5400), new(7100, 0, 9000), new(7200, 0, -1000)];

    static readonly Vector3Ext middle = new(3700, 0, 0);

    /// <summary>The same for a side that somebody large leads: he stands behind, the first, and nobody is hidden by him.</summary>
    static readonly Vector3Ext[] led = [new(4200, 0, 2500), new(1700, 0, -1000), new(3100, 0, -3000), new(5300, 0, -1300), new(1300, 0, 2000), new(6900, 0, -2700), new(7100, 0, 1000)];

    /// <summary>Degrees by which everybody turns from the other side to the onlooker.</summary>
    const float Turn = 34;

    /// <param name="location">From 1. Whoever has a higher one than there are places shares the last.</param>
    /// <param name="leader">The place number of somebody large; 0 without one.</param>
    public static Vector3Ext PositionOf(int teamIndex, int location, int leader = 0)
    {
        if (leader == 0) return OnSide(teamIndex, positions[Math.Clamp(location, 1, positions.Length) - 1]);
        var order = location == leader ? 1 : location < leader ? location + 1 : location;
        return OnSide(teamIndex, led[Math.Clamp(order, 1, led.Length) - 1]);
    }

    public static Vector3Ext CenterOf(int teamIndex) => OnSide(teamIndex, middle);

    public static float FacingOf(int teamIndex) => IsLeft(teamIndex) ? 90 + Turn : 270 - Turn;

    static Vector3Ext OnSide(int teamIndex, Vector3Ext place) => IsLeft(teamIndex) ? place with { x = -place.x } : place;

    static bool IsLeft(int teamIndex) => teamIndex == BattleDefine.BATTLE_TEAM_ATTACK_INDEX;
}
