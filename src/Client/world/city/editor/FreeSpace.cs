using System.Numerics;

namespace Client;

/// <summary>Finds room on the screen beside what stands there.</summary>
public static class FreeSpace
{
    const int Step = 12, Reach = 50;

    /// <summary>All steps around a place, from the shortest.</summary>
    static readonly Vector2[] steps =
        [.. Enumerable.Range(-Reach, 2 * Reach + 1).SelectMany(static x => Enumerable.Range(-Reach, 2 * Reach + 1).Select(y => new Vector2(x, y) * Step)).OrderBy(static step => step.LengthSquared())];

    /// <summary>The shortest way on which all parts come to lie inside the room and beside what is taken; none when there is no such place.</summary>
    public static Vector2? WayTo(IReadOnlyList<UiRectangle> parts, IReadOnlyList<UiRectangle> taken, UiRectangle room)
    {
        foreach (var way in steps) if (parts.All(part => IsFree(part.Moved(way), taken, room))) return way;
        return null;
    }

    static bool IsFree(UiRectangle part, IReadOnlyList<UiRectangle> taken, in UiRectangle room) =>
        part.Left >= room.Left && part.Right <= room.Right && part.Bottom >= room.Bottom && part.Top <= room.Top && !taken.Any(other => other.Overlaps(part));
}
