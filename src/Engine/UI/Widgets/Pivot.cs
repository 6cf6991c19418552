using System.Numerics;

namespace Engine;

/// <summary>The nine places of a rectangle that can lie on its node.</summary>
public enum Pivot { TopLeft, Top, TopRight, Left, Center, Right, BottomLeft, Bottom, BottomRight }

public static class Pivots
{
    extension(Pivot pivot)
    {
        /// <summary>0 at the left, 1 at the right; 0 at the bottom, 1 at the top.</summary>
        public Vector2 Part => new((int)pivot % 3 * 0.5f, 1f - (int)pivot / 3 * 0.5f);
    }
}
