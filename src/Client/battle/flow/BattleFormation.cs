namespace Client;

/// <summary>Where fighters stand. It is the same on all maps and known without a scene, so a battle nobody sees goes the same way.</summary>
public static class BattleFormation
{
    /// <summary>Places of the right side, the first in front. The left side mirrors them.</summary>
    static readonly Vector3Ext[] places =
        [new(1900, 0, -1400), new(3200, 0, 2200), new(3200, 0, -3000), new(5000, 0, 400), new(5100, 0, 3800), new(6800, 0, -2000), new(6900, 0, 2000)];

    static readonly Vector3Ext middle = new(3700, 0, 0);

    /// <summary>Degrees by which everybody turns from the other side to the onlooker.</summary>
    const float Turn = 34;

    /// <param name="location">From 1. Whoever has a higher one than there are places shares the last.</param>
    public static Vector3Ext PlaceOf(int teamIndex, int location) => OnSide(teamIndex, places[Math.Clamp(location, 1, places.Length) - 1]);

    public static Vector3Ext CenterOf(int teamIndex) => OnSide(teamIndex, middle);

    public static float FacingOf(int teamIndex) => IsLeft(teamIndex) ? 90 + Turn : 270 - Turn;

    static Vector3Ext OnSide(int teamIndex, Vector3Ext place) => IsLeft(teamIndex) ? place with { x = -place.x } : place;

    static bool IsLeft(int teamIndex) => teamIndex == BattleDefine.BATTLE_TEAM_ATTACK_INDEX;
}
