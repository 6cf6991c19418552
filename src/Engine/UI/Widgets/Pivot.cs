namespace Engine;

/// <summary>The point of a widget's rectangle that is placed at the position of the widget's node.</summary>
public enum Pivot { TopLeft, Top, TopRight, Left, Center, Right, BottomLeft, Bottom, BottomRight }

public static class Pivots
{
    extension(Pivot pivot)
    {
        /// <summary>The position in the rectangle: x from 0 (left) to 1 (right), and y from 0 (bottom) to 1 (top).</summary>
        public Vector2 Part => new((int)pivot % 3 * 0.5f, 1f - (int)pivot / 3 * 0.5f);
    }
}
